/*
 * Follows the money of deliveries from the customer's door to the till, through the couriers'
 * screen, the till's own screen and the orders. The tests mostly set up orders and deliveries by
 * calls to the demo server, then settle accounts in the page and compare both the sums shown and
 * the cash movements in the demo's state. Settling enters the courier's pay for the trips as cash
 * going out, so a lost answer, a double tap or a till that closes meanwhile must not enter it
 * twice or in silence. The sums follow from portions at $7.900 and the fee of each trip.
 */
import type { Page } from '@playwright/test';
import { placeOnlineOrder } from '#demo/flows/guests';
import { BRANCHES } from '#demo/seed/businesses';
import { courierId } from '#demo/seed/couriers';
import { SAMPLE_TILL } from '#demo/seed/tills';
import type { Demo } from '#demo/startDemo';
import { stumbleAfter } from '#tests/stumbleAfter';
import { openDetails, pickDish } from './cart';
import { startDeliveries } from './deliveries';
import { button, expect, loseAnswer, openAs, openSheet, press, tapTwice, test } from './fixtures';
import { scan } from './scanner';
import { callsOf, pay } from './sell';

const PEDRO = courierId('Pedro Catalán');
const JAVIERA = courierId('Javiera Muñoz');

async function openCouriers(page: Page, demo: Demo) {
  await openAs(page, demo, '/online/couriers');
  await expect(page.getByText('Tus repartidores')).toBeVisible();
}

/** Portions of charquicán for $7.900, with $2.490 for the trip. */
const EIGHT_MORE = [
  [1, 'Efectivo'],
  [2, 'Efectivo'],
  [1, 'Efectivo'],
  [2, 'Efectivo'],
  [1, 'Efectivo'],
  [2, 'Efectivo'],
  [3, 'Débito'],
  [1, 'Débito'],
] as const;

const openAccount = (page: Page, name: string) =>
  page.getByRole('button', { name: `Cuenta de ${name}` }).click();

