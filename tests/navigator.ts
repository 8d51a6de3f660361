/** PixiJS reads `navigator` while it is being imported, but Node.js 20 does not have it. */
globalThis.navigator ??= { userAgent: 'node', platform: 'node' } as Navigator;
