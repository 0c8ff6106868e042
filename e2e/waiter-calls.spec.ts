/*
 * Checks which member of staff is told of a guest's call, on which screen and with what sound.
 * callWaiter puts a call into the demo service, and the pages are then watched for a heading with
 * the table and for the last sound that was recorded. Calls that come in while a device listens
 * are kept apart from those it finds when it reads the list, because the latter have to stay
 * silent.
 */
import type { Page } from '@playwright/test';
import { callWaiter } from '#demo/flows/guests';
import { announceCall } from '#demo/flows/serviceCalls';
import { memberId } from '#demo/seed/people';
import { stationId } from '#demo/seed/stations';
import type { Demo } from '#demo/startDemo';
import { expect, press, storeSession, test, untilAnswered } from './fixtures';
import { lastSound, listenToSounds } from './sounds';

const WAITRESS = 'garzon@boldo.test';
const CASHIER = 'caja@boldo.test';

/**
 * A name given as a string matches a part of the heading, so 4 would also find table 40. Tables
 * within one test need numbers that do not begin alike.
 */
const call = (page: Page, table: string) => page.getByRole('heading', { name: `Mesa ${table}` });
async function startWork(page: Page, demo: Demo, email: string) {
  // Has to come before the page is opened, or a sound played at its start would be missed.
  await listenToSounds(page);
  await storeSession(page, demo, email);
  await page.goto('/');
}

test('a guest who calls is seen by the right people, and attended by one', async ({
  page: waitress,
  openDevice,
  demo,
}) => {
  const cashier = await openDevice();
  await startWork(waitress, demo, WAITRESS);
  await startWork(cashier, demo, CASHIER);

  const first = callWaiter(demo, { table: '4', kind: 'REQUEST_BILL', note: 'Somos seis' });
  for (const device of [waitress, cashier]) {
    // It goes on calling until the device has found its way to the service, and hears it.
    await expect(async () => {
      announceCall(demo, first);
      await expect.poll(() => lastSound(device), { timeout: 500 }).toBe('play waiter_call');
    }).toPass();
    await expect(call(device, '4')).toBeVisible();
    await expect(device.getByText('Somos seis')).toBeVisible();
  }
  await press(cashier, 'Atender');
  for (const device of [waitress, cashier]) {
    await expect(call(device, '4')).toBeHidden();
    await expect.poll(() => lastSound(device)).toBe('pause waiter_call');
  }
  // The record callWaiter returned is the one the service works on, so it shows who took the call.
  expect(first).toMatchObject({ status: 'ACKNOWLEDGED', assignedUserId: memberId(CASHIER) });

  // T1 is assigned to the waitress and T2 to nobody. The cashier therefore sees T2 with nothing
  // behind it, while the waitress sees T1 and is told of one more.
  callWaiter(demo, { table: 'T1', assignedUserId: memberId(WAITRESS), escalationLevel: 1 });
  callWaiter(demo, { table: 'T2' });
  await expect(call(cashier, 'T2')).toBeVisible();
  await expect(cashier.getByText('más esperando')).toBeHidden();
  await expect(call(waitress, 'T1')).toBeVisible();
  await expect(waitress.getByText('+1 llamada más esperando')).toBeVisible();
  // Silencing puts T1 aside and brings T2 forward, so the next press attends T2, and it disappears
  // at the cashier's too.
  await press(waitress, 'Silenciar aviso');
  await expect(call(waitress, 'T2')).toBeVisible();
  await press(waitress, 'Atender');
  await expect(call(cashier, 'T2')).toBeHidden();
});

test('a screen for guests shows nobody who calls, and staff hear of it once they leave it', async ({
  page,
  demo,
}) => {
  callWaiter(demo, { table: '4' });
  await listenToSounds(page);
  await storeSession(page, demo, 'duena@boldo.test');
  await page.goto(`/kds-display?screenId=${stationId('Cocina')}`);
  // Without this wait the checks below would pass simply because no calls had been read yet. Table
  // 4 called before the screen opened, table 5 calls while it is open.
  await untilAnswered(demo, 'table-service-calls');
  callWaiter(demo, { table: '5' });
  await expect(page.getByText('Aún no hay pedidos en preparación.')).toBeVisible();
  await expect(page.getByText('más esperando')).toBeHidden();
  expect(await lastSound(page)).not.toBe('play waiter_call');
  await press(page, 'Salir');
  await press(page, 'Cocina');
  await expect(call(page, '4')).toBeVisible();
  await expect(page.getByText('+1 llamada más esperando')).toBeVisible();
  await expect.poll(() => lastSound(page)).toBe('play waiter_call');
});

test('a guest who called while nobody could hear it is seen all the same, without a sound', async ({
  page: waitress,
  demo,
}) => {
  const missed = callWaiter(demo, { table: '4', kind: 'REQUEST_BILL' });
  // Assigned to the cashier, so the waitress must not have it counted as one more waiting.
  callWaiter(demo, { table: '5', assignedUserId: memberId(CASHIER) });
  // The service stumbles in that very moment.
  demo.switches.add({ method: 'GET', path: 'table-service-calls', answer: { status: 503 } });
  await startWork(waitress, demo, WAITRESS);
  await expect(call(waitress, '4')).toBeVisible();
  await expect(waitress.getByText('más esperando')).toBeHidden();
  expect(await lastSound(waitress)).not.toBe('play waiter_call');

  // A colleague goes there while this device has no network, and other guests call.
  missed.status = 'ACKNOWLEDGED';
  // The status was changed without an announcement. The device can learn of it when its link is
  // back and it reads the calls again.
  demo.realtime.dropLinks('network');
  await expect(call(waitress, '4')).toBeHidden();
  callWaiter(demo, { table: 'T2' });
  await expect(call(waitress, 'T2')).toBeVisible();
  await expect.poll(() => lastSound(waitress)).toBe('play waiter_call');
});
