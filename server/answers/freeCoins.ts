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

const RELIEF = { below: 1000, coins: 5000 };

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
    broken({ players, player: { userId, coins } }) {
      const relief = coins < RELIEF.below ? RELIEF.coins : 0;
      players.change(userId, { relief });
      return { i: relief };
    },
    /** Pays what was offered, whatever else has brought him coins since. */
    acceptbroken({ user, players, player: { userId, relief } }) {
      if (!relief) return;
      players.ledger.book(`relief of ${userId} at ${Date.now()}`, [{ userId, coins: relief }], () =>
        players.change(userId, { relief: 0 }),
      );
      user.setVariables({ cp: players.get(userId).coins });
    },
  }),
};
