/*
 * Checks the page that manages the QR codes of tables and kiosks: writing them to tags, scanning
 * and moving them, pausing, creating, deleting and printing. Two things decide what it shows: the
 * demo's state, shared with colleagues, and a record of written tags kept on the phone. Three of
 * the tests put that record in place before the page opens. Others change the state behind the
 * open page, to see whether it checks again before it acts.
 */
import type { Page } from '@playwright/test';
import { addException } from '#demo/flows/teamAccess';
import { tableId } from '#demo/seed/floor';
import { memberId } from '#demo/seed/people';
import { qrPointId } from '#demo/seed/qrPoints';
import type { Demo } from '#demo/startDemo';
import type { Member } from '#demo/state';
import {
  button,
  expect,
  loseAnswer,
  openAs,
  openSheet,
  press,
  storeTexts,
  tapTwice,
  test,
} from './fixtures';

const OWNER = 'duena@boldo.test';

/**
 * Returns a key and its value, ready for Object.fromEntries. The host is what matters: a tag
 * counts as outdated when it differs from the store's present address.
 */
const tagOf = (table: string, host: string, locked = false) => [
  qrPointId(table),
  { url: `https://${host}.kova.example/q/${qrPointId(table)}`, at: '', locked },
];

/** This phone has written the tags of three tables, two of them before the store got its name. */
const TAGS = JSON.stringify(
  Object.fromEntries([tagOf('1', 'cocina-boldo'), tagOf('2', 'app'), tagOf('3', 'app', true)]),
);

/**
 * The record must be stored before the page opens, so that it is there when the app first reads
 * it.
 */
async function openPoints(page: Page, demo: Demo) {
  await storeTexts(page, { 'kova.nfcTags.v1': TAGS });
  await openAs(page, demo, '/pos-qr-points', OWNER);
}

