/*
 * Walks through the start of a shift: counting the limited stock, giving that count up with or
 * without a PIN, opening the till with a float, and correcting a count afterwards. Before each
 * test the branch loses its tills and is set to demand the count; a test that needs another rule
 * changes the same settings before it opens a page. Failures are arranged through demo.switches.
 * Results are read from the screen and from the demo's state, where quantities and money are
 * strings.
 */
import type { Page } from '@playwright/test';
import { found } from '#demo/engine/refusal';
import { BRANCHES } from '#demo/seed/businesses';
import { itemId } from '#demo/seed/inventory';
import type { Demo } from '#demo/startDemo';
import { expect, openAs, press, test } from './fixtures';
import { scan } from './scanner';

/** The branch before its first till of the day, which waits for the count. */
test.beforeEach(({ demo }) => {
  demo.state.tills.clear();
  const { settings } = found(demo.state.branches.get(BRANCHES.center), 'the branch');
  settings.requireOpeningCountForSession = true;
});

async function arrive(page: Page, demo: Demo, email: string, path = '/pos-session') {
  await openAs(page, demo, path, email);
}

/**
 * A name that isn't in stock gives undefined, which fails the comparison instead of passing for
 * zero.
 */
const stockOf = (demo: Demo, name: string) =>
  demo.state.inventoryItems.get(itemId(name))?.quantityOnHand;
/**
 * Refused requests are listed as well, in the order in which they came.
 */
const sent = (demo: Demo, path: string) =>
  demo.switches.received.filter((call) => call.method === 'POST' && call.path === path);

test('the shift starts: count what is limited, put the float in, correct a slip', async ({
  page,
  demo,
}) => {
  await arrive(page, demo, 'encargada@boldo.test');
  await page.getByLabel('Reineta (kg)').fill('1,2');
  await expect(page.getByRole('button', { name: 'Faltan 1 por contar' })).toBeDisabled();
  // Zero is a count like any other, not an empty field, and is stored as '0' below.
  await page.getByLabel('Torta tres leches (unidad)').fill('0');
  // Only the answer is lost. The page has to get on to the float all the same.
  demo.switches.add({ method: 'POST', path: 'pos/opening-count', lose: 'answer' });
  await press(page, 'Guardar conteo y continuar');

  const float = page.getByLabel('Fondo inicial (CLP)');
  await float.fill('50000');
  expect([stockOf(demo, 'Reineta'), stockOf(demo, 'Torta tres leches')]).toEqual(['1.2', '0']);
  demo.switches.add({ method: 'POST', path: 'pos-sessions', answer: { status: 503 } });
  await press(page, 'Abrir caja');
  await expect(page.getByText(/^Error en el servidor\. Algo salió mal/)).toBeVisible();
  // A refusal keeps what was typed, so the next attempt needs no new number.
  await expect(float).toHaveValue('50.000');
  // The browser sends it again by itself, and the service refuses a second till.
  demo.switches.add({ method: 'POST', path: 'pos-sessions', lose: 'answer' });
  await float.press('Enter');
  await expect(page.getByText('Caja abierta').first()).toBeVisible();
  await expect(page.getByText('Ya hay una caja abierta')).toBeHidden();
  await expect(page.getByText('$50.000').first()).toBeVisible();
  expect([...demo.state.tills.values()]).toMatchObject([{ openingFloat: '50000.00' }]);

  await arrive(page, demo, 'encargada@boldo.test', '/inventory/opening-counts');
  const correct = page.getByRole('button', { name: /^Corregir el conteo del/ });
  const reason = page.getByLabel('Motivo de la corrección');
  await correct.click();
  await page.getByLabel('Torta tres leches — contado (unidad)').fill('5');
  await reason.fill('Había una bandeja atrás');
  const cake = found(demo.state.inventoryItems.get(itemId('Torta tres leches')), 'the cake');
  // The stock has moved since the count, from 0 to -1. Correcting the count from 0 to 5 adds 5 to
  // what is there now, so 4 is expected further down; writing 5 into the stock would forget what
  // left in between.
  cake.quantityOnHand = '-1';
  demo.switches.add({ path: 'pos/opening-count/amend', answer: { status: 500 } });
  await press(page, 'Guardar corrección');
  await expect(page.getByText('Error en el servidor')).toBeVisible();
  // Nothing is typed again here: the sheet keeps its values when the service fails.
  await press(page, 'Guardar corrección');
  await expect(page.getByText('6 → 5 unidades')).toBeVisible();
  expect(cake.quantityOnHand).toBe('4');
  // The reason belongs to one correction. It has to start empty after one that was saved and,
  // below, after one that was thrown away.
  await correct.click();
  await expect(reason).toHaveValue('');
  await reason.fill('Otra vez');
  await press(page, 'Cancelar');
  await press(page, 'Descartar');
  await correct.click();
  await expect(reason).toHaveValue('');
});

