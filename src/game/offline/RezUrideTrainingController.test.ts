import { beforeEach, expect, it } from 'vitest';
import { changeCardIndexToClient, changeCardIndexToServer, type WireCardId } from '#data/cards';
import { stubStorage } from '#testing/stubStorage';
import { TestGame } from '#testing/TestGame';

let stored: Map<string, string>;

const SAVED_VALUES = { GIN_RUMMY_TOKENS: 10_000, CONTINUOUS_WIN_COUNT: 2, CONTINUOUS_LOSE_COUNT: 0 };
const readSavedValues = () => Object.keys(SAVED_VALUES).map((key) => Number(stored.get(key)));

beforeEach(() => {
  stored = stubStorage();
  for (const [key, value] of Object.entries(SAVED_VALUES)) stored.set(key, String(value));
});

const getCommands = ({ receivedMessages }: TestGame) => receivedMessages.map(({ command }) => command);
const getLastMessage = ({ receivedMessages }: TestGame) => receivedMessages.at(-1)!;

/** Returns the first game that meets the condition. Each game is created with a different random seed. */
function find(isWanted: (game: TestGame) => boolean) {
  for (let seed = 1; ; seed++) {
    for (const [key, value] of Object.entries(SAVED_VALUES)) stored.set(key, String(value));
    const game = new TestGame(seed);
    if (isWanted(game)) return game;
  }
}

/**
 * Deals the first hand of a game with this dealer, and stops before the first turn. The test then makes the player's
 * moves.
 */
function deal(bankerId: 1 | 2) {
  return find((game) => {
    game.isPlayerAutomatic = false;
    game.controller.trainingRoundReady();
    game.runNextStep();
    return getLastMessage(game).record.bankerId === bankerId;
  });
}

it.each([
  [0, 0, 0.4, 0.6],
  [5, 0, 0.2, 0.4],
  [0, 5, 0.65, 0.85],
])(
  "after %d wins and %d losses in a row, a sensible player's win rate is between %d and %d",
  (wins, losses, least, most) => {
    const GAMES = 350;
    let wonGames = 0;
    for (let seed = 1; seed <= GAMES; seed++) {
      stored.set('CONTINUOUS_WIN_COUNT', String(wins));
      stored.set('CONTINUOUS_LOSE_COUNT', String(losses));
      const game = new TestGame(seed);
      game.playGame();
      expect(getLastMessage(game)).toMatchObject({
        command: 'ginresult',
        record: { order: game.controller.hasWinner },
      });
      wonGames += Number(game.controller.hasWinner === 1);
    }
    expect(wonGames / GAMES).toBeGreaterThan(least);
    expect(wonGames / GAMES).toBeLessThan(most);
  },
);

it('the computer never knocks with more than ten deadwood points, even if set to keep three deadwood cards', () => {
  stored.set('OFFLINE_AI_CONFIG', '1-1@1:1:1:3:6=7');
  const knocks: number[] = [];
  for (let seed = 1; seed <= 20; seed++) {
    const game = new TestGame(seed);
    game.playGame();
    for (const { command, record } of game.receivedMessages)
      if (command === 'rummydeclarewin' && record.playerId === 2) knocks.push(record.num as number);
  }
  expect([Math.min(...knocks), Math.max(...knocks) <= 10, new Set(knocks).size > 1]).toEqual([0, true, true]);
});

it('messages reach the table with the planned delays between them', () => {
  const waits = new Map<string, Set<number>>();
  for (let seed = 1; seed <= 5; seed++) {
    const game = new TestGame(seed);
    game.playGame();
    game.receivedMessages.slice(1).forEach(({ command, time }, index) => {
      const before = game.receivedMessages[index]!;
      // The simulated player moves without a delay, so combine all of their moves into one entry.
      const isPlayers =
        before.record.next_id === 1 || (before.command === 'rummydraw' && before.record.playerId === 1);
      const key = isPlayers ? 'player' : `${before.command} > ${command}`;
      waits.set(key, (waits.get(key) ?? new Set()).add(Number((time - before.time).toFixed(3))));
    });
  }
  expect(Object.fromEntries([...waits].map(([key, times]) => [key, [...times].sort()]))).toEqual({
    'rummystarttime > rummystart': [0, 3],
    'rummystart > rummynext': [3],
    player: [0],
    'rummynext > ginpass': [1],
    'rummynext > rummydraw': [1],
    'ginpass > rummynext': [0.7],
    'rummydraw > rummydiscard': [1],
    'rummydraw > rummytowin': [1],
    'rummydiscard > rummynext': [0.5],
    'rummytowin > rummydeclarewin': [0.1],
    'rummydeclarewin > rummydeclare': [0],
    'rummydeclare > rummyfinish': [0.2],
    'rummyfinish > rummyshowintegral': [0],
    'rummyshowintegral > rummystarttime': [0.5],
    'rummyshowintegral > ginresult': [3],
  });
});

it('the next card must come from the stock if both players have passed the upcard', () => {
  const game = deal(2);
  expect(game.receivedMessages[1]!.record).toMatchObject({ roundId: 1, roundID: 1, leftover: 31 });
  game.runNextStep();
  expect(getLastMessage(game).record).toMatchObject({ next_id: 1, canPass: true, onlyStock: false });
  game.controller.trainingUserPass();
  game.controller.trainingUserPass();
  for (let step = 0; step < 3; step++) game.runNextStep();
  expect(getCommands(game).slice(2)).toEqual(['rummynext', 'ginpass', 'rummynext', 'ginpass', 'rummynext']);
  expect(getLastMessage(game).record).toMatchObject({ next_id: 1, canPass: false, onlyStock: true });
});

