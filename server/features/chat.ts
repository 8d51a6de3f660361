import { en } from '#data/en';
import { EmojiCode } from '#data/EmojiCode';
import { cleanLine } from '#rules/words/cleanText';
import { BlockingTextManager } from '#rules/words/BlockingTextManager';
import { BlockingWords } from '#rules/words/BlockingWords';
import { decodeText } from '#network/protocol/decodeText';
import type { User } from '../network/types';
import { pace } from './pace';

const phrases = Object.entries(en.label_text).filter(([key]) => key.startsWith('quick_msg'));
const KNOWN = new Set([...EmojiCode, ...phrases.map(([, phrase]) => phrase)]);

const filter = new BlockingTextManager(BlockingWords);
const mayTalk = pace(3, 2);

/** Judged as his rival will read it, so that nobody hides a word behind an encoding. */
const judge = (text: string) =>
  encodeURIComponent(filter.replaceSensitiveWord(cleanLine(decodeText(text)).trim()));

/** Everybody in his room hears it; at private tables also words of his own. What is too much is dropped. */
export function say(user: User, text: string) {
  const { room } = user;
  if (!room || user.seat <= 0 || !mayTalk(user)) return;
  const said = KNOWN.has(text) ? text : room.isPrivate && judge(text);
  if (said) room.sendChat(user, said);
}
