import { answers, type Area } from './answers';
import { bookFor } from './booking';
import { takeVideo, videosLeft } from './videos';

const COINS = 10_000;
const RELIEF = { below: 1000, coins: 5000 };

/** What players get who watch videos, or have lost everything. */
export const freeCoins: Area = {
  lists: { advnum: (caller) => videosLeft(caller).length },
  answers: answers({
    advnum: (caller) => ({ i: videosLeft(caller).length }),
    advchips(caller) {
      bookFor(caller, takeVideo(caller), { coins: COINS });
      return { add_chips: COINS, final_chips: caller.players.get(caller.player.userId).coins };
    },
    broken({ players, tables, user, player: { userId, coins } }) {
      const table = tables.of(user);
      // What he has put in is not lost yet.
      const staked = table?.isPlaying ? table.deposit : 0;
      const relief = coins + staked < RELIEF.below ? RELIEF.coins : 0;
      players.change(userId, { relief });
      return { i: relief };
    },
    /** Pays what was offered, whatever else has brought him coins since. */
    acceptbroken(caller) {
      const { userId, relief } = caller.player;
      if (!relief) return;
      bookFor(caller, `relief of ${userId} at ${caller.clock.now()}`, {
        coins: relief,
        traits: { relief: 0 },
      });
    },
  }),
};
