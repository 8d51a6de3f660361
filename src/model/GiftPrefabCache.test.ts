import { expect, it, vi } from 'vitest';
import { make } from '#engine/node';
import { root } from '#engine/root';
import { ITarvel } from '#network/ITarvel';
import { GiftPrefabCache } from './GiftPrefabCache';

it('requests the prices of gifts and returns them after the answer', () => {
  const send = vi.spyOn(ITarvel, 'sendMsg').mockImplementation(() => {});
  const hear = vi.spyOn(ITarvel, 'addListener');
  const cache = make(GiftPrefabCache);
  root.add(cache);
  expect(send).toHaveBeenCalledExactlyOnceWith('giftprice');
  expect(cache.getPriceWithGiftID(1)).toBe(-1);
  const answer = hear.mock.calls[0]![2] as (name: string, data: object) => void;
  answer.call(cache, 'giftprice', { is: { 1: 100, 2: 250 } });
  expect([1, 2, 3].map((id) => cache.getPriceWithGiftID(id))).toEqual([100, 250, -1]);
});
