import { randomInt, randomUUID } from 'node:crypto';
import { updateUserVariables } from '../features/account';
import type { Clock } from '../clock';
import type { Player, PlayerStore } from '../players/types';
import type { Table, Tables } from '../tables/types';
import { getUserId } from '../users';
import type { User, Network } from '../network/types';
import { COMPUTER_PLAYER_NAMES } from './names';
import { ComputerPlayer } from './ComputerPlayer';

export interface ComputerPlayers {
  /** Sends a computer player to the table after a delay, unless another player joins first. */
  invite(table: Table): void;
}

interface ComputerPorts {
  readonly network: Network;
  readonly players: PlayerStore;
  readonly tables: Tables;
  readonly clock: Clock;
  /** How long a player waits for a computer opponent, in seconds. 0 means that computer players never join. */
  readonly waitSeconds: number;
  /** Handles a request from a computer player as if a client had sent it. */
  readonly handleRequest: (user: User, command: string, message: Uint8Array | null) => void;
}

const RANDOM_RANGE = 2 ** 32;
const random = () => randomInt(RANDOM_RANGE) / RANDOM_RANGE;

/** Computer players make mistakes against opponents below this level. The lower the level, the more mistakes. */
const LEVEL_WITHOUT_MISTAKES = 10;

/** A computer player who cannot pay for a game gets coins for up to this many games. */
const MAX_FUNDED_GAMES = 20;

/**
 * Creates opponents for players who cannot find anyone to play with. Computer players have a database row like other
 * players, and pay and win coins in the same way.
 */
export function createComputerPlayers({
  network,
  players,
  tables,
  clock,
  waitSeconds,
  handleRequest,
}: ComputerPorts): ComputerPlayers {
  const computerUsers = new Set<User>();

  /** Each number always refers to the same computer player. */
  function findOrCreatePlayer(number: number) {
    const name = COMPUTER_PLAYER_NAMES[number % COMPUTER_PLAYER_NAMES.length]!;
    return players.findOrCreate(`computer ${number}`, { name, level: 1 + randomInt(30) }).player;
  }

  /** Returns a computer player who is not at a table. */
  function pickPlayer() {
    let number = randomInt(COMPUTER_PLAYER_NAMES.length);
    let player = findOrCreatePlayer(number);
    while (network.users.has(String(player.userId))) {
      number += 1;
      player = findOrCreatePlayer(number);
    }
    return player;
  }

  /** Gives a computer player coins if they cannot pay for a game. Returns the player's updated record. */
  function ensureCoins({ userId, coins }: Player, deposit: number) {
    const gift = deposit * (1 + randomInt(MAX_FUNDED_GAMES));
    if (coins < deposit)
      players.ledger.saveTransaction(`computer ${randomUUID()}`, [{ userId, coins: gift }]);
    return players.get(userId);
  }

  function sendComputerPlayer(table: Table, host: User) {
    const player = ensureCoins(pickPlayer(), table.deposit);
    const user = network.addComputerPlayer(String(player.userId), {
      onMessage: (...message) => computerPlayer.onMessage(...message),
      onRoomLeft() {
        computerPlayer.cancelNextAction();
        computerUsers.delete(user);
        user.disconnect('idle');
        network.forgetUser(user);
      },
    });
    const computerPlayer = new ComputerPlayer(user, table, {
      clock,
      random,
      skill: players.get(getUserId(host)).level / LEVEL_WITHOUT_MISTAKES,
      sendRequest: (...request) => handleRequest(user, ...request),
      leave: () => tables.leaveTable(user),
    });
    computerUsers.add(user);
    updateUserVariables(user, player);
    table.addPlayer(user);
  }

  function invite(table: Table) {
    if (!waitSeconds) return;
    clock.runAfter(waitSeconds, () => {
      const [host] = table.room.users;
      if (!host || !table.isWaiting) return;
      // The waiting player is a computer player whose opponent has left, so let them leave as well.
      if (computerUsers.has(host)) return tables.leaveTable(host);
      try {
        sendComputerPlayer(table, host);
      } catch (error) {
        console.error('Could not seat a computer player, will try again later:', error);
        invite(table);
      }
    });
  }

  return { invite };
}
