import { CUSTOM_REASON } from '#data/connection';
import { encode } from '#network/protocol/codec';
import { ZONE } from '#network/protocol/routes';
import { logIn, updateUserVariables } from './features/account';
import { createRequestHandler } from './features/createRequestHandler';
import type { ServerFeature, RequestContext, ServerContext } from './features/ServerFeature';
import { features } from './features/features';
import { sendChatMessage } from './features/chat';
import type { ShopItems } from './features/shopItems';
import { findPictureFile } from './features/promotions';
import { recordPayment } from './features/purchases';
import { joinTableByName } from './features/match';
import { Calendar } from './calendar';
import { createComputerPlayers } from './computerPlayers/computerPlayers';
import { decodeRequest, sendMessage } from './messages';
import type { PlayerStore } from './players/types';
import { Refusal } from './refusal';
import type { Settings } from './settings';
import { createTables } from './tables/tables';
import type { Gains, TableHooks, TablePorts } from './tables/types';
import { Tournaments } from './tournaments/Tournaments';
import type { FaultInjector } from './FaultInjector';
import { getUserId } from './users';
import { NO_SUCH_ZONE, NetworkRefusal, type NetworkHandlers, type User, type Network } from './network/types';

type DealExtras = ReturnType<NonNullable<ServerFeature['onDeal']>>;

interface NetworkHandlerPorts extends Omit<TablePorts, 'hooks' | 'forgetUser'> {
  readonly network: Network;
  readonly players: PlayerStore;
  readonly faults: FaultInjector;
  readonly settings: Settings;
}

/** URL path where the test store posts players' payments. */
const PAYMENT_PATH = '/paid';

function readPayment(text: string) {
  const query = new URLSearchParams(text);
  const getParameter = (name: string) => query.get(name) ?? '';
  return { payload: getParameter('payload'), order: getParameter('order'), product: getParameter('product') };
}

/** Creates the callbacks that let the features react to events at the tables. */
function createTableHooks(players: PlayerStore, getContext: () => ServerContext): TableHooks {
  /**
   * Calls a hook of each feature and collects the results. An error in one feature, for example because the disk is
   * full, is logged and does not stop the game at the table.
   */
  const callFeatures = <T>(callHook: (feature: ServerFeature) => T) =>
    features.flatMap((feature) => {
      try {
        return callHook(feature) ?? [];
      } catch (error) {
        console.error('A task failed and was skipped; its table keeps running:', error);
        return [];
      }
    });
  /**
   * Like `callFeatures`, but within a transaction. If a feature fails, its changes are undone and those of the other
   * features are saved.
   */
  const callFeaturesInTransaction = <T>(callHook: (feature: ServerFeature) => T) =>
    features.map((feature) => players.runOptional(() => callHook(feature)));

  return {
    onPlayerWaiting(table) {
      callFeatures((feature) => feature.onPlayerWaiting?.(getContext(), table));
    },
    onDeal(userId) {
      const extraFields = callFeatures((feature) => feature.onDeal?.(getContext(), userId));
      return Object.assign({}, ...extraFields) as DealExtras;
    },
    onHandStart(...hand) {
      callFeatures((feature) => feature.onHandStart?.(getContext(), ...hand));
    },
    onHandEnd(...hand) {
      callFeatures((feature) => feature.onHandEnd?.(getContext(), ...hand));
    },
    onGameStart(...game) {
      callFeaturesInTransaction((feature) => feature.onGameStart?.(getContext(), ...game));
    },
    onGameEnd(...game) {
      callFeatures((feature) => feature.onGameEnd?.(getContext(), ...game));
    },
    getGains(userId, ...game) {
      const gains = callFeaturesInTransaction((feature) =>
        feature.getGains?.(getContext(), players.get(userId), ...game),
      );
      return Object.assign({}, ...gains) as Gains;
    },
  };
}

/** Connects the game to the network: creates the handlers for logins, requests and lost connections. */
export function createNetworkHandlers({
  network,
  players,
  faults,
  settings,
  clock,
  ...tableOptions
}: NetworkHandlerPorts): NetworkHandlers {
  const tables = createTables({
    ...tableOptions,
    clock,
    players,
    hooks: createTableHooks(players, () => context),
    forgetUser: (user) => network.forgetUser(user),
  });
  const tournaments = new Tournaments(players, clock, settings);
  const calendar = new Calendar(clock, settings);
  const handleRequest = createRequestHandler(features);
  const computers = createComputerPlayers({
    network,
    players,
    tables,
    clock,
    waitSeconds: settings.rivalAfter,
    handleRequest: (user, ...request) => handleRequest(createRequestContext(user), ...request),
  });
  const items = Object.assign({}, ...features.map((feature) => feature.items)) as ShopItems;
  const context: ServerContext = {
    network,
    players,
    tables,
    settings,
    tournaments,
    calendar,
    computers,
    items,
    clock,
    sendPlayerChanges: (...change) => features.forEach((feature) => feature.onPlayerChange?.(...change)),
  };
  const createRequestContext = (user: User): RequestContext => ({
    ...context,
    user,
    get player() {
      const userId = getUserId(user);
      // A request that was sent just before the account was deleted may arrive afterwards.
      if (!players.has(userId)) throw new Refusal(null, 'This account has been deleted.');
      return players.get(userId);
    },
  });

  function callLeaveHooks(user: User) {
    const userId = getUserId(user);
    // Skip players who have deleted their account.
    if (players.has(userId)) features.forEach((feature) => feature.onLeave?.(context, userId));
  }

  return {
    login({ name, zone, message }) {
      if (zone !== ZONE) throw new NetworkRefusal(NO_SUCH_ZONE, [zone]);
      const { player, isNew } = logIn(players, name, decodeRequest('login', message));
      return Promise.resolve({
        name: String(player.userId),
        message: encode('S2C_Login', {
          isbind: name !== '' || players.hasAccount(player.userId),
          isnew: isNew,
        }),
      });
    },
    onLogin(user, rejoin) {
      const context = createRequestContext(user);
      updateUserVariables(user, context.player);
      sendMessage(user, 'logined');
      for (const feature of features) feature.onLogin?.(context);
      if (rejoin) tables.onReconnect(user, rejoin);
    },
    onCommand(user, command, message) {
      faults.handleRequest(user, command, () => handleRequest(createRequestContext(user), command, message));
    },
    join(user, room) {
      try {
        joinTableByName(createRequestContext(user), room);
      } catch (error) {
        throw error instanceof Refusal ? new NetworkRefusal(CUSTOM_REASON, [error.message]) : error;
      }
    },
    leave: (user) => tables.leaveTable(user),
    // Players sit down when they join a table and stay seated until they leave it, so these requests have no effect.
    sit() {},
    stand() {},
    onPost: (path, text) => path === PAYMENT_PATH && recordPayment(context, readPayment(text)),
    chat: sendChatMessage,
    getPictureFile: findPictureFile,
    // Notify the table even if a feature fails here. Otherwise the opponent would keep waiting.
    onDisconnect(user) {
      try {
        callLeaveHooks(user);
      } finally {
        if (!tables.onDisconnect(user)) network.forgetUser(user);
      }
    },
    logout(user) {
      try {
        callLeaveHooks(user);
      } finally {
        tables.leaveTable(user);
      }
    },
  };
}