test('no tag is called outdated, and none is written, before the address of the store is known', async ({
  page,
  demo,
}) => {
  // The app asks again by itself before it gives up.
  demo.switches.add({ path: 'tenant-website-config', answer: { status: 503 }, times: 99 });
  await openPoints(page, demo);
  await expect(page.getByText(/^No pudimos leer la dirección de tu tienda/)).toBeVisible();
  // This tag carries the general address, but with nothing to compare it to, the page must not
  // call it outdated yet.
  await expect(button(page, 'Mesa 2, Activo · Grabado')).toBeVisible();
  await expect(button(page, 'Mesa 3, Activo · Grabado y bloqueado')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Grabar tags, 9' })).toBeDisabled();
  await button(page, 'Mesa 1, Activo · Grabado').click();
  await expect(openSheet(page).getByRole('button', { name: /cartel/ })).toBeDisabled();
  // Without the address a drawn code could lead to the wrong place, so there is no picture and no
  // poster either.
  await expect(openSheet(page).getByRole('img', { name: /Código QR/ })).toHaveCount(0);

  // The failure has to be lifted before the retry, or the same 503 would come back.
  demo.switches.clear();
  await openSheet(page).getByRole('button', { name: 'Reintentar' }).click();
  await expect(openSheet(page).getByRole('img', { name: 'Código QR de Mesa 1' })).toBeVisible();
  await press(page, 'Olvidar esta marca');
  await openSheet(page).getByRole('button', { name: 'Cerrar' }).click();
  // Forgetting erases only the phone's record of table 1. The two outdated tags that remain are
  // those of tables 2 and 3.
  await expect(button(page, 'Mesa 1, Activo · Sin grabar')).toBeVisible();
  await expect(page.getByText(/^2 tag\(s\) quedaron grabados con otra dirección/)).toBeVisible();
  await button(page, 'Mesa 3, Activo · Tag desactualizado').click();
  await expect(openSheet(page)).toContainText('Ese tag ya no sirve');
  await openSheet(page).getByRole('button', { name: 'Cerrar' }).click();
  await press(page, 'Grabar tags, 9');
  await expect(openSheet(page)).toContainText('Todavía no se pueden grabar tags');
});

test('a code that was stuck elsewhere is scanned and moved, a point paused, made and deleted', async ({
  page,
  demo,
}) => {
  await openPoints(page, demo);
  // Gives the id of the code that belongs to a table, or null when the table has none.
  const pointOf = (table: string) => demo.state.tables.get(tableId(table))?.permanentId;

  // Enters the code through the text field and Enter, so no camera is needed.
  const type = async (code: string) => {
    await page.getByLabel('Código de barras / SKU').fill(code);
    await page.keyboard.press('Enter');
  };
  await press(page, 'Escanear un código pegado');
  // A bare product number is turned down, while the next one is recognised although its id is in
  // capitals and its host is the general one.
  await type('7804650000012');
  await expect(openSheet(page)).toContainText('Eso no parece un código de Kova');
  await press(page, 'Escanear otro');
  await type(`https://app.kova.example/q/${qrPointId('1').toUpperCase()}`);
  await expect(openSheet(page)).toContainText('Es Mesa 1');
  await press(page, 'Mesa: Ahora: mesa 1');
  await press(page, 'Mesa T5');
  await expect(openSheet(page)).toContainText('La mesa 1 va a quedar sin código');
  await loseAnswer(page, '**/qr-points/*');
  await tapTwice(page, openSheet(page).getByRole('button', { name: 'Está pegado en esta mesa' }));
  await expect(page.getByText('Listo: el código ahora es de esa mesa')).toBeVisible();
  // Moving takes the code away from table 1 and gives it to T5, so that no code belongs to two
  // tables.
  expect([pointOf('1'), pointOf('T5')]).toEqual([null, qrPointId('1')]);
  // Ready for the next code.
  await expect(page.getByLabel('Código de barras / SKU')).toBeVisible();
  await press(page, 'Cerrar');
  await openSheet(page).getByRole('button', { name: 'Cerrar' }).click();

  // The tag record belongs to the code and not to the table, so it has come along from table 1 and
  // T5 counts as written.
  await button(page, 'Mesa T5, Activo · Grabado').click();
  const active = openSheet(page).getByRole('switch', { name: 'Activo' });
  await active.click();
  await expect(active).not.toBeChecked();
  // The switch can flip before its request is done. Waiting until it is enabled again keeps the
  // next line from reading the state too early.
  await expect(active).toBeEnabled();
  expect(demo.state.qrPoints.get(qrPointId('1'))?.isActive).toBe(false);
  await active.click();
  await expect(active).toBeChecked();
  await expect(active).toBeEnabled();
  expect(demo.state.qrPoints.get(qrPointId('1'))?.isActive).toBe(true);
  await press(page, 'Eliminar punto QR');
  await press(page, 'Eliminar');
  await expect(openSheet(page)).toHaveCount(0);
  // One table code fewer than the 8 at the start. The kiosk created below then raises the other
  // count from 2 to 3, once, despite two taps and a lost answer.
  await expect(page.getByText('7 mesa(s) · 2 kiosco(s)')).toBeVisible();

  await press(page, 'Nuevo kiosco');
  await page.getByLabel('Etiqueta (opcional)').fill(' Terraza ');
  await loseAnswer(page, '**/qr-points');
  await tapTwice(page, page.getByRole('button', { name: 'Crear kiosco' }));
  await expect(page.getByText('Kiosco creado')).toBeVisible();
  await expect(page.getByText('7 mesa(s) · 3 kiosco(s)')).toBeVisible();
  // The spaces typed around the name are gone in what was saved.
  expect([...demo.state.qrPoints.values()].at(-1)?.label).toBe('Terraza');
  await press(page, 'Pausados');
  await expect(page.getByRole('button', { name: 'Grabar tags, 0' })).toBeDisabled();
});

test('who may not see the store gets codes with the general address', async ({ page, demo }) => {
  const owner = demo.state.members.get(memberId(OWNER)) as Member;
  // The exception is in place before the page opens, and it takes away one permission from an
  // owner who otherwise has it.
  addException(demo.state, owner, { permission: 'WEBSITE_VIEW', granted: false });
  await openPoints(page, demo);
  await expect(page.getByText(/salen con la dirección general de Kova/)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Grabar tags, 9' })).toBeEnabled();
  await expect(button(page, 'Mesa 1, Activo · Grabado')).toBeVisible();
  // The tags carry different hosts, yet none is called outdated, because this member can't know
  // the store's own address.
  await expect(page.getByText(/otra dirección/)).toHaveCount(0);
});

test('what is printed follows what colleagues changed since the page was opened', async ({
  page,
  demo,
}) => {
  const sheet = openSheet(page);
  await openAs(page, demo, '/pos-qr-points', OWNER);
  await expect(page.getByText('8 mesa(s) · 2 kiosco(s)')).toBeVisible();
  // The page has already loaded its list, so it still shows the old name and still counts 9 codes
  // until it asks again.
  Object.assign(demo.state.tables.get(tableId('1')) ?? {}, { code: 'Patio 1' });
  Object.assign(demo.state.tables.get(tableId('2')) ?? {}, { deletedAt: demo.clock.iso() });

  // No number of times is given, unlike above, and the failure is used up by the first press: the
  // second attempt works without clearing it.
  demo.switches.add({ path: 'qr-points', answer: { status: 503 } });
  await press(page, 'Imprimir hoja, 9');
  await expect(page.getByText('No se pudo revisar si los códigos cambiaron')).toBeVisible();
  await expect(sheet).toHaveCount(0);
  await tapTwice(page, page.getByRole('button', { name: 'Imprimir hoja, 9' }));
  // 9 codes less the one whose table was deleted.
  await expect(sheet).toContainText('8 código(s) en una hoja');
  await expect(sheet).toContainText('Mesa Patio 1');
  await expect(sheet.getByText('Mesa 2', { exact: true })).toHaveCount(0);
  await sheet.getByRole('button', { name: 'Cerrar' }).click();

  // Deleting a table leaves its code behind. It stays in the list without a table, but is not
  // printed.
  await button(page, 'Mesa 2, Activo · Sin grabar, Sin mesa').click();
  await expect(sheet).toContainText('Este código no lleva a ninguna mesa');
  // The codes of tables 3 and 4 were mixed up.
  await sheet.getByRole('button', { name: 'Cerrar' }).click();
  await button(page, 'Mesa 3, Activo · Sin grabar').click();
  await press(page, 'Mesa: Ahora: mesa 3');
  await press(page, 'Mesa 4');
  await expect(sheet).toContainText('La mesa 4 ya tenía otro código');

  // The code disappears while its sheet is open, so sharing has to ask again, report the loss and
  // close the sheet.
  Object.assign(demo.state.qrPoints.get(qrPointId('3')) ?? {}, { deletedAt: demo.clock.iso() });
  await press(page, 'Compartir o imprimir cartel');
  await expect(page.getByText('Ese punto QR ya no existe')).toBeVisible();
  await expect(sheet).toHaveCount(0);
});