// Javiera's seven cash deliveries hold ten portions: 79.000 plus 7 × 2.490 makes $96.430. All nine
// trips are paid, the two by card as well: 9 × 2.490 is $22.410. She hands over the rest, $74.020.
test("a courier's evening: nine deliveries, settled to the peso", async ({ page, demo }) => {
  const evening = await startDeliveries(demo);
  const first = await evening.assign(
    await evening.order({ address: 'Merced 480', fee: 2490 }),
    PEDRO,
  );
  await evening.publish(await evening.order({ address: 'Lastarria 90', fee: 2000 }));
  // Set back in the state before the screen opens, so that the delivery counts as waiting too long
  // from the start. If the delivery were missing, the empty object would take the value and the
  // texts below would fail.
  Object.assign(demo.state.deliveries.get(first) ?? {}, {
    assignedAt: new Date(Date.now() - 25 * 60_000).toISOString(),
  });
  await openCouriers(page, demo);

  // Pedro's motorcycle doesn't start, and a customer calls the order off.
  await expect(page.getByText('1 sin retirar hace rato')).toBeVisible();
  await expect(page.getByText(/^Sin retirar hace 2[45] min/)).toBeVisible();
  await press(page, 'Reasignar');
  await openSheet(page).getByRole('radio', { name: 'Javiera Muñoz, Disponible' }).click();
  // The reassignment loses its answer and the button is tapped twice, yet the page has to end up
  // saying that it was done.
  demo.switches.add({ method: 'PATCH', path: '**/reassign', lose: 'answer' });
  await tapTwice(page, openSheet(page).getByRole('button', { name: 'Reasignar' }));
  await expect(page.getByText('Entrega reasignada')).toBeVisible();
  await expect(page.getByText('Pedido #1 · Javiera Muñoz')).toBeVisible();
  await page.getByRole('group', { name: 'Pedido #2' }).getByRole('button').click();
  await expect(page.getByText('¿Cancelar la entrega del pedido #2?')).toBeVisible();
  await press(page, 'Cancelar entrega');
  await expect(page.getByText('Asignación cancelada')).toBeVisible();
  await expect(page.getByText('1 entrega en curso')).toBeVisible();

  // By now this delivery is Javiera's, so it counts as the first of her nine. The cancelled order
  // #2 adds nothing to her account.
  await evening.deliver(first);
  for (const [portions, paidWith] of EIGHT_MORE) {
    const order = await evening.order({ address: 'Huérfanos 1147', fee: 2490, portions });
    await evening.deliver(await evening.assign(order, JAVIERA), paidWith);
  }
  await openAccount(page, 'Javiera Muñoz');
  for (const figure of ['Cobró en 9 entregas$96.430', '− $22.410', 'Te entrega$74.020']) {
    await expect(openSheet(page)).toContainText(figure);
  }
  // The spaces at both ends are there to be trimmed: the body below holds the note without them.
  await openSheet(page).getByLabel('Nota').fill(' Sin monedas de $10 ');
  await tapTwice(page, openSheet(page).getByRole('button', { name: 'Recibir $74.020' }));
  await expect(page.getByText('Cuenta cerrada')).toBeVisible();
  const settled = demo.switches.received.filter(({ path }) => path.endsWith('/settle'));
  // The list must match in full, so two taps may send one request. Its body names the till and the
  // note but no sum.
  expect(settled.map(({ body }) => body)).toEqual([
    { sessionId: SAMPLE_TILL, notes: 'Sin monedas de $10' },
  ]);
  // One movement in all: the pay for the trips goes out. What she collected is not entered as a
  // movement of its own.
  expect([...demo.state.cashMovements.values()]).toMatchObject([
    { type: 'CASH_OUT', amount: '22410.00', sessionId: SAMPLE_TILL },
  ]);
  await openAccount(page, 'Javiera Muñoz');
  await expect(page.getByText('No hay entregas sin liquidar.')).toBeVisible();

  // With the $50.000 of the morning.
  await openAs(page, demo, '/pos-session');
  // 50.000 plus the 74.020 that she handed over.
  await expect(page.getByText('$124.020', { exact: true })).toBeVisible();
});

test('an account is never closed without knowing of the till, nor twice', async ({
  page,
  demo,
}) => {
  const evening = await startDeliveries(demo);
  await evening.deliver(
    await evening.assign(await evening.order({ address: 'Merced 480', fee: 2490 }), JAVIERA),
    'Débito',
  );
  await openCouriers(page, demo);
  // While the page can't learn which till is open, it may show the account but not take the money.
  // The high count lets the page's own retries fail too.
  demo.switches.add({ path: 'pos-sessions/active', times: 99, answer: { status: 403 } });
  await openAccount(page, 'Pedro Catalán');
  await expect(page.getByText('No se pudo consultar la caja')).toBeVisible();
  // A locator is looked up anew at each use, so this one still serves after the app has been
  // opened again.
  const receive = openSheet(page).getByRole('button', { name: 'Recibir $13.500' });
  await expect(receive).toBeDisabled();
  demo.switches.clear();
  await press(page, 'Reintentar');
  // The settlement does reach the books, but the page can't tell, so it asks to wait with the
  // money.
  stumbleAfter(demo.switches, { path: '**/settle' });
  await receive.click();
  await expect(page.getByText(/Esperá con la plata/)).toBeVisible();
  // Somebody starts the app anew, and Pedro still has the money.
  demo.switches.clear();
  await openCouriers(page, demo);
  await openAccount(page, 'Pedro Catalán');
  await expect(page.getByText('La cuenta ya quedó cerrada')).toBeVisible();
  await expect(page.getByText(/Tenía que entregar \$13\.500/)).toBeVisible();
  await expect(page.getByText(/El pago de \$5\.000 ya figura como salida/)).toBeVisible();
  await expect(receive).toBeHidden();
  // The single movement is Pedro's pay of $5.000. A second settlement would have added another.
  expect(demo.state.cashMovements.size).toBe(1);
  await openSheet(page).getByRole('button', { name: 'Cerrar' }).click();

  // The till closes while the account is on the screen.
  await openAccount(page, 'Javiera Muñoz');
  // Her one delivery was paid by card, so she holds no cash and the till owes her the trip: the
  // button pays instead of receiving. Within this test the name hides the imported pay.
  const pay = openSheet(page).getByRole('button', { name: 'Pagar $2.490' });
  await expect(pay).toBeEnabled();
  // Closed behind the page's back: the button stays enabled, and the refusal comes with the tap.
  Object.assign(demo.state.tills.get(SAMPLE_TILL) ?? {}, { status: 'CLOSED' });
  await pay.click();
  const alert = page.getByRole('alertdialog');
  await expect(alert).toContainText('el retiro NO se registró');
  await expect(alert).toContainText('Motivo: No hay una caja abierta.');
  await press(page, 'Entendido');
  await expect(openSheet(page)).toBeHidden();
});

