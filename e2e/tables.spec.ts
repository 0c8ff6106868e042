/*
 * Checks the room as a whole: what the tables tell about guests, reservations and joined tables,
 * and whether they stay where they were dragged. Three of the four tests start from the same
 * crowded evening through openRoom; the one about a room that cannot be read opens the page
 * itself. Changes are then made in the demo, by orders or straight in its state, and the tests
 * move the browser's clock where the page has to notice by itself. Most of what they compare
 * stands in a table's accessible name.
 */
import type { Page } from '@playwright/test';
import { found } from '#demo/engine/refusal';
import { placeOnlineOrder } from '#demo/flows/guests';
import { productId } from '#demo/seed/catalog';
import { fillTheRoom } from '#demo/seed/evening';
import { tableId } from '#demo/seed/floor';
import { reservationId } from '#demo/seed/reservations';
import type { Demo } from '#demo/startDemo';
import { put } from '#demo/state';
import { centerOf, expect, holdBack, inDock, openAs, openSheet, press, test } from './fixtures';
import { placeOrder } from './sell';

const FRIDAY_EVENING = new Date('2026-05-08T20:00:00-04:00');
const PATH = 'dining-tables/positions';

/**
 * The reset comes first, since it would undo the changes after it. The demo's clock and the
 * browser's are set alike before the page opens, so that both agree on which reservations are
 * near.
 */
async function openRoom(page: Page, demo: Demo, email: string) {
  demo.reset('busy-lunch');
  // The guest who calls has only just done so: nobody's device rings yet.
  for (const call of demo.state.serviceCalls.values()) call.escalationLevel = 1;
  demo.clock.set(FRIDAY_EVENING);
  fillTheRoom(demo);
  await page.clock.install({ time: FRIDAY_EVENING });
  await openAs(page, demo, '/pos-tables', email);
  // Waiting for this line lets a test go on only when the room has been read.
  await expect(page.getByText('13 mesas · 3 con cuenta abierta')).toBeVisible();
}

/**
 * What follows the comma holds status, reservation, open orders and joined tables, so this one
 * locator serves to check them all.
 */
const tableNamed = (page: Page, code: string) =>
  page.getByRole('button', { name: new RegExp(`^Mesa ${code},`) });

/** Its height on the screen, and how far it stands from the room's edge: the menu may still slide out of the way. */
const placeInRoom = (page: Page, code: string) =>
  tableNamed(page, code).evaluate((table) => {
    // Both rectangles are read in one call, so nothing can slide between the two readings. With
    // the dock at 12 and the table at 312.4, the first number is 300, wherever the two stand
    // together.
    const dock = document.querySelector('[aria-label="Dock"]')?.getBoundingClientRect();
    const { x, y } = table.getBoundingClientRect();
    return [Math.round(x - (dock?.x ?? Number.NaN)), Math.round(y)];
  });

const goTo = (page: Page, name: string) => inDock(page, name).click();

async function chooseAction(page: Page, name: string) {
  await press(page, 'Acciones rápidas');
  await press(page, name);
}

test('a Friday evening: who sits where, who is expected and who calls', async ({ page, demo }) => {
  // Held back before the room opens, so that the tables are there first and the reservations come
  // in later, when the test lets them.
  const tellReservations = await holdBack(page, '**/reservations/calendar?*');
  await openRoom(page, demo, 'encargada@boldo.test');
  const reserved = tableNamed(page, '6');
  await expect(reserved).not.toHaveAccessibleName(/Quilodrán/);
  // Measured while the names are still short; afterwards the longer name of table 6 may not have
  // pushed T5 away.
  const before = await placeInRoom(page, 'T5');
  tellReservations();
  await expect(reserved).toHaveAccessibleName(/reserva 20:30.* · Familia Quilodrán$/);
  // A finger may be on its way to one of them.
  expect(await placeInRoom(page, 'T5')).toEqual(before);
  await expect(tableNamed(page, 'T2')).toBeVisible();
  // T3 is joined to T2, so it has no place of its own on the plan.
  await expect(tableNamed(page, 'T3')).toBeHidden();

  await press(page, 'Acciones rápidas');
  await press(page, 'Llamadas pendientes · 1');
  await expect(page.getByText('Mesa T1').last()).toBeVisible();
  await page.keyboard.press('Escape');

  await page.getByRole('radio', { name: 'Zona Terraza' }).click();
  await expect(page.getByText('4 mesas · 1 con cuenta abierta')).toBeVisible();
  // Small letter and blanks on purpose: the search has to find T1 all the same. It works within
  // the chosen zone, so 4 tables become 1.
  await page.getByPlaceholder('Buscar mesa…').fill(' t1 ');
  await expect(page.getByText('1 mesas · 1 con cuenta abierta')).toBeVisible();
  await press(page, 'Borrar búsqueda');

  // Another device seats guests.
  await expect(tableNamed(page, 'T2')).toHaveAccessibleName(/disponible.*, 0 pedidos abiertos/);
  const water = { productId: productId('Agua mineral'), unitPrice: '1790.00', quantity: 2 };
  // Goes through the ordering flow of the demo, and the page has to show it without the clock
  // being moved.
  await placeOrder(demo, { diningMode: 'DINE_IN', tableId: tableId('T2'), items: [water] });
  await expect(tableNamed(page, 'T2')).toHaveAccessibleName(/ocupada.*, 1 pedido abierto/);

  // Somebody there keeps a table for guests who have called, and promises one to others.
  Object.assign(demo.state.tables.get(tableId('T4')) ?? {}, { status: 'RESERVED' });
  const family = found(demo.state.reservations.get(reservationId('Familia Quilodrán')), 'a party');
  // A copy under another id: the first party stays at table 6, and the copy without a table is the
  // one that the line above the plan counts.
  put(demo.state.reservations, { ...family, id: reservationId('Los Vidal'), tableId: null });
  // Both changes were written straight into the state, so the page finds them when it reads the
  // room again. Moving the clock by 31 seconds brings that about without waiting.
  await page.clock.runFor(31_000);
  await expect(tableNamed(page, 'T4')).toHaveAccessibleName(/reservada/);
  await expect(page.getByText('4 mesas · 2 con cuenta abierta · 1 reserva sin mesa')).toBeVisible();

  await page.getByRole('radio', { name: 'Todas las zonas' }).click();
  // From 20:00 this leads to shortly after 22:01, an hour and a half past the reservation for
  // 20:30, which the table then no longer announces.
  await page.clock.fastForward('02:01:00');
  await expect(reserved).not.toHaveAccessibleName(/Quilodrán/);
});

