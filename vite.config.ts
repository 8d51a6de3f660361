import { defineConfig } from 'vite';

export default defineConfig({
  // Pictures, sounds and fonts keep their paths: prefabs ask for them by name.
  publicDir: 'resources/Assets',
  // A missing file answers 404 instead of the page.
  appType: 'mpa',
  build: {
    target: 'es2022',
    // The first logo comes with the page.
    assetsInlineLimit: 20_000,
    // The texts of the libraries' licences go with the game; two lie with the pictures: protobuf
    // brings none, and sfs2x-api two that differ.
    license: { fileName: 'libraries.txt' },
    // The largest chunk holds the drawing library and what every screen rests on: all of it is
    // needed at once.
    chunkSizeWarningLimit: 900,
  },
});
