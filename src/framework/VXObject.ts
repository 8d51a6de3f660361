import type { Answer, Events, MessageName, ServerCommand, Stamps } from '#network/protocol/types';

/** Records hear a refusal as "error", never under the name of what was refused. */
type Told<N extends MessageName> = N extends keyof Events
  ? Events[N]
  : N extends ServerCommand
    ? Answer<N> & Stamps
    : never;

/** What a record does with the messages that it takes, by their names. */
export type Handlers = { readonly [N in MessageName]?: (data: Told<N>) => void };

/** A record that messages fill. It knows its own; the others pass it by. */
export class VXObject {
  readonly arrCmdHandler: Handlers = {};

  onMsgReceived(command: string, data: unknown) {
    if (!Object.hasOwn(this.arrCmdHandler, command)) return;
    (this.arrCmdHandler as Record<string, (data: unknown) => void>)[command]!(data);
  }
}