test('what a courier brings after the till has closed makes neither that one nor the next wrong', async ({
  page,
  demo,
}) => {
  const evening = await startDeliveries(demo);
  // Three portions and the trip: 23.700 + 2.490 = $26.190 in cash.
  const order = await evening.order({ address: 'Merced 480', fee: 2490, portions: 3 });
  await evening.deliver(await evening.assign(order, JAVIERA));
  await openAs(page, demo, '/pos-session');
  await expect(page.getByText('Incluye $26.190 que tienen los repartidores')).toBeVisible();
  await press(page, 'Cerrar caja');
  // Another courier's account has been open since before this till.
  await expect(openSheet(page).getByLabel(/^Todavía tiene/)).toHaveCount(1);
  await expect(openSheet(page).getByLabel('Todavía tiene Javiera Muñoz')).toHaveValue('26.190');
  await expect(openSheet(page).getByLabel('Efectivo contado')).toHaveValue('50.000');
  // The till expects 76.190 in all. If she still has 20.000 of it, the other 56.190 must be in the
  // drawer, so the count that is filled in moves along with this field.
  await openSheet(page).getByLabel('Todavía tiene Javiera Muñoz').fill('20000');
  await expect(openSheet(page).getByLabel('Efectivo contado')).toHaveValue('56.190');
  await openSheet(page).getByRole('button', { name: 'Cerrar caja' }).click();
  await expect(page.getByText('Caja cerrada')).toBeVisible();
  // The money still on the road counts as cash of this till: 56.190 + 20.000 leaves no difference,
  // and the note says who has it.
  expect(demo.state.tills.get(SAMPLE_TILL)).toMatchObject({
    countedCash: '76190.00',
    difference: '0.00',
    closingNotes: expect.stringContaining('Javiera Muñoz $20.000'),
  });

  const next = await (await callsOf(demo, 'caja@boldo.test'))('pos-sessions', {
    openingFloat: 50_000,
  });
  // The customer has paid at the counter: that is in the till, and nothing of what she brings.
  const paid = await evening.order({ address: 'Lastarria 90', fee: 0, tillId: next.id });
  await pay(await callsOf(demo, 'caja@boldo.test'), paid, 7900, 'Efectivo');
  await evening.deliver(await evening.assign(paid, JAVIERA));
  // The sum to receive is 26.190 less 2.490 for the first trip, which is $23.700. The 7.900 paid
  // at the counter is not part of it, and the second trip has no fee.
  await openCouriers(page, demo);
  await openAccount(page, 'Javiera Muñoz');
  await expect(openSheet(page)).toContainText('$20.000 son de una caja que ya cerró');
  await expect(openSheet(page)).toContainText('$6.190 ya los entregó');
  // The settlement is made but its answer is lost, so the page finds the account closed and leaves
  // the 20.000 of the old till to be entered by hand.
  await loseAnswer(page, '**/settle');
  await openSheet(page).getByRole('button', { name: 'Recibir $23.700' }).click();
  await expect(page.getByText('La cuenta ya quedó cerrada')).toBeVisible();
  // Whoever says no has entered nothing.
  await press(page, 'Registrar ingreso');
  await press(page, 'No entran');
  await press(page, 'Registrar ingreso');
  // The button behind the question has the same name, so the search stays within the dialog.
  const question = page.getByRole('alertdialog');
  await tapTwice(page, question.getByRole('button', { name: 'Registrar ingreso' }));
  await expect(page.getByText('Ingreso de $20.000 registrado')).toBeVisible();
  // Two taps, one entry. Both movements belong to the new till: the trip's pay going out and the
  // old till's 20.000 coming in.
  expect([...demo.state.cashMovements.values()]).toMatchObject([
    { type: 'CASH_OUT', amount: '2490.00', sessionId: next.id },
    { type: 'CASH_IN', amount: '20000.00', sessionId: next.id },
  ]);
});

