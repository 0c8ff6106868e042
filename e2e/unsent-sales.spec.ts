import { findProblems } from '../scripts/crash/findProblems';
import { createRandom } from '../scripts/crash/random';
import { BOLDO, type SampleSale, sampleSale } from '../scripts/crash/sampleSales';
import { expect, storeSession, test } from './fixtures';

/** As a window leaves it behind that sold without a network and was closed. */
function storedSale({ input }: SampleSale) {
  const { offlineId: id, createDto: order } = input;
  const createdAt = new Date().toISOString();
  const text = JSON.stringify({ id, createdAt, order, adjustments: [], payments: [], retries: 0 });
  return [`@kova/sync-queue/sale/${id}`, text] as const;
}

test('what a closed window had not sent goes out from the others, once', async ({
  context,
  demo,
}) => {
  const windows = [await context.newPage(), await context.newPage()];
  for (const window of windows) {
    await storeSession(window, demo, BOLDO.email);
    await window.goto('/');
    await expect(window.getByRole('toolbar', { name: 'Dock' })).toBeVisible();
  }
  const random = createRandom(1);
  const tabs = Array.from({ length: 40 }, (_, index) =>
    sampleSale(`${index}`, { ...BOLDO, tables: [] }, random),
  ).filter(({ kind, input }) => kind === 'tab' && !input.discount);
  await windows[0]?.evaluate((records) => {
    for (const [key, text] of records) localStorage.setItem(key, text);
  }, tabs.map(storedSale));

  await expect.poll(() => findProblems(demo.state, tabs)).toEqual([]);
  const creations = demo.switches.received.filter(
    ({ method, path }) => method === 'POST' && path === 'pos-orders',
  );
  // The next window may still read the last sale that the other has just removed: the service refuses it.
  expect(creations.length - tabs.length).toBeLessThanOrEqual(1);
});