test('a room that nobody can read counts no tables and no reservations without one', async ({
  page,
  demo,
}) => {
  // Refuses often enough to outlast repeated readings, until the switches are cleared.
  demo.switches.add({ path: 'dining-tables', times: 99, answer: { status: 500 } });
  await openAs(page, demo, '/pos-tables');
  await expect(page.getByText('No se pudieron cargar las mesas.')).toBeVisible();
  // The pattern would match "0 mesas" too: a room that could not be read must not look like an
  // empty one.
  await expect(page.getByText(/^\d+ mesas/)).toHaveCount(0);
  // It is read again by itself.
  demo.switches.clear();
  await expect(page.getByText(/^14 mesas/)).toBeVisible();
});

test('guests who order by the code of a joined table hold all of it, whoever looks', async ({
  page,
  demo,
}) => {
  await openRoom(page, demo, 'garzon@boldo.test');
  const joined = tableNamed(page, 'T2');
  await expect(joined).toHaveAccessibleName(/disponible/);
  const items = [{ product: 'Agua mineral' }];
  // Ordered by the code of T3, but it is T2 that has to turn occupied, as T3 has no button. The
  // name still says 0 open orders, so the status cannot be told from that number.
  placeOnlineOrder(demo, { channel: 'QR', diningMode: 'DINE_IN', table: 'T3', items });
  await page.clock.runFor(31_000);
  await expect(joined).toHaveAccessibleName(/ocupada.*unida con T3, 0 pedidos abiertos/);

  // Nobody else's order goes there.
  await tableNamed(page, '2').click();
  await press(page, 'Más acciones de la orden');
  await press(page, 'Mover de mesa');
  const free = openSheet(page).getByRole('radio');
  await expect(free.filter({ hasText: 'Mesa T4' })).toBeVisible();
  // T4 has to be seen first. Otherwise the absence of T2 could be that of a list which has not
  // loaded yet.
  await expect(free.filter({ hasText: 'Mesa T2' })).toHaveCount(0);
});

test('tables stay where they were put, however people leave the plan', async ({ page, demo }) => {
  await openRoom(page, demo, 'duena@boldo.test');
  // Reads what the demo has stored, not what the screen shows, so a table moved on the plan but
  // not saved counts as unmoved. Joined into one text, two places can be compared with toBe.
  const placeOf = (code: string) => {
    const table = demo.state.tables.get(tableId(code));
    return `${table?.positionX} ${table?.positionY}`;
  };
  // Returns the stored place from before the drag, for the caller to compare. The mouse is held
  // for 400 milliseconds of the page's clock before it moves, so that the press counts as taking
  // hold of the table, and the way down is split into five moves.
  const drag = async (code: string) => {
    const before = placeOf(code);
    const [x, y] = await centerOf(tableNamed(page, code));
    await page.mouse.move(x, y);
    await page.mouse.down();
    await page.clock.runFor(400);
    await page.mouse.move(x, y + 40, { steps: 5 });
    await page.mouse.up();
    return before;
  };
  await chooseAction(page, 'Editar distribución del salón');

  const first = await drag('B1');
  // Leaves right after the drag: what was not saved by then must be saved on the way out.
  await goTo(page, 'Terminal');
  await expect.poll(() => placeOf('B1')).not.toBe(first);

  // The plan is still being edited on return, so B2 can be dragged without choosing the action
  // again.
  await goTo(page, 'Mesas y Salón');
  demo.switches.add({ method: 'PATCH', path: PATH, times: 2, answer: { status: 503 } });
  const second = await drag('B2');
  await expect(page.getByText('No se guardó la distribución')).toBeVisible();
  await goTo(page, 'Terminal');
  await press(page, 'Ir a mesas');
  // Leaving and coming back must not have stored the new place, and the notice must still offer to
  // try again. That attempt finds the refusals used up.
  expect(placeOf('B2')).toBe(second);
  await press(page, 'Reintentar guardado');
  await expect.poll(() => placeOf('B2')).not.toBe(second);
});
