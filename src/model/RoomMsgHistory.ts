import { VXObject, type Handlers } from '#framework/VXObject';
import { decodeText } from '#network/protocol/decodeText';
import { cleanLine, cleanName } from '#rules/words/cleanText';

interface ChatLine {
  readonly id: number | string;
  readonly name: string;
  readonly msg: string;
}

/** What was said in a room while the player was there. */
export class RoomMsgHistory extends VXObject {
  readonly #lines: ChatLine[] = [];
  readonly #blocked = new Set<string>();

  override readonly arrCmdHandler: Handlers = {
    PublicMessage: (line) => this.#add(line),
    sendmessage: (line) => this.#add(line),
  };

  getAllMsg(): readonly ChatLine[] {
    return this.#lines;
  }

  isBlocked(userId: string) {
    return this.#blocked.has(userId);
  }

  #add({ id, name, msg }: ChatLine) {
    if (this.isBlocked(String(id))) return;
    this.#lines.push({ id, name: cleanName(name), msg: cleanLine(decodeText(msg)) });
  }

  // Unused today
  addBlockID(userId: string) {
    this.#blocked.add(userId);
  }
  removeBlockID(userId: string) {
    this.#blocked.delete(userId);
  }
}
