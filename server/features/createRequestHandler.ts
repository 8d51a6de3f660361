import { routes } from '#network/protocol/routes';
import type { RequestCommand } from '#network/protocol/types';
import { decodeRequest, sendMessage, encodeMessage, type MessageData } from '../messages';
import { Refusal } from '../refusal';
import type { RequestHandlers, ServerFeature, RequestContext } from './ServerFeature';

type Handler = (context: RequestContext, request: unknown) => MessageData<RequestCommand> | undefined;

/**
 * Creates the function that passes each request to its handler and sends the answer. Commands without a handler get no
 * answer. If the client's protocol contains such a command, it is logged once.
 */
export function createRequestHandler(features: readonly ServerFeature[]) {
  const listCreators = Object.assign({}, ...features.map((feature) => feature.lists)) as NonNullable<
    ServerFeature['lists']
  >;
  const handlers = Object.assign(
    {
      getZoneMessage: (context, { is: names }) =>
        Object.fromEntries(
          // Each list is created once, even if the request repeats its name.
          [...new Set(Object.values(names))]
            .filter((name) => Object.hasOwn(listCreators, name))
            .map((name) => [name, listCreators[name as keyof typeof listCreators]!(context)]),
        ),
    } satisfies RequestHandlers,
    ...features.map((feature) => feature.handlers),
  ) as RequestHandlers;

  const unhandledCommands = new Set(
    Object.keys(routes).filter((command) => !Object.hasOwn(handlers, command)),
  );

  return (context: RequestContext, command: string, message: Uint8Array | null) => {
    // Clients can send anything, so an unknown command is not an error. Log only commands that the protocol contains.
    if (unhandledCommands.delete(command))
      console.info(`No feature in server/features/features.ts handles "${command}"`);
    if (!Object.hasOwn(handlers, command)) return;
    const requestCommand = command as RequestCommand;
    try {
      const answer = (handlers[requestCommand] as Handler)(context, decodeRequest(requestCommand, message));
      if (answer) context.user.send(requestCommand, encodeMessage(requestCommand, answer));
      if (requestCommand === 'getZoneMessage') features.forEach((feature) => feature.onLobbyEnter?.(context));
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      sendMessage(context.user, 'error', { stage: command, mess: error.message, errorcode: error.code });
    }
  };
}
