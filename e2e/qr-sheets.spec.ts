/*
 * Downloads the printable QR sheets as pictures and reads the codes back out of them, so the test
 * judges what a phone would see and not what the page claims. A plain sheet comes first and serves
 * as the yardstick. The same codes are then printed in the hardest design and must read the same.
 * Finally the design must be found in the settings of the business.
 */
import type { Page } from '@playwright/test';
import { RESTAURANT } from '#demo/seed/businesses';
import { qrPointId } from '#demo/seed/qrPoints';
import type { Demo } from '#demo/startDemo';
import { expect, openAs, openSheet, press, test } from './fixtures';
import { readQrCodes } from './readQrCodes';

/**
 * The order counts: the codes read from the sheet are compared with this list one by one. The
 * paused point is left out.
 */
const PRINTED = ['1', '2', '3', '4', '5', '6', 'T1', 'T2', 'Barra'];
/**
 * 300 dots per inch at 25,4 mm per inch, about 11,8 pixels per millimetre.
 */
const PX_PER_MM = 300 / 25.4;

async function openPrinting(page: Page, demo: Demo) {
  await openAs(page, demo, '/pos-qr-points');
  await page.getByRole('button', { name: /^Imprimir hoja/ }).click();
}

async function upload(page: Page, buffer: Buffer) {
  // The wait starts before the press, as the chooser may open at once. The same goes for the
  // download in save.
  const picture = page.waitForEvent('filechooser');
  await press(page, 'Subir logo');
  await (await picture).setFiles({ name: 'logo.png', mimeType: 'image/png', buffer });
}

const choose = (page: Page, name: string) =>
  openSheet(page).getByRole('radio', { name, exact: true }).click();

async function save(page: Page, button: string) {
  const download = page.waitForEvent('download');
  await press(page, button);
  return download;
}

/** A dark and nearly square picture, the worst that can lie on a code. */
const logoOf = (page: Page) =>
  page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 300, height: 280 });
    canvas.getContext('2d')?.fillRect(0, 0, 300, 280);
    // Keeps only the base64 text after the comma, which is turned into bytes for the upload and
    // compared with the saved design at the end.
    return canvas.toDataURL().split(',')[1] ?? '';
  });

test('every code of a printed sheet leads to its own table', async ({ page, demo }) => {
  await openPrinting(page, demo);
  await expect(page.getByText('9 código(s) en una hoja')).toBeVisible();
  await expect(page.getByText('1 punto(s) pausado(s) quedaron afuera')).toBeVisible();
  const plain = await save(page, 'Compartir o guardar');
  expect(plain.suggestedFilename()).toBe('qr-hoja.png');
  const sheet = await readQrCodes(plain);
  // A4 at 300 dots per inch: 210 mm give 2480 pixels and 297 mm give 3508.
  expect([sheet.width, sheet.height]).toEqual([2480, 3508]);
  expect(sheet.texts.map((url) => url.replace(/^https:\/\/[^/]+\/q\//, ''))).toEqual(
    PRINTED.map(qrPointId),
  );
  expect(sheet.smallest / PX_PER_MM).toBeGreaterThan(45);

  // The hardest to read: dark paper, and as much of the codes as possible under a logo.
  await press(page, 'Personalizar diseño');
  await press(page, 'Noche');
  await choose(page, '2');
  await press(page, 'Logo');
  // 160 KB of zeros: the size alone must get it refused.
  await upload(page, Buffer.alloc(160 * 1024));
  await expect(page.getByText('La imagen es muy pesada para un logo')).toBeVisible();
  const logo = await logoOf(page);
  await upload(page, Buffer.from(logo, 'base64'));
  await choose(page, 'En el medio');
  await choose(page, 'Máximo');
  await press(page, 'Listo');

  const read: string[] = [];
  for (const number of [1, 2, 3]) {
    await expect(page.getByText(`Hoja ${number} de 3`, { exact: true })).toBeVisible();
    const file = await save(page, `Compartir esta hoja (${number}/3)`);
    expect(file.suggestedFilename()).toBe(`qr-hoja-${number}-de-3.png`);
    read.push(...(await readQrCodes(file)).texts);
    // The third sheet is the last, so there is no next one to go to.
    if (number < 3) await press(page, 'Siguiente');
  }
  // A code made unreadable by the logo would be missing here, and a swapped pair would break the
  // order.
  expect(read).toEqual(sheet.texts);

  // It is the design of the whole business now.
  expect(demo.state.tenantSettings.get(RESTAURANT)?.qrSheetLayout).toMatchObject({
    columns: 2,
    background: '#101319',
    logoDataUrl: `data:image/png;base64,${logo}`,
    logoScale: 0.35,
  });
});
