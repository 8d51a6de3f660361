import { answers, Refusal, type Area } from './answers';

const COINS = 10_000;
const A_DAY = 10;
const DAY = 86_400_000;

/** What players get for watching videos. */
export const videos: Area = {
  lists: { advnum: () => A_DAY },
  answers: answers({
    advchips({ user, players, player: { userId } }) {
      const today = Math.floor(Date.now() / DAY);
      // Each is a cause of its own, and the ledger books none twice.
      for (let count = 1; count <= A_DAY; count++) {
        if (!players.ledger.book(`video ${count} of ${userId} on day ${today}`, [{ userId, coins: COINS }]))
          continue;
        const { coins } = players.get(userId);
        user.setVariables({ cp: coins });
        return { add_chips: COINS, final_chips: coins };
      }
      throw new Refusal(null, 'There are no more videos today. Come back tomorrow!');
    },
  }),
};
