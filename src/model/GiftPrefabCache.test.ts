import { expect, it, vi } from 'vitest';
import { make } from '#engine/node';
import { root } from '#engine/root';
import { ITarvel } from '#network/ITarvel';
import { GiftPrefabCache } from './GiftPrefabCache';

it('returns gift prices once the server has sent them', () => {
  const sendMsg = vi.spyOn(ITarvel, 'sendMsg').mockImplementation(() => {});
  const addListener = vi.spyOn(ITarvel, 'addListener');
  const cache = make(GiftPrefabCache);
  root.add(cache);
  expect(sendMsg).toHaveBeenCalledExactlyOnceWith('giftprice');
  expect(cache.getPriceWithGiftID(1)).toBe(-1);
  const answer = addListener.mock.calls[0]![2] as (name: string, data: object) => void;
  answer.call(cache, 'giftprice', { is: { 1: 100, 2: 250 } });
  expect([1, 2, 3].map((id) => cache.getPriceWithGiftID(id))).toEqual([100, 250, -1]);
});
