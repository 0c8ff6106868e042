import { availableParallelism } from 'node:os';
import { defineConfig } from '@playwright/test';
import type { Fixtures, WorkerFixtures } from './fixtures';

export default defineConfig<Pick<Fixtures, 'hasMotion'>, Pick<WorkerFixtures, 'habits'>>({
  testDir: '.',
  globalSetup: './prepare.mjs',
  outputDir: '../.build/browser-tests',
  snapshotPathTemplate: '{testDir}/{testFileDir}/{arg}{ext}',
  fullyParallel: true,
  // A browser is many processes: with one for each core, they hinder each other.
  workers: Math.max(1, availableParallelism() - 1),
  forbidOnly: Boolean(process.env.CI),
  // Only tells that a story hangs: the longest take half a minute alone, and minutes on a busy machine.
  timeout: 300_000 * (Number(process.env.TEST_SLOWDOWN) || 1),
  // The end of the output names what passed at the second try only. That is a fault, too: in the
  // test, or one that people meet on a busy till.
  retries: process.env.CI ? 1 : 0,
  // A busy machine takes that long to start the app.
  expect: { timeout: 30_000 },
  // Whoever counts the results names a file for them; on the screen they would bury the list.
  reporter: process.env.PLAYWRIGHT_JSON_OUTPUT_NAME ? [['list'], ['json']] : 'list',
  use: {
    locale: 'es-CL',
    timezoneId: 'America/Santiago',
    // Recording takes a quarter of the time, and a failure comes with what the page showed anyway.
    // For more of it, run the test with `--trace on`.
    trace: 'off',
    contextOptions: { reducedMotion: 'reduce' },
    launchOptions: {
      executablePath: process.env.CHROMIUM_PATH,
      args: [
        '--disable-background-networking',
        '--disable-component-update',
        '--disable-sync',
        // No page lives long enough here for code to be worth its optimising.
        '--js-flags=--no-opt,--no-maglev',
      ],
    },
  },
  projects: [
    {
      name: 'phone',
      // What people press, pull at and leave moves here, and keeps still on the tablet, for speed.
      use: { viewport: { width: 390, height: 844 }, hasTouch: true, hasMotion: true },
    },
    {
      name: 'tablet',
      // These forms look the same on both.
      testIgnore: /sign-(in|up)\.spec\.ts$/,
      // The same stories prove the app with a service that does things in its own way.
      use: { viewport: { width: 1280, height: 800 }, hasTouch: true, habits: 'other' },
    },
  ],
});
