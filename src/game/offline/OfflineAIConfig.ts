import { GIN_RUMMY_OFFLINE_CONFIG } from '#data/VornixConfig';

export const TURNS_PER_BLOCK = GIN_RUMMY_OFFLINE_CONFIG.AI_CONFIG_ROUND_COUNT;

/** How the computer plays one hand. Each list has one entry per block of `TURNS_PER_BLOCK` turns. */
export interface ActionProfile {
  /** Probability that the computer aims for a knock instead of gin. */
  readonly knockRate: number;
  /** Probability that the computer has ended the hand by the end of each block, if it aims for gin. */
  readonly ginWinRateConfig: readonly number[];
  readonly knockWinRateConfig: readonly number[];
  /** Number of deadwood cards that the computer shows when it knocks. */
  readonly winSeparateCardConfig: readonly number[];
  /** Minimum and maximum number of deadwood cards that the computer shows when it loses. */
  readonly loseSeparateCardConfig: readonly (readonly [least: number, most: number])[];
}

export interface OfflineAIConfig {
  /** Probabilities of the profiles after one win, after two in a row, and so on. Longer streaks use the last entry. */
  readonly winWeightConfig: readonly (readonly number[])[];
  readonly loseWeightConfig: readonly (readonly number[])[];
  readonly actionConfigList: readonly ActionProfile[];
}

/** Format: `weights after wins-weights after losses@profiles`. The first profile is the strongest opponent. */
export const DEFAULT_AI_CONFIG =
  '0.1,0.15,0.25,0.30,0.35;0.2,0.25,0.30,0.35,0.40;0.4,0.4,0.35,0.30,0.25;0.2,0.15,0.10,0.05,0;0.1,0.05,0,0,0' +
  '-0.1,0.05,0,0,0;0.2,0.15,0.10,0.05,0;0.4,0.4,0.35,0.30,0.25;0.2,0.25,0.30,0.35,0.40;0.1,0.15,0.25,0.30,0.35' +
  '@0.15:0.1,0.5,0.9,1:0.3,0.8,1:2,1,1:2=4,1=4,1=3,1=2' +
  ';0.15:0,0.35,0.9,1:0.2,0.6,1:2,1,1:3=7,3=6,2=4,1=2' +
  ';0.2:0,0.25,0.75,1:0.15,0.55,1:2,2,1:4=7,3=6,2=4,1=2' +
  ';0.2:0,0.1,0.7,1:0.1,0.6,1:2,2,1:4=7,4=6,2=6,2=3' +
  ';0.2:0,0,0.6,1:0,0.5,1:2,2,1:6=7,4=7,3=6,3=4';

const parseNumbers = (text: string) => text.split(',').map(Number.parseFloat);

/** Returns one row of weights per streak length. The text has one row per profile instead. */
function parseWeights(text: string): number[][] {
  const weightsByStreak: number[][] = [];
  for (const row of text.split(';')) {
    for (const [streakIndex, weight] of parseNumbers(row).entries()) {
      weightsByStreak[streakIndex] ??= [];
      weightsByStreak[streakIndex].push(weight);
    }
  }
  return weightsByStreak;
}

function parseRange(text: string): [number, number] {
  const range = text.split('=').map((part) => Number.parseInt(part, 10));
  return range.length === 2 ? [range[0]!, range[1]!] : [0, 0];
}

/**
 * Whether all numbers are valid and the last rates for gin and for a knock are above 0. If all rates were 0, the
 * computer would end every hand immediately.
 */
function isValidProfile({ knockRate, ...numberLists }: ActionProfile) {
  const { ginWinRateConfig, knockWinRateConfig } = numberLists;
  return (
    [knockRate, ...Object.values(numberLists).flat(2)].every(Number.isFinite) &&
    [ginWinRateConfig, knockWinRateConfig].every((rates) => rates.at(-1)! > 0)
  );
}

function parseProfile(text: string): ActionProfile | null {
  const [knockRate, ginWinRates, knockWinRates, winDeadwoodCounts, loseDeadwoodRanges] = text.split(':');
  if (loseDeadwoodRanges === undefined) return null;
  const profile: ActionProfile = {
    knockRate: Number.parseFloat(knockRate!),
    ginWinRateConfig: parseNumbers(ginWinRates!),
    knockWinRateConfig: parseNumbers(knockWinRates!),
    winSeparateCardConfig: parseNumbers(winDeadwoodCounts!).map(Math.trunc),
    loseSeparateCardConfig: loseDeadwoodRanges.split(',').map(parseRange),
  };
  return isValidProfile(profile) ? profile : null;
}

/** Returns null if the text is not a valid configuration. */
export function parseAIConfig(text: string): OfflineAIConfig | null {
  const [weightsText = '', profilesText = ''] = text.split('@');
  const [winWeightsText = '', loseWeightsText = ''] = weightsText.split('-');
  const winWeightConfig = parseWeights(winWeightsText);
  const loseWeightConfig = parseWeights(loseWeightsText);
  const actionConfigList = profilesText.split(';').map(parseProfile);
  if (!actionConfigList.every((profile) => profile !== null)) return null;
  const isUsable = [...winWeightConfig, ...loseWeightConfig].every(
    (streakWeights) =>
      streakWeights.every(Number.isFinite) && streakWeights.length <= actionConfigList.length,
  );
  return isUsable ? { winWeightConfig, loseWeightConfig, actionConfigList } : null;
}

/** Returns the entry for the block that contains this turn. Turns after the last block use the last entry. */
export const getEntryForTurn = <T>(blocks: readonly T[], turn: number): T | undefined =>
  blocks[Math.min(Math.floor((turn - 1) / TURNS_PER_BLOCK), blocks.length - 1)];
