import { join } from 'node:path';
import { type Page, test as base } from '@playwright/test';
import { BRANCHES } from '../demo/seed/businesses';
import { SAMPLE_PASSWORD } from '../demo/seed/people';
import { type Demo, startDemo } from '../demo/startDemo';

const webRoot = join(__dirname, '..', '.build', 'web');

export const test = base.extend<{ demo: Demo }, { service: Demo }>({
  service: [
    // biome-ignore lint/correctness/noEmptyPattern: this is how a fixture says that it needs no other.
    async ({}, use) => {
      const service = await startDemo({ webRoot });
      await use(service);
      await service.close();
    },
    { scope: 'worker' },
  ],
  /** The service that the pages talk to, with its restaurant as at opening time. */
  demo: [
    async ({ service }, use) => {
      service.reset();
      await use(service);
    },
    { auto: true },
  ],
  baseURL: ({ service }, use) => use(service.url),
});

export { expect } from '@playwright/test';

/** Leaves the device as somebody left it who was signed in when the app was closed. */
export async function storeSession(page: Page, demo: Demo, email: string) {
  const answer = await fetch(`${demo.apiUrl}/auth/login`, {
    method: 'POST',
    body: JSON.stringify({ email, password: SAMPLE_PASSWORD }),
  });
  const { accessToken, refreshToken, user, effectivePermissions, ...settings } =
    await answer.json();
  const permissions = effectivePermissions;
  const state = { ...settings, user, permissions, activeBranchId: BRANCHES.center };
  await storeTexts(page, {
    'kova.accessToken': accessToken,
    'kova.refreshToken': refreshToken,
    'kova-current-user': JSON.stringify({ state, version: 0 }),
  });
}

/** Writes what the device holds before the app starts. */
export async function storeTexts(page: Page, texts: Record<string, string>) {
  await page.goto('/icon.svg');
  await page.evaluate((entries) => {
    for (const [key, text] of entries) localStorage.setItem(key, text);
  }, Object.entries(texts));
}
