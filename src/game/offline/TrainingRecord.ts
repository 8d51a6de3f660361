import { GIN_RUMMY_OFFLINE_CONFIG } from '#data/VornixConfig';
import { LocalStorage } from '#framework/util/LocalStorage';
import { deviceStorageKeys, type TarvelProfile } from '#model/TarvelProfile';

const { BET, WIN, RETURN_RATE } = GIN_RUMMY_OFFLINE_CONFIG;
/** Tokens that the player gets for winning a game. */
export const PRIZE = WIN * RETURN_RATE;

const { CONTINUOUS_WIN_COUNT, CONTINUOUS_LOSE_COUNT } = LocalStorage.keys;

function restoreStreak(key: string) {
  const streak = Math.max(LocalStorage.getNumber(key), 0);
  LocalStorage.saveLocalData(key, streak);
  return streak;
}

/**
 * The player's tokens, statistics and streaks in games against the computer. They exist only on this device. Every
 * change is saved immediately, so nothing is lost if the player closes the game.
 */
export class TrainingRecord {
  continuousWinCount = restoreStreak(CONTINUOUS_WIN_COUNT);
  continuousLoseCount = restoreStreak(CONTINUOUS_LOSE_COUNT);

  constructor(private readonly profile: TarvelProfile) {}

  /**
   * Adds to the player's tokens or to one of their statistics. Starts from the value saved on the device, not from the
   * profile, because other code also changes the saved value.
   */
  addTo(valueName: keyof typeof deviceStorageKeys, amount = 1) {
    const newValue = LocalStorage.getNumber(deviceStorageKeys[valueName], this.profile[valueName]) + amount;
    this.profile[valueName] = newValue;
    LocalStorage.saveLocalData(deviceStorageKeys[valueName], newValue);
  }

  recordGameStart() {
    this.addTo('trainingHandsNum');
    this.addTo('nTokens', -BET);
  }

  recordWin() {
    this.addTo('trainingHandsWin');
    this.addTo('nTokens', PRIZE);
    this.#saveStreaks(this.continuousWinCount + 1, 0);
  }

  recordLoss() {
    this.#saveStreaks(0, this.continuousLoseCount + 1);
  }

  #saveStreaks(winStreak: number, loseStreak: number) {
    this.continuousWinCount = winStreak;
    this.continuousLoseCount = loseStreak;
    LocalStorage.saveLocalData(CONTINUOUS_WIN_COUNT, winStreak);
    LocalStorage.saveLocalData(CONTINUOUS_LOSE_COUNT, loseStreak);
  }
}