/**
 * Ends with the press that has the PIN judged and waits for no outcome, so it serves for a wrong
 * PIN and a right one. After a wrong one the form stays, and the caller can fill in the PIN alone.
 */
async function skipCount(page: Page, pin: string) {
  await press(page, 'No puedo contar ahora — abrir sin contar');
  await page.getByLabel('Motivo (obligatorio)').fill('Contamos a media mañana');
  await page.getByRole('radio', { name: 'Autoriza Daniela Cárcamo' }).click();
  await page.getByLabel('Código de quien autoriza').fill(pin);
  await press(page, 'Continuar sin contar');
}

test('whoever gives the count up needs no number there', async ({ page, demo }) => {
  const { settings } = found(demo.state.branches.get(BRANCHES.center), 'the branch');
  settings.requireManagerPinToSkipOpeningCount = false;
  await arrive(page, demo, 'duena@boldo.test');
  // This is no quantity, and it must not block somebody who isn't going to count.
  await page.getByLabel('Reineta (kg)').fill('2-3');
  await press(page, 'No puedo contar ahora — abrir sin contar');
  await page.getByLabel('Motivo (obligatorio)').fill('Contamos a media mañana');
  await press(page, 'Continuar sin contar');
  await expect(page.getByText('Conteo omitido: Contamos a media mañana')).toBeVisible();
});

test('a cashier who may not count opens with the PIN of a manager', async ({ page, demo }) => {
  await arrive(page, demo, 'caja@boldo.test');
  await skipCount(page, '1111');
  await expect(page.getByText(/^PIN incorrecto o sin permiso/)).toBeVisible();
  const pin = page.getByLabel('Código de quien autoriza');
  // Emptied first, so that digits found in the field afterwards could only come from the scan.
  await pin.fill('');
  await scan(page, '7801234500024');
  await expect(page.getByText('No se leyó el código')).toBeVisible();
  await expect(pin).toHaveValue('');
  await pin.fill('8642');
  await press(page, 'Continuar sin contar');
  await page.getByLabel('Fondo inicial (CLP)').fill('30000');

  // The approval has expired when the cashier comes back from the safe.
  demo.clock.set(new Date(demo.clock.now().getTime() + 6 * 60_000));
  await press(page, 'Abrir caja');
  await expect(page.getByText('Falta el conteo de apertura')).toBeVisible();
  // The refused opening leads back to the count, which has to be given up anew with a fresh
  // approval. The float of 30000 isn't typed again, yet the till opens with it below.
  await skipCount(page, '8642');
  await expect(page.getByText('Conteo omitido: Contamos a media mañana')).toBeVisible();
  // Empties the list in place, so that the two attempts that follow are the only ones sent()
  // finds.
  demo.switches.received.length = 0;
  demo.switches.add({ method: 'POST', path: 'pos-sessions', answer: { status: 503 } });
  await press(page, 'Abrir caja');
  await expect(page.getByText(/^Error en el servidor\. /)).toBeVisible();
  await press(page, 'Abrir caja');
  await expect(page.getByText('$30.000').first()).toBeVisible();
  const [first, second] = sent(demo, 'pos-sessions');
  expect(second?.body).toMatchObject({ skipOpeningCountReason: 'Contamos a media mañana' });
  // Two missing headers would be equal to each other, so the token has to be there before the two
  // are compared. The failed attempt hasn't used the approval up, and the second one sends the
  // same.
  expect(second?.headers['x-approval-token']).toBeTruthy();
  expect(second?.headers['x-approval-token']).toBe(first?.headers['x-approval-token']);
});

test('a count that nothing waits for is kept all the same when the till opens', async ({
  page,
  demo,
}) => {
  const { settings } = found(demo.state.branches.get(BRANCHES.center), 'the branch');
  // The count is now a free choice, but one that was begun has to be finished.
  settings.requireOpeningCountForSession = false;
  await arrive(page, demo, 'encargada@boldo.test');
  await press(page, 'Contar ahora');
  await page.getByLabel('Reineta (kg)').fill('1,2');
  await page.getByLabel('Fondo inicial (CLP)').fill('50000');
  await press(page, 'Abrir caja');
  await expect(page.getByText(/^El conteo está a medias/)).toBeVisible();
  // The message alone wouldn't show that the till was held back; no request may have gone out.
  expect(sent(demo, 'pos-sessions')).toEqual([]);
  await page.getByLabel('Torta tres leches (unidad)').fill('3');
  await press(page, 'Abrir caja');
  await expect(page.getByText('Caja abierta').first()).toBeVisible();
  // Nobody pressed a button to save the count: opening the till has stored it.
  expect([stockOf(demo, 'Reineta'), stockOf(demo, 'Torta tres leches')]).toEqual(['1.2', '3']);
});
