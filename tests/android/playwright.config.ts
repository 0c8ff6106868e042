import { availableParallelism } from 'node:os';
import { defineConfig } from '@playwright/test';
import type { Window } from './device/createDevice';

export default defineConfig<{ window: Window }>({
  testDir: '.',
  outputDir: '../../.build/android-tests',
  fullyParallel: true,
  workers: Math.min(4, availableParallelism()),
  forbidOnly: Boolean(process.env.CI),
  // One story opens all screens of an app: half a minute alone, and many times that on a busy machine.
  timeout: 300_000,
  expect: { timeout: 30_000 },
  reporter: [['list'], ['json']],
  projects: [
    { name: 'phone' },
    // There, the frame around the screens is another one.
    { name: 'tablet', testMatch: 'screens.spec.ts', use: { window: { width: 1280, height: 800 } } },
  ],
});