test('of two tills at work, the one whose cash a courier still has says so, and no other', async ({
  page,
  demo,
}) => {
  // The sample till is open already, so the branch has to allow several before the next call opens
  // another.
  Object.assign(demo.state.branches.get(BRANCHES.center)?.settings ?? {}, {
    allowMultipleOpenSessions: true,
  });
  const office = await callsOf(demo, 'duena@boldo.test');
  const own = await office('pos-sessions', { openingFloat: 30_000 });
  const evening = await startDeliveries(demo);
  const deliver = async (sessionId: string) => {
    const id = await evening.order({ address: 'Merced 480', fee: 2490 });
    // Moves the order to the wanted till before it is delivered, so that its cash counts there.
    Object.assign(demo.state.orders.get(id) ?? {}, { sessionId });
    await evening.deliver(await evening.assign(id, JAVIERA));
  };
  await deliver(own.id);
  // Settled before the second delivery is made, so that what she still has belongs to the sample
  // till alone.
  await office(`delivery-assignments/couriers/${JAVIERA}/settle`, { sessionId: own.id });
  await deliver(SAMPLE_TILL);

  await openAs(page, demo, '/pos-session');
  await press(page, 'Cerrar caja');
  // 30.000 plus 7.900: the 10.390 she collected less 2.490 for the trip. Nothing of this till is
  // on the road any more, hence no field for her below.
  await expect(openSheet(page).getByLabel('Efectivo contado')).toHaveValue('37.900');
  await expect(openSheet(page).getByLabel(/^Todavía tiene/)).toHaveCount(0);
  await openCouriers(page, demo);
  await openAccount(page, 'Javiera Muñoz');
  await expect(openSheet(page)).toContainText('$10.390 son de otra caja abierta');
});

test('a meal for delivery gets its address before it is charged', async ({ page, demo }) => {
  await openAs(page, demo, '/pos');
  await pickDish(page);
  await openDetails(page);
  await openSheet(page).getByRole('radio', { name: 'Delivery' }).click();
  await press(page, 'Guardar como delivery');
  await openSheet(page).getByLabel('Dirección de entrega').fill('Merced 480');
  await press(page, 'Crear delivery');
  // Waits until the order has been created. The state below is read once, without retries.
  await expect(openSheet(page)).toHaveCount(0);
  expect([...demo.state.orders.values()]).toMatchObject([
    { status: 'AWAITING_DELIVERY', deliveryAddress: 'Merced 480' },
  ]);
});

