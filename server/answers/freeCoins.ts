import { answers, type Area } from './answers';
import { takeVideo, videosLeft } from './videos';

const COINS = 10_000;
const RELIEF = { below: 1000, coins: 5000 };

/** What players get who watch videos, or have lost everything. */
export const freeCoins: Area = {
  lists: { advnum: (caller) => videosLeft(caller).length },
  answers: answers({
    advnum: (caller) => ({ i: videosLeft(caller).length }),
    advchips(caller) {
      const { user, players, player } = caller;
      players.ledger.book(takeVideo(caller), [{ userId: player.userId, coins: COINS }]);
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