it("the computer takes the upcard back if that card came from the computer's hand", () => {
  const game = find((game) => {
    game.isPlayerAutomatic = false;
    game.controller.trainingRoundReady();
    game.runNextStep();
    const { record } = getLastMessage(game);
    return changeCardIndexToClient(record.commonCard as WireCardId) !== game.controller.upCard;
  });
  const [shown, dealt] = [
    getLastMessage(game).record.commonCard,
    changeCardIndexToServer(game.controller.upCard),
  ];
  for (let i = 0; i < 3; i++) game.runNextStep();
  expect(game.receivedMessages.slice(-2)).toMatchObject([
    { record: { playerId: 2, style: false, card: shown, topdiscard: null, leftover: 31 } },
    { record: { playerId: 2, card: dealt } },
  ]);
  expect(game.controller.upCard).toBeNull();
});

it('moves that the player makes out of turn are ignored', () => {
  const game = deal(2);
  game.controller.trainingUserDraw(true);
  game.runNextStep();
  game.controller.trainingUserDraw(false);
  game.controller.trainingUserDraw(true);
  game.processMessages();
  const [first, second] = game.hand.cards;
  game.discard(first!);
  game.controller.trainingUserDiscard(second!);
  game.controller.trainingUserToWin(second!);
  game.processMessages();
  expect(getCommands(game).slice(1)).toEqual(['rummystart', 'rummynext', 'rummydraw', 'rummydiscard']);
});

it('a hand ends without points when the stock runs out', () => {
  const game = find((game) => {
    game.endsHandsEarly = false;
    game.playGame();
    return game.receivedMessages.some(({ record }) => record.isDraw);
  });
  const end = game.receivedMessages.findIndex(({ record }) => record.isDraw);
  const [draw, finish, result, next] = game.receivedMessages.slice(end - 1);
  expect([draw!.record.leftover, finish!.time - draw!.time]).toEqual([
    expect.toBeOneOf([2, 3]),
    expect.closeTo(1),
  ]);
  expect(result!.record).toMatchObject({
    knockId: 0,
    results: { 1: { playerId: 1, userId: 17, finalscore: null, layoffs: {} }, 2: { playerId: 2, userId: 2 } },
  });
  expect(next!.command).toBe('rummystarttime');
});

it.each([
  ['won', 1, [10_800, 3, 0], [1800]],
  ['lost', 2, [9000, 0, 1], []],
])(
  'saves the result of a %s game as soon as it is decided, even if the player leaves early',
  (_, winner, savedAfterDecision, prizes) => {
    const wholeGame = find((game) => {
      game.playGame();
      return game.controller.hasWinner === winner;
    });
    const changes = wholeGame.dispatch.mock.calls.map(([event, data]) => [
      event,
      (data as { change: number }).change,
    ]);
    expect(changes).toEqual([-1000, ...prizes].map((change) => ['ui_cmd_tokens_change', change]));

    for (let steps = 0, isEnd = false; !isEnd; steps++) {
      for (const [key, value] of Object.entries(SAVED_VALUES)) stored.set(key, String(value));
      const game = new TestGame(wholeGame.seed);
      game.controller.trainingRoundReady();
      for (let step = 0; step < steps; step++) {
        game.runNextStep();
        game.controller.trainingCloseResultView();
      }
      game.processMessages();
      const expectedMessages = wholeGame.receivedMessages.slice(0, game.receivedMessages.length);
      expect(game.receivedMessages).toEqual(expectedMessages);
      isEnd = expectedMessages.length === wholeGame.receivedMessages.length;

      game.controller.onUserExitRoom();
      game.controller.trainingRoundReady();
      game.controller.trainingCloseResultView();
      game.controller.updateAiStatus();
      game.processMessages();
      expect(game.clock.scheduledSteps).toEqual([]);
      expect(game.receivedMessages).toEqual(expectedMessages);
      const isDealt = getCommands(game).includes('rummystart');
      expect(readSavedValues()).toEqual(
        game.controller.hasWinner ? savedAfterDecision : [isDealt ? 9000 : 10_000, 2, 0],
      );
    }
  },
);

it('giving up a game starts a new one, unless a player has already knocked', () => {
  const game = deal(2);
  game.runNextStep();
  game.controller.updateAiStatus();
  game.controller.updateAiStatus();
  game.controller.trainingUserPass();
  game.processMessages();
  expect(getLastMessage(game)).toMatchObject({
    command: 'rummyshowintegral',
    record: { knockId: 0, results: {} },
  });
  expect(readSavedValues()).toEqual([9000, 0, 1]);

  game.runNextStep();
  expect(getLastMessage(game)).toMatchObject({ command: 'rummystarttime', record: { i: 3 }, time: 7 });
  game.isPlayerAutomatic = true;
  while (getLastMessage(game).command !== 'rummytowin') game.runNextStep();
  expect(readSavedValues()).toEqual([8000, 0, 1]);
  game.controller.updateAiStatus();
  game.processMessages();
  expect(getLastMessage(game).command).toBe('rummytowin');
});

it('starts a game only when the player has enough tokens', () => {
  const game = new TestGame(1);
  game.hasEnoughTokens = false;
  game.controller.trainingRoundReady();
  game.player.trProfile.nTokens = 999;
  game.controller.checkEnoughTokens();
  game.processMessages();
  expect(game.receivedMessages).toEqual([]);
  game.hasEnoughTokens = true;
  game.player.trProfile.nTokens = 1000;
  game.controller.checkEnoughTokens();
  game.controller.checkEnoughTokens();
  game.processMessages();
  expect(getCommands(game)).toEqual(['rummystarttime']);
});
