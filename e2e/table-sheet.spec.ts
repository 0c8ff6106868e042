/*
 * Exercises the sheet that opens on a table of the room, with the page on one side and the demo's
 * state on the other. Short helpers find a table by its accessible name, search for buttons inside
 * the open sheet and count the requests that the demo received. The tests prepare the cart, the
 * state or the clock before they open the room, then mix taps with changes a colleague could have
 * made, lost answers and refusals. Their steps build on each other: a table joined, marked or
 * separated early on is what the later ones meet.
 */
import type { Page } from '@playwright/test';
import { productId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import type { Demo } from '#demo/startDemo';
import { cartButton, storeCart } from './cart';
import {
  button,
  expect,
  inDock,
  loseAnswer,
  openAs,
  openSheet,
  press,
  tapTwice,
  test,
} from './fixtures';
import { placeOrder } from './sell';

const openRoom = (page: Page, demo: Demo) => openAs(page, demo, '/pos-tables');

/**
 * The anchor and the comma pin down the whole code: the pattern for table 1 matches "Mesa 1, …"
 * but not "Mesa 12, …".
 */
const openTable = (page: Page, code: string) => button(page, new RegExp(`^Mesa ${code},`)).click();

/**
 * Exact, because a plain string matches any part of a name: "Cerrar" would also find "Cerrar
 * visita sin pendientes".
 */
const inSheet = (page: Page, name: string) =>
  openSheet(page).getByRole('button', { name, exact: true });

/**
 * Hands out the record that the demo's state holds, not a copy, so a test can write to it as well
 * as read it. An unknown code fails here by name instead of later as a missing property.
 */
const tableNamed = (demo: Demo, code: string) => {
  const table = demo.state.tables.get(tableId(code));
  if (!table) throw new Error(`There is no table ${code}.`);
  return table;
};

/**
 * Counts over all that was received so far, so a number read from it includes the calls of earlier
 * steps in the same test.
 */
const callsTo = (demo: Demo, method: string, path: RegExp) =>
  demo.switches.received.filter((call) => call.method === method && path.test(call.path)).length;

test('whoever picked the products first takes them to a table', async ({ page, demo }) => {
  const rice = {
    localId: 'rice',
    productId: 'rice',
    variantId: null,
    name: 'Arroz graneado',
    quantity: 2,
    unitPrice: '2500.00',
    options: [],
    notes: null,
    modifierFreeQuota: {},
  };
  // Stored before the room opens, and without a table: that is why table 3 gets the products
  // without a question.
  await storeCart(page, { items: [rice] });
  await openRoom(page, demo);
  await openTable(page, '3');
  await press(page, 'Tomar pedido');
  await expect(page.getByText('Mesa 3 · comer aquí')).toBeVisible();
  // The 2 is the quantity of the one line, not a number of lines.
  await expect(cartButton(page)).toHaveText(/2/);

  await press(page, 'Ir al salón');
  await openTable(page, '4');
  await press(page, 'Tomar pedido');
  // The products now belong to table 3, so table 4 has to ask first. Going back keeps them there
  // and shows the sheet of table 4 again, where the same button leads to the same question.
  await expect(page.getByRole('alertdialog')).toContainText('Son de la mesa 3.');
  await press(page, 'Volver');
  await expect(openSheet(page)).toHaveAccessibleName('Mesa 4');
  await press(page, 'Tomar pedido');
  await press(page, 'Pasar a la mesa 4');
  await expect(page.getByText('Mesa 4 · comer aquí')).toBeVisible();

  // Whoever arranges the room meets guests who have ordered.
  demo.settings.joinsOpenOrders = false;
  const stew = { productId: productId('Cazuela de vacuno'), unitPrice: '8900.00', quantity: 1 };
  // Called twice. Since open orders are not joined under this setting, the second call leaves a
  // second one on table 5 although it asks for joinExisting.
  const order = () =>
    placeOrder(demo, {
      diningMode: 'DINE_IN',
      tableId: tableId('5'),
      joinExisting: true,
      orderName: 'Hab. 12',
      items: [stew],
    });
  await order();
  await press(page, 'Ir al salón');
  await press(page, 'Editar mesas y salón');
  await openTable(page, '5');
  await press(page, 'Agregar productos');
  await press(page, 'Pasar a la mesa 5');
  // With one open order on the table, the products become a further round on its account, not a
  // new order as at tables 3 and 4.
  await expect(page.getByText('Agregando ronda a la cuenta de la mesa 5')).toBeVisible();
  await expect(page.getByText(/^Es de Hab\. 12\./)).toBeVisible();
  await order();
  await inDock(page, 'Mesas y Salón').click();
  // Asking for the 2 in the name delays the tap until the page knows of both orders. With just
  // one, the products would again go straight to its account.
  await button(page, /^Mesa 5,.* 2 pedidos abiertos/).click();
  await press(page, 'Agregar productos');
  // Only there can people choose between the two.
  await expect(openSheet(page)).toContainText('Cobrar todo');
});

test('a cart goes to the table to which its own was joined', async ({ page, demo }) => {
  demo.reset('friday-evening');
  demo.state.serviceCalls.clear();
  // The cart names T3 by id and by label, but the terminal has to show T2, to which T3 is joined.
  // A label taken over from the cart as it stands would fail here.
  await storeCart(page, { tableId: tableId('T3'), tableLabel: 'T3' });
  await openRoom(page, demo);
  await page
    .getByLabel('Dock')
    .getByRole('button', { name: /^Terminal/ })
    .click();
  await expect(page.getByText('Mesa T2 · comer aquí')).toBeVisible();
});

test('a table is marked, separated and settled, whatever gets lost on the way', async ({
  page,
  demo,
}) => {
  demo.reset('busy-lunch');
  demo.state.serviceCalls.clear();
  // A joined table points to its main one, and table 5 itself points nowhere. Written before the
  // page opens, so the first reading already shows one group.
  for (const code of ['B1', 'B2', 'B3']) {
    tableNamed(demo, code).mergedIntoTableId = tableId('5');
  }
  // Somebody has kept it for guests who called, before it was joined.
  tableNamed(demo, 'B1').status = 'RESERVED';
  await openRoom(page, demo);
  await openTable(page, '5');
  const sheet = openSheet(page);
  await expect(sheet).toContainText('Capacidad: 10 personas · Salón');

  await press(page, 'Cambiar estado de la mesa');
  await loseAnswer(page, '**/status');
  const cleaning = inSheet(page, 'Marcar la mesa como Limpieza');
  // Two quick taps meet a lost answer here: neither may lead to a second change or to an alert.
  await tapTwice(page, cleaning);
  await expect(cleaning).toHaveCount(0);
  await expect(inSheet(page, 'Cambiar estado de la mesa')).toContainText('Limpieza');
  // Separated now, each of them would still be dirty.
  expect(['5', 'B1', 'B2'].map((code) => tableNamed(demo, code).status)).toEqual([
    'CLEANING',
    'CLEANING',
    'CLEANING',
  ]);
  // Counted after both taps and the lost answer, so a tap that got through twice would raise the
  // number.
  expect(callsTo(demo, 'PATCH', /status$/)).toBe(4);
  await expect(page.getByRole('alert')).toHaveCount(0);

  await press(page, 'Cambiar estado de la mesa');
  demo.switches.add({ path: 'dining-tables/*/status', answer: { status: 503 } });
  await press(page, 'Marcar la mesa como Disponible');
  await expect(page.getByRole('alert')).toHaveText(
    /No se pudo cambiar el estado de la mesaError en el servidor/,
  );
  // The choice stays open after a refusal, so the same button can be tapped again without opening
  // it first.
  const setFree = inSheet(page, 'Marcar la mesa como Disponible');
  await setFree.click();
  // The guests who ordered by its code are still there.
  await expect(inSheet(page, 'Cambiar estado de la mesa')).toContainText('Ocupada');
  // What lies below moves up when the choice closes.
  await expect(setFree).toHaveCount(0);

  await loseAnswer(page, '**/account/close');
  // The second of two quick taps must not reopen it.
  await tapTwice(page, inSheet(page, 'Cerrar visita sin pendientes'));
  await expect(sheet).toContainText('Cuenta en proceso de cobro');
  await expect(inSheet(page, 'Reabrir para otra ronda')).toBeEnabled();
  // A lost answer is not a refusal. The visit was closed, and the sheet has to show that instead
  // of reporting a failure.
  await expect(sheet).not.toContainText('La operación no se completó');
  // A colleague was faster.
  const visit = tableNamed(demo, '5').managedVisit;
  // Raising the counter stands for a change from another device. The page still goes by the old
  // count, so its first attempt to reopen is refused; the second one succeeds. Without a visit
  // nothing would be raised, and the refusal expected next would not come.
  if (visit) visit.transitions += 1;
  await press(page, 'Reabrir para otra ronda');
  await expect(sheet).toContainText('La operación no se completó');
  await press(page, 'Reabrir para otra ronda');
  await expect(inSheet(page, 'Cerrar visita sin pendientes')).toBeVisible();
  await inSheet(page, 'Cerrar').click();

  await press(page, 'Editar mesas y salón');
  await openTable(page, '5');
  // Two of the three go wrong in different ways: B2 is refused and stays joined, while B3 is
  // separated and just its answer is lost. So the button counts down from 3 to 1, and B2 alone is
  // reported.
  demo.switches.add({ path: `dining-tables/${tableId('B2')}/unmerge`, answer: { status: 503 } });
  await loseAnswer(page, `**/${tableId('B3')}/unmerge`);
  await press(page, 'Separar mesas (3)');
  await expect(page.getByText('La mesa B2 sigue unida')).toBeVisible();
  await press(page, 'Separar mesas (1)');
  await expect(page.getByText('Mesas separadas')).toBeVisible();
  await expect(openSheet(page)).toHaveCount(0);
  expect(['B1', 'B2', 'B3'].map((code) => tableNamed(demo, code).mergedIntoTableId)).toEqual([
    null,
    null,
    null,
  ]);
});

test('what opens above a table leaves nothing open behind it', async ({ page, demo }) => {
  // In the evening, no table could be reserved for the same day.
  const noon = new Date('2026-05-08T12:00:00-04:00');
  // The demo and the browser keep separate clocks. Both are set to the same noon before the room
  // loads, or the two would disagree about what is still to come today.
  demo.clock.set(noon);
  await page.clock.install({ time: noon });
  await openRoom(page, demo);
  await press(page, 'Editar mesas y salón');
  await openTable(page, '3');
  await press(page, 'Unir a otra mesa');
  // Meanwhile a colleague joins another one to it.
  tableNamed(demo, '4').mergedIntoTableId = tableId('3');
  // The list was drawn before the colleague's change and still offers table 5. Table 3 has a table
  // of its own now, so it cannot be joined to another one, and the outdated choices have to go.
  await press(page, 'Unir con la mesa 5');
  await expect(page.getByText('Ya tiene mesas unidas')).toBeVisible();
  await expect(inSheet(page, 'Unir con la mesa 4')).toHaveCount(0);
  await inSheet(page, 'Cerrar').click();
  // The 1 is table 4. Once it is separated, the join that was refused before goes through.
  await press(page, 'Separar mesas (1)');
  await expect(openSheet(page)).toHaveCount(0);
  await openTable(page, '3');
  await press(page, 'Unir a otra mesa');
  await press(page, 'Unir con la mesa 5');
  // Exact, because the refusal above, "Ya tiene mesas unidas", contains the same words, and a
  // plain string ignores case.
  await expect(page.getByText('Mesas unidas', { exact: true })).toBeVisible();
  await expect(openSheet(page)).toHaveCount(0);

  // The page of all codes sends people here, and nobody thinks of editing the room for it.
  await press(page, 'Listo');
  await openTable(page, 'T5');
  await press(page, 'QR de mesa');
  await press(page, 'Generar QR');
  await press(page, 'Compartir o imprimir cartel');
  await expect(openSheet(page)).toHaveAccessibleName('Cartel para imprimir');
  // Closing the poster uncovers what it was opened from, and the next button is pressed there.
  await inSheet(page, 'Cerrar').click();
  await press(page, 'Administrar todos los puntos QR');
  await expect(page).toHaveURL(/pos-qr-points$/);
  await expect(openSheet(page)).toHaveCount(0);
  // The room has to come back without a sheet, which would lie over table 5.
  await page.goBack();

  await openTable(page, '5');
  await press(page, 'Reservar esta mesa');
  await page.getByLabel('Cliente').fill('Ana Soto');
  await press(page, 'Crear reserva');
  await expect(openSheet(page)).toHaveCount(0);
  await openTable(page, '5');
  // The reservation just made is reached through the table's own sheet. Following it changes the
  // page, and the sheet may not stay open above the new one.
  await openSheet(page)
    .getByRole('button', { name: /^Ver reserva de Ana Soto/ })
    .click();
  await expect(page).toHaveURL(/reservations\/.+/);
  await expect(openSheet(page)).toHaveCount(0);
});
