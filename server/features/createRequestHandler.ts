import { routes } from '#network/protocol/routes';
import type { RequestCommand } from '#network/protocol/types';
import { decodeRequest, sendMessage, encodeMessage, type MessageData } from '../messages';
import { Refusal } from '../refusal';
import type { RequestHandlers, ServerFeature, RequestContext } from './ServerFeature';

type Handler = (context: RequestContext, request: unknown) => MessageData<RequestCommand> | undefined;

/** Finds who answers a command, and passes on what he says. What nobody answers is reported once, and gets silence. */
export function createRequestHandler(areas: readonly ServerFeature[]) {
  const lists = Object.assign({}, ...areas.map((feature) => feature.lists)) as NonNullable<
    ServerFeature['lists']
  >;
  const table = Object.assign(
    {
      getZoneMessage: (context, { is: names }) =>
        Object.fromEntries(
          // However often it is asked for, a list is looked up once.
          [...new Set(Object.values(names))]
            .filter((name) => Object.hasOwn(lists, name))
            .map((name) => [name, lists[name as keyof typeof lists]!(context)]),
        ),
    } satisfies RequestHandlers,
    ...areas.map((feature) => feature.handlers),
  ) as RequestHandlers;

  const missing = new Set(Object.keys(routes).filter((command) => !Object.hasOwn(table, command)));

  return (context: RequestContext, command: string, message: Uint8Array | null) => {
    // No fault: strangers may ask for anything.
    if (missing.delete(command))
      console.info(`Nobody answers "${command}": no area in server/features/features.ts has it`);
    if (!Object.hasOwn(table, command)) return;
    const asked = command as RequestCommand;
    try {
      const answer = (table[asked] as Handler)(context, decodeRequest(asked, message));
      if (answer) context.user.send(asked, encodeMessage(asked, answer));
      if (asked === 'getZoneMessage') areas.forEach((feature) => feature.onLobbyEnter?.(context));
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      sendMessage(context.user, 'error', { stage: command, mess: error.message, errorcode: error.code });
    }
  };
}
