/*
 * Drives the gift card screens in a browser, with demo.state as the store behind them. A card is
 * issued, drawn, scanned and spent; then loads and voids are tried with lost answers, doubled
 * requests and changes made elsewhere. codeInPicture reads the saved picture back as rows of dark
 * and light modules, and payStewWith spends half of the issued card per call. What the sheets say
 * is held against the records in demo.state and the requests in demo.switches.received.
 */
import { readFile } from 'node:fs/promises';
import type { Page, Route } from '@playwright/test';
import genMatrix from 'react-native-qrcode-svg/src/genMatrix';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { stumbleAfter } from '#tests/stumbleAfter';
import { openDetails, pickDish } from './cart';
import {
  expect,
  loseAnswer,
  onNextWrite,
  openAs,
  openSheet,
  press,
  repeatBySystem,
  tapTwice,
  test,
} from './fixtures';
import { scan } from './scanner';

/** Where a card's picture has its code, in pixels. */
const CODE_PLATE = { x: 792, y: 393, side: 210 };

/** The modules of the QR code in a picture, a true one is dark. */
async function codeInPicture(page: Page, file: string, size: number) {
  // The callback below runs in the browser and gets copies of its arguments, so the file travels
  // as a data address instead of a path.
  const address = `data:image/png;base64,${await readFile(file, 'base64')}`;
  return page.evaluate(
    async ([source, plate, modules]) => {
      const picture = new Image();
      picture.src = source;
      await picture.decode();
      const context = new OffscreenCanvas(picture.width, picture.height).getContext('2d');
      if (!context) throw new Error('No canvas to be had.');
      context.drawImage(picture, 0, 0);
      const { side } = plate;
      const { data } = context.getImageData(plate.x, plate.y, side, side);
      // Four bytes stand for one pixel, and its red one decides: below 128 is dark. Only the plate
      // was fetched, so x and y count from its corner, and a place beyond the data reads as 255,
      // light.
      const isDark = (x: number, y: number) => (data[4 * (side * y + x)] ?? 255) < 128;
      const line = Array.from({ length: side }, (_, index) => index);
      const inked = line.filter((x) => line.some((y) => isDark(x, y)));
      // Some codes have a column without ink.
      const start = inked[0] ?? 0;
      // The width comes from the columns with ink. With 21 modules and ink from column 0 to 208, a
      // module is (208 - 0 + 2) / 21 = 10 pixels wide, and the middles fall on 5, 15 and so on up
      // to 205.
      const module = ((inked.at(-1) ?? 0) - start + 2) / modules;
      const middles = Array.from({ length: modules }, (_, index) =>
        Math.floor(start + (index + 0.5) * module),
      );
      // The middles found across serve downwards too, so the code has to be square and start as
      // far from the top of the plate as from its left. Rows come first, as in genMatrix.
      return middles.map((y) => middles.map((x) => isDark(x, y)));
    },
    [address, CODE_PLATE, size] as const,
  );
}

/** Sells a stew for $8.900 and has a gift card pay for it. */
async function payStewWith(page: Page, code: string) {
  await pickDish(page);
  await openDetails(page);
  await press(page, 'Cobrar · $8.900');
  await press(page, 'Dividir pago entre varios medios');
  await press(page, 'Gift card');
  await openSheet(page).getByLabel('Código de la gift card').focus();
  await scan(page, code);
  await press(page, 'Usar $8.900 de esta gift card');
  await press(page, 'Cobrar · $8.900');
  // A caller scans again right after this, so the sheet of the sale has to be gone first.
  await expect(openSheet(page)).toHaveCount(0);
}

test('a gift card is bought, sent as a picture, scanned and spent in two halves', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/loyalty/gift-cards');
  await press(page, 'Emitir gift card');
  const sheet = openSheet(page);
  // Twice the price of a stew, so that two sales use the card up: 17800 - 8900 - 8900 = 0.
  await sheet.getByLabel('Saldo inicial').fill('17800');
  await sheet.getByRole('button', { name: '1 año' }).click();
  await tapTwice(page, sheet.getByRole('button', { name: 'Emitir', exact: true }));
  await expect(sheet.getByText('Código — entregáselo al cliente')).toBeVisible();
  const issued = [...demo.state.giftCards.values()].filter(
    ({ initialBalance }) => initialBalance === '17800.00',
  );
  // An array matches only one of the same length, so this also proves that the double tap issued a
  // single card.
  expect(issued).toMatchObject([{ expiresAt: expect.any(String) }]);
  const code = issued[0]?.code ?? '';
  await expect(sheet.getByText(code)).toBeVisible();

  await press(page, 'Ver tarjeta para compartir');
  await press(page, 'Arena');
  // The wait begins before the press, or a quick download could be missed.
  const download = page.waitForEvent('download');
  await press(page, 'Compartir o guardar');
  const picture = await download;
  expect(picture.suggestedFilename()).toBe(`gift-card-${code}.png`);
  // The picture must use error correction level M as well, since another level gives other
  // modules. Boolean makes the cells comparable to those of codeInPicture.
  const modules = genMatrix(code, 'M').map((row) => row.map(Boolean));
  expect(await codeInPicture(page, await picture.path(), modules.length)).toEqual(modules);

  await openAs(page, demo, '/pos');
  await expect(page.getByRole('button', { name: 'Cazuela de vacuno, $8.900' })).toBeVisible();
  const readBalance = async (balance: string) => {
    await scan(page, code);
    await expect(openSheet(page).getByText(balance, { exact: true })).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(openSheet(page)).toHaveCount(0);
  };
  await readBalance('$17.800');
  await payStewWith(page, code);
  await readBalance('$8.900');
  await payStewWith(page, code);
  await scan(page, code);
  await expect(openSheet(page).getByText('Agotada')).toBeVisible();
});

