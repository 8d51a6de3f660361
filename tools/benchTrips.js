import { runnerImport } from 'vite';
import {
  enterLobby,
  waitForScene,
  leaveTable,
  disableAutomaticPopups,
  tap,
  TRAINING_BUTTON,
} from './benchSteps.js';
import { disableDrawing, median, openMeasuredPage } from './probe.js';

/** Milliseconds to wait after each step, long enough for everything that a scene loads or opens after it is shown. */
const PAUSE_AFTER_STEP = 5000;

const PLAY_BUTTON = [-125, -74];
const READY_BUTTON = [126, -260];

export const TRAINING_TRIP_LIMITS = {
  'longest pause ms': 50,
  // No limit: without a graphics card, the processor has to draw, falls behind and blocks the page.
  'longest frame ms': null,
  'pictures MB': 100,
  'pictures MB a minute after': 35,
};

/**
 * Measures the path from the start screen to the dealt cards of a training game, with the processor slowed down by the
 * given factor. `seconds` is how long the start screen is left idle to finish loading, both before the game and after
 * the return.
 */
export async function measureTrainingTrip(browser, buildAndServe, cpuSlowdown, seconds) {
  const { page, ...probe } = await openMeasuredPage(browser, await buildAndServe('index.html'), cpuSlowdown);
  const waitForScene = (isWantedScene) =>
    page.waitForFunction(`(${isWantedScene})(globalThis.scenes.current)`);
  const waitIdle = () => page.waitForTimeout(seconds * 1000);
  await waitIdle();
  const startTime = await probe.getPageTime();
  await tap(page, TRAINING_BUTTON);
  await waitForScene((scene) => {
    const { centerSeat, piles } = scene.getComponentByName('RezUrideScene')?.controller ?? {};
    return centerSeat?.btnPass.node.active || piles?.btnDraw1.interactable;
  });
  const result = {
    ...(await probe.getLongestPauses(startTime)),
    'pictures MB': await probe.getPictureMegabytes(),
  };
  await leaveTable(page);
  await waitForScene((scene) => scene.getComponentByName('LoginScene'));
  await waitIdle();
  await page.evaluate(() => {
    for (let second = 0; second < 70; second++) globalThis.loop.step(1);
  });
  result['pictures MB a minute after'] = await probe.getPictureMegabytes();
  await probe.close();
  return result;
}

/**
 * Starts a local game server with a scripted opponent who waits for the player. After a game, `searchGame` makes the
 * opponent wait for the next one.
 */
export async function startServerWithOpponent() {
  const [{ module: server }, { module: referee }, { module: opponents }] = await Promise.all(
    ['server/start', 'server/referee/times', 'tests/opponent'].map((file) => runnerImport(`./${file}.ts`)),
  );
  const { port, close } = await server.startServer({
    port: 0,
    times: { ...referee.NO_PAUSES, start: 1 },
    settings: { discardReader: 0 },
  });
  const opponent = await opponents.connectOpponent(port, (guest, command) => {
    if (command === 'starttime' || command === 'ginresult') guest.send('ready');
    return true;
  });
  const searchGame = () => opponents.searchGame(opponent);
  await searchGame();
  return { port, close, opponent, searchGame };
}

/** Starts a search from the lobby and waits until an opponent is found. */
export async function findOpponent(page) {
  await tap(page, PLAY_BUTTON);
  const isOpponentFound = () => {
    const popups = globalThis.scenes.current.getChildByName('VXPopUpManager').children;
    return popups.some(({ viewCtrl }) => viewCtrl?.match?.phase === 'met');
  };
  await page.waitForFunction(isOpponentFound).catch(async (error) => {
    // A popup that opened automatically may have intercepted the tap.
    const openPopups = await page.evaluate(() =>
      globalThis.scenes.current.getChildByName('VXPopUpManager').children.map(({ name }) => name),
    );
    throw new Error(`No opponent found. Open popups: ${openPopups.join(', ') || 'none'}`, { cause: error });
  });
}

export const tapReady = (page) => tap(page, READY_BUTTON);

/**
 * Goes from the start screen to the lobby, to a table with an opponent, to the result and back to the lobby, pausing as
 * a player would. For each part of the trip, returns the longest time that scripts blocked the page, in milliseconds.
 */
async function measureTrip(page, probe, opponent) {
  // Measure only scripts. On players' devices, the graphics card does the drawing.
  await page.evaluate(disableDrawing);
  await disableAutomaticPopups(page);
  const result = {};
  const measurePart = async (part, runStep) => {
    const stopRecording = await probe.recordScript();
    await runStep();
    await page.waitForTimeout(PAUSE_AFTER_STEP);
    result[part] = await stopRecording();
  };
  await measurePart('at the start screen', () => {});
  await measurePart('to the lobby', () => enterLobby(page));
  await measurePart('to the table', async () => {
    await findOpponent(page);
    await tapReady(page);
    await waitForScene(page, 'RezUrideScene');
  });
  // When the opponent leaves, the player wins.
  await measurePart('to the result', async () => {
    await opponent.leaveRoom();
    await page.waitForFunction(() =>
      globalThis.scenes.current
        .getChildByName('VXPopUpManager')
        .children.some(({ name, viewCtrl }) => viewCtrl && name === 'RezUrideWinView'),
    );
  });
  await measurePart('back to the lobby', async () => {
    await leaveTable(page);
    await waitForScene(page, 'RezUrideLobbyScene');
  });
  return result;
}

const TRIPS = 5;

/** Returns the medians of several trips, with the processor slowed down by the given factor. */
export async function measureOnlineTrips(browser, buildAndServe, cpuSlowdown) {
  const { port, close, opponent, searchGame } = await startServerWithOpponent();
  const address = await buildAndServe('index.html', port);
  const trips = [];
  while (trips.length < TRIPS) {
    if (trips.length) await searchGame();
    const { page, ...probe } = await openMeasuredPage(browser, address, cpuSlowdown);
    trips.push(await measureTrip(page, probe, opponent));
    await probe.close();
  }
  await close();
  return Object.fromEntries(
    Object.keys(trips[0]).map((part) => [part, median(trips.map((trip) => trip[part]))]),
  );
}

/** Longest time in milliseconds that scripts may block the page without a break. */
const MAX_SCRIPT_MS = 50;

export const ONLINE_TRIP_LIMITS = {
  'at the start screen': MAX_SCRIPT_MS,
  'to the lobby': MAX_SCRIPT_MS,
  'to the table': MAX_SCRIPT_MS,
  'to the result': MAX_SCRIPT_MS,
  'back to the lobby': MAX_SCRIPT_MS,
};
