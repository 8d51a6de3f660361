import { afterEach, expect, it, vi } from 'vitest';
import { stubStorage } from '#testing/stubStorage';
import { NotificationConfig } from './NotificationConfig';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it('chooses notifications with a higher weight more often', () => {
  stubStorage();
  const config = new NotificationConfig();
  expect(config.getOneConfig('No_Login')).toBe(null);
  const notice = (title: string, weight?: number) => ({ title, weight, content: '', delay: 1 });
  const No_Login = { a: notice('a', 1), b: notice('b'), c: notice('c', 0), d: notice('d', 3) };
  const broken = { e: null, f: 'f', g: { weight: 9 }, h: { ...notice('h', 9), delay: 'soon' } };
  config.initWithFile(
    JSON.stringify({ No_Login: { ...broken, ...No_Login }, Tournament: { b: notice('b') } }),
  );
  const random = vi.spyOn(Math, 'random');
  const picks = [0, 0.24, 0.25, 0.99].map((chance) => {
    random.mockReturnValue(chance);
    return config.getOneConfig('No_Login')?.title;
  });
  expect(picks).toEqual(['a', 'a', 'd', 'd']);
  expect(config.getOneConfig('Tournament')).toBe(null);
});