test('money goes onto the card that people see, and once', async ({ page, demo }) => {
  await openAs(page, demo, '/loyalty/gift-cards');
  await press(page, 'Consultar gift card');
  const sheet = openSheet(page);
  const code = sheet.getByLabel('Código');
  await code.fill(SAMPLE_CARDS.full.toLowerCase());
  await press(page, 'Buscar');
  await sheet.getByLabel('Recargar (CLP)').fill('5000');
  // The load counts although its answer is lost: the sheet has to come to $55.000 without a second
  // request, as the list at the end shows.
  await loseAnswer(page, '**/reload');
  await press(page, 'Recargar');
  await expect(sheet.getByText('$55.000', { exact: true })).toBeVisible();
  const amount = sheet.getByLabel('Recargar (CLP)');
  await expect(amount).toHaveValue('');
  // This time the service stumbles after its work, and nobody can look.
  const path = 'gift-cards/*/reload';
  const recover = stumbleAfter(demo.switches, { path, rest: 'gift-cards/**' });
  await amount.fill('5000');
  await press(page, 'Recargar');
  const doubt = sheet.getByText(/^No se sabe si la recarga entró\. Si ya la pagaron, no la cobres/);
  await expect(doubt).toBeVisible();
  await expect(sheet.getByText(/el que ves puede ser de antes/)).toBeVisible();
  recover();
  await press(page, 'Leer el saldo');
  await expect(sheet.getByText('$60.000', { exact: true })).toBeVisible();
  // The balance just read already holds the second load. This press settles the doubt and sends
  // nothing: the list at the end has two loads for three presses.
  await press(page, 'Recargar');
  await expect(amount).toHaveValue('');
  await expect(doubt).toHaveCount(0);

  await code.fill(SAMPLE_CARDS.small);
  // Another code in the field takes away the buttons of the card found before, even before the
  // search.
  await expect(sheet.getByRole('button', { name: /Recargar|Anular/ })).toHaveCount(0);
  await code.press('Enter');
  await press(page, 'Anular gift card');
  await expect(page.getByText(/Se pierde el saldo de \$2\.300/)).toBeVisible();
  await press(page, 'Cancelar');
  await press(page, 'Anular gift card');
  await press(page, 'Sí, anular');
  await expect(sheet.getByText('Anulada', { exact: true })).toBeVisible();
  await expect(sheet.getByRole('button', { name: /Recargar|Anular/ })).toHaveCount(0);

  await page.keyboard.press('Escape');
  await press(page, 'Emitir gift card');
  await sheet.getByLabel('Saldo inicial').fill('3000');
  // The request is held until the test lets it go, so that Escape comes while the card is being
  // issued. The hold is set up before the press, or the request would slip through.
  const issuing = new Promise<Route>((hold) => {
    void onNextWrite(page, '**/api/gift-cards', hold);
  });
  await press(page, 'Emitir');
  const request = await issuing;
  await page.keyboard.press('Escape');
  await request.continue();
  // The sheet has waited: nobody else knows the code.
  await expect(sheet).toHaveAccessibleName('Gift card emitida');
  await press(page, 'Listo');

  await page.getByRole('button', { name: new RegExp(`${SAMPLE_CARDS.small}.*Anulada`) }).click();
  await expect(page.getByText('Saldo inicial')).toBeVisible();
  const written = demo.switches.received.filter(({ method }) => method === 'POST');
  // Order and number both count: two loads, one void although its question was opened twice, and
  // one issue.
  expect(written.map(({ path }) => path).filter((path) => path.includes('gift-cards'))).toEqual([
    expect.stringContaining(`${SAMPLE_CARDS.full}/reload`),
    expect.stringContaining(`${SAMPLE_CARDS.full}/reload`),
    expect.stringContaining(`${SAMPLE_CARDS.small}/void`),
    'gift-cards',
  ]);
});

test('what was loaded twice is told, and a card is voided by its balance of now', async ({
  page,
  demo,
}) => {
  const card = [...demo.state.giftCards.values()].find(({ code }) => code === SAMPLE_CARDS.small);
  if (!card) throw new Error('There is no such card.');
  await openAs(page, demo, '/loyalty/gift-cards');
  await press(page, 'Emitir gift card');
  await openSheet(page).getByLabel('Saldo inicial').fill('20000');
  await repeatBySystem(page, '**/api/gift-cards');
  await press(page, 'Emitir');
  await expect(page.getByText('Parece que se emitieron dos tarjetas')).toBeVisible();
  await press(page, 'Listo');

  await page.getByRole('button', { name: new RegExp(SAMPLE_CARDS.small) }).click();
  await expect(page.getByText('Saldo$2.300', { exact: true })).toBeVisible();
  await page.getByLabel('Recargar (CLP)').fill('5000');
  // The load arrives twice, and both count: 2300 + 2 × 5000 = 12300.
  await repeatBySystem(page, '**/reload');
  await press(page, 'Recargar');
  await expect(page.getByText(/El saldo pasó de \$2\.300 a \$12\.300/)).toBeVisible();

  // Another till loads it, and voids it in the end.
  card.balance = '62300.00';
  // The page last showed $12.300, so the question has to come with a balance read anew.
  await press(page, 'Anular gift card');
  await expect(page.getByText(/Se pierde el saldo de \$62\.300/)).toBeVisible();
  await press(page, 'Cancelar');
  card.status = 'VOID';
  await page.getByLabel('Recargar (CLP)').fill('1000');
  await press(page, 'Recargar');
  await expect(page.getByText('No se pudo recargar. Gift card anulada')).toBeVisible();
  await expect(page.getByRole('button', { name: /^(Recargar|Anular)/ })).toHaveCount(0);
});
