/*
 * Books table 5 through the floor screen, checks the one stored reservation, then saves that
 * table's QR poster as an image. Each stage is checked on screen first and in demo.state or the
 * saved file after that. The page clock and the demo clock are set to the same instant before the
 * page opens.
 */
import { readFile } from 'node:fs/promises';
import { tableId } from '#demo/seed/floor';
import { button, expect, openAs, openSheet, press, test } from './fixtures';

const SATURDAY_NOON = new Date('2026-05-09T12:00:00-04:00');

test('a table is reserved once although the answer is lost, and gets its poster', async ({
  page,
  demo,
}) => {
  demo.clock.set(SATURDAY_NOON);
  await page.clock.install({ time: SATURDAY_NOON });
  await openAs(page, demo, '/pos-tables');
  const table = button(page, /^Mesa 5,/);
  const sheet = openSheet(page);
  await table.click();
  await sheet.getByRole('button', { name: /^Reservar esta mesa/ }).click();
  await expect(sheet).toHaveAccessibleName('Nueva reserva');
  await expect(sheet).toContainText('Personas · máx. 4');
  await sheet.getByLabel('Cliente').fill('Ana Rojas');
  await press(page, '21:30');
  await expect(sheet).toContainText('Termina a las 23:00');

  // The browser sends it again by itself, and hears that the table is taken.
  demo.switches.add({ method: 'POST', path: 'reservations', lose: 'answer' });
  await press(page, 'Crear reserva');
  await expect(page.getByText('Reserva creada')).toBeVisible();
  await expect(sheet).toHaveCount(0);
  await expect(table).toHaveAccessibleName(/reserva 21:30 · Ana Rojas$/);
  const made = [...demo.state.reservations.values()].filter(
    ({ customerName }) => customerName === 'Ana Rojas',
  );
  // The length of the list counts too, so a second booking from the resend would fail here. 21:30
  // at -04:00 is 01:30 UTC on the next day, and no step above has set the party of 2.
  expect(made).toMatchObject([
    { tableId: tableId('5'), partySize: 2, startAt: '2026-05-10T01:30:00.000Z' },
  ]);

  await table.click();
  await sheet.getByRole('button', { name: /^QR de mesa/ }).click();
  await press(page, 'Compartir o imprimir cartel');
  // The wait starts before the press, since an event that fires earlier would be missed.
  const download = page.waitForEvent('download');
  await press(page, 'Compartir o guardar');
  const poster = await download;
  expect(poster.suggestedFilename()).toBe('qr-mesa-5.png');
  const png = await readFile(await poster.path());
  // Width and height follow 8 bytes of signature, 4 of chunk length and 4 of chunk type, hence
  // offsets 16 and 20.
  expect([png.readUInt32BE(16), png.readUInt32BE(20)]).toEqual([1240, 1748]);
});
