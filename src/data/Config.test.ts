import { expect, it } from 'vitest';
import { AppConfig, Client, runtime } from './Config';

it("the client's platform code depends on the operating system and the app store", () => {
  expect([Client.Platform, Client.Version]).toEqual([4, 'H1.1.4']);
  runtime.os = 'iOS';
  expect([Client.Platform, Client.Version]).toEqual([13, 'V1.0.4']);
  AppConfig.AMAZON = true;
  expect(Client.Platform).toBe(8);
  AppConfig.AMAZON = false;
  runtime.os = 'Browser';
});
