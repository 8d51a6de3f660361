import type { RequestContext } from './ServerFeature';
import type { Goods } from './shopItems';

/**
 * Saves what a player gets and pays, together with all related changes, and sends the changes to the client. Returns
 * false and changes nothing if `cause` has been used before. Send messages that show the gain after this call because
 * the client needs the new balance first.
 */
export function saveGoods(
  { players, player, user, sendPlayerChanges }: RequestContext,
  cause: string,
  { coins, diamonds, traits }: Goods,
  saveRelatedChanges?: () => void,
) {
  const { userId } = player;
  const isNew = players.ledger.saveTransaction(cause, [{ userId, coins, diamonds }], () => {
    if (traits) players.changeTraits(userId, traits);
    saveRelatedChanges?.();
  });
  if (isNew) sendPlayerChanges(user, player, players.get(userId));
  return isNew;
}
