import { en } from '#data/en';
import { EmojiCode } from '#data/EmojiCode';
import { cleanChatMessage } from '#rules/words/cleanText';
import { BlockingTextManager } from '#rules/words/BlockingTextManager';
import { BlockingWords } from '#rules/words/BlockingWords';
import { decodeText } from '#network/protocol/decodeText';
import type { User } from '../network/types';
import { createRateLimit } from './createRateLimit';

const phrases = Object.entries(en.label_text).filter(([key]) => key.startsWith('quick_msg'));
/** Emojis and quick phrases, which are allowed at all tables. */
const QUICK_MESSAGES = new Set([...EmojiCode, ...phrases.map(([, phrase]) => phrase)]);

const wordFilter = new BlockingTextManager(BlockingWords);
const checkChatLimit = createRateLimit(3, 2);

/** Cleans a chat message and masks blocked words. The text is decoded first, so encoding cannot hide a word. */
const cleanChatText = (text: string) =>
  encodeURIComponent(wordFilter.replaceSensitiveWord(cleanChatMessage(decodeText(text)).trim()));

/**
 * Sends a chat message to everyone in the player's room. Free text is allowed only at private tables. At other tables,
 * players can send only quick phrases and emojis. Messages that are sent too quickly are dropped.
 */
export function sendChatMessage(user: User, text: string) {
  const { room } = user;
  if (!room || user.seat <= 0 || !checkChatLimit(user)) return;
  const message = QUICK_MESSAGES.has(text) ? text : room.isPrivate && cleanChatText(text);
  if (message) room.sendChat(user, message);
}
