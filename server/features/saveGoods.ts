import type { RequestContext } from './ServerFeature';
import type { Goods } from './items';

/**
 * Books what somebody gets, or pays, together with all that it changes, and tells him what he has now. Each cause
 * counts once: repeated, it changes nothing and answers false. What shows his gains must be sent after it.
 */
export function saveGoods(
  { players, player, user, sendChanges }: RequestContext,
  cause: string,
  { coins, diamonds, traits }: Goods,
  also?: () => void,
) {
  const { userId } = player;
  const isNew = players.ledger.saveTransaction(cause, [{ userId, coins, diamonds }], () => {
    if (traits) players.change(userId, traits);
    also?.();
  });
  if (isNew) sendChanges(user, player, players.get(userId));
  return isNew;
}
