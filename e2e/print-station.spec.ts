import { placeOnlineOrder } from '#demo/flows/guests';
import { BRANCHES } from '#demo/seed/businesses';
import { SAMPLE_PASSWORD } from '#demo/seed/people';
import { printerId } from '#demo/seed/printers';
import type { Demo } from '#demo/startDemo';
import { expect, storeSession, storeTexts, test } from './fixtures';
import { connectPrinter, paperOf } from './shellPrinter';

const PRINTER = { deviceId: 'till', name: 'Térmica', cols: 48, hasAutoCutter: true };

/** Somebody takes a web order on a device without a printer. */
async function acceptWebOrder(demo: Demo, product: string) {
  const { id } = placeOnlineOrder(demo, { items: [{ product }] });
  const post = async (path: string, body: object, headers = {}) => {
    const init = { method: 'POST', headers, body: JSON.stringify(body) };
    return (await fetch(`${demo.apiUrl}/${path}`, init)).json();
  };
  const password = SAMPLE_PASSWORD;
  const { accessToken } = await post('auth/login', { email: 'duena@boldo.test', password });
  const headers = { Authorization: `Bearer ${accessToken}`, 'X-Branch-Id': BRANCHES.center };
  await post('online-orders/batch-accept', { orderIds: [id] }, headers);
}

test('the device at the counter prints what others accept', async ({ page, demo }) => {
  const { settings } = demo.state.branches.get(BRANCHES.center) ?? {};
  Object.assign(settings ?? {}, { defaultKitchenPrinterId: printerId('Cocina') });
  await connectPrinter(page);
  await storeSession(page, demo, 'caja@boldo.test');
  const printers = [{ ...PRINTER, printerId: printerId('Cocina') }];
  await storeTexts(page, {
    'kova.thermalPrinters.v1': JSON.stringify({ printers }),
    'kova.stationMode.v1': JSON.stringify({ enabled: true }),
  });
  await acceptWebOrder(demo, 'Barros Luco');
  await page.goto('/');
  await expect.poll(() => paperOf(page)).toContain('Barros Luco');

  await acceptWebOrder(demo, 'Completo italiano');
  await expect.poll(() => paperOf(page)).toContain('Completo italiano');
  const statuses = () => [...demo.state.printJobs.values()].map(({ status }) => status);
  await expect.poll(statuses).toEqual(['PRINTED', 'PRINTED']);
});