test('a delivery that is paid ahead goes with a courier, who is paid for the trip', async ({
  page,
  demo,
}) => {
  // Set before the order is paid, since this test needs a paid delivery to stay open until a
  // courier has brought it.
  Object.assign(demo.settings, { closesPaidDeliveries: false, ordersFollowCouriers: true });
  const evening = await startDeliveries(demo);
  const id = await evening.order({ address: 'Merced 480', fee: 2490 });
  await pay(await callsOf(demo, 'caja@boldo.test'), id, 10_390, 'Débito');
  await openAs(page, demo, '/pos');
  // The dishes must be on the screen before the code is scanned.
  await expect(page.getByRole('button', { name: /^Cazuela de vacuno/ })).toBeVisible();
  await scan(page, `KOVA:ORDER:${id}`);
  await press(page, 'Todavía no');
  await openAs(page, demo, `/orders/${id}`);
  await expect(page.getByText('Espera envío')).toBeVisible();
  await expect(page.getByText('Merced 480')).toBeVisible();
  await press(page, 'Más acciones de la orden');
  await press(page, 'Asignar directo');
  await openSheet(page).getByRole('radio', { name: 'Javiera Muñoz, Disponible' }).click();
  await press(page, 'Asignar');
  await expect(page.getByText('Reparto: Repartidor asignado')).toBeVisible();

  // The page made this assignment, so its id has to be found in the state by the order.
  const delivery = [...demo.state.deliveries.values()].find(({ posOrderId }) => posOrderId === id);
  await evening.deliver(delivery?.id ?? '');
  // The pattern asks for exactly one payment: delivering names cash as the method, but must not
  // add a second one to an order paid ahead.
  expect(demo.state.orders.get(id)).toMatchObject({ status: 'COMPLETED', payments: [{}] });
  await openCouriers(page, demo);
  await openAccount(page, 'Javiera Muñoz');
  // The customer paid by card beforehand, so she collected nothing and is still owed her trip.
  await expect(openSheet(page)).toContainText('Cobró en 1 entrega$0');
  await expect(openSheet(page).getByRole('button', { name: 'Pagar $2.490' })).toBeEnabled();
});

test('a web delivery goes with a courier, and whoever sent it hears that nobody opened the door', async ({
  page,
  demo,
}) => {
  const office = await callsOf(demo, 'duena@boldo.test');
  const online = placeOnlineOrder(demo, {
    items: [{ product: 'Barros Luco' }],
    diningMode: 'DELIVERY',
    paymentStatus: 'PAID',
  });
  const { id } = await office(`online-orders/${online.id}/convert`, {});
  await office(`pos-orders/${id}/ready`, {});
  await openAs(page, demo, `/pos-online-orders/${online.id}`);
  await expect(page.getByText(/Irarrázaval 2401/)).toBeVisible();
  // Two taps must lead to the question and not through it, or the order would leave without a
  // courier.
  await tapTwice(page, button(page, 'Entregar'));
  await expect(page.getByText('¿Seguir sin repartidor?')).toBeVisible();
  await press(page, 'Volver');
  await press(page, 'Asignar repartidor');
  await openSheet(page).getByRole('radio', { name: 'Javiera Muñoz, Disponible' }).click();
  await press(page, 'Asignar');
  await expect(page.getByText('Javiera Muñoz · Por retirar')).toBeVisible();
  // Assigning a courier does not hand the order over: it stays ready until she picks it up.
  expect(demo.state.orders.get(id)?.status).toBe('READY');

  const delivery = [...demo.state.deliveries.values()].find(({ posOrderId }) => posOrderId === id);
  // The courier reports the failure by a call, outside the page. The screens of the office and the
  // till then have to show it.
  await (await startDeliveries(demo)).step(delivery?.id ?? '', 'FAILED');
  await openAs(page, demo, '/online/couriers');
  const failed = page.getByRole('group', { name: 'Pedido #1' });
  await expect(failed).toContainText('Falló');
  await expect(
    failed.getByRole('button', { name: `Llamar a ${online.customerPhone}` }),
  ).toBeVisible();
  await press(page, 'Ver pedidos');
  await expect(
    page.getByRole('button', { name: /^#1 .*No se pudo entregar: llamá al cliente/ }),
  ).toBeVisible();
  // The customer may as well call the till.
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await expect(page.getByText('#1 · No se pudo entregar: llamá al cliente')).toBeVisible();
});
