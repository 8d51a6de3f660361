import { answers, Refusal, type Area, type Caller } from './answers';

const COINS = 10_000;
const A_DAY = 10;
const DAY = 86_400_000;

/** Each video is a cause of its own, and the ledger books none twice. */
function videosLeft({ players, player: { userId } }: Caller) {
  const today = Math.floor(Date.now() / DAY);
  const causes = Array.from(
    { length: A_DAY },
    (_, count) => `video ${count + 1} of ${userId} on day ${today}`,
  );
  return causes.filter((cause) => !players.ledger.has(cause));
}

/** What players get who watch videos, or have lost everything. */
export const freeCoins: Area = {
  lists: { advnum: (caller) => videosLeft(caller).length },
  answers: answers({
    advnum: (caller) => ({ i: videosLeft(caller).length }),
    advchips(caller) {
      const { user, players, player } = caller;
      const [video] = videosLeft(caller);
      if (!video) throw new Refusal(null, 'There are no more videos today. Come back tomorrow!');
      players.ledger.book(video, [{ userId: player.userId, coins: COINS }]);
      const { coins } = players.get(player.userId);
      user.setVariables({ cp: coins });
      return { add_chips: COINS, final_chips: coins };
    },
    // Nobody can be shown it yet.
    broken: () => ({ i: 0 }),
  }),
};
