/** PixiJS asks for the browser while it is imported; Node 20 has none. */
globalThis.navigator ??= { userAgent: 'node', platform: 'node' } as Navigator;
