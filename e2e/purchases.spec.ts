/*
 * Follows goods from the supplier to the shelf: orders are written, approved, sent, received and
 * cancelled in the browser, while the tests play the supplier, the colleagues and the failing
 * service through the demo. The first test is one long chain in which each flour figure rests on
 * the one before, so a changed quantity shifts the later ones. Lost answers and double taps are
 * put on steps that write, to show that nothing is booked twice. Changes made straight in the
 * state stage what happens behind an open page.
 */
import type { Page } from '@playwright/test';
import { receive, supplierConfirms } from '#demo/flows/purchaseBook';
import { itemId } from '#demo/seed/inventory';
import { memberId } from '#demo/seed/people';
import type { Demo } from '#demo/startDemo';
import { stumbleAfter } from '#tests/stumbleAfter';
import {
  expect,
  fillIn,
  loseAnswer,
  openAs,
  openSheet,
  press,
  switchAwayAndBack,
  tapTwice,
  test,
} from './fixtures';
import { sell } from './sell';

/**
 * Gives the stock as decimal text, such as '92.5', so the comparisons are exact and no rounding
 * can hide a gram.
 */
const flourOf = ({ state }: Demo) => state.inventoryItems.get(itemId('Harina'))?.quantityOnHand;

/**
 * Needs the list of purchase orders to be open. It returns only once the sheet is gone, so that
 * the caller can start the next order or look at the list straight away.
 */
async function orderFlour(page: Page, supplier: string, kilos: string) {
  await press(page, 'Nueva orden de compra');
  const sheet = openSheet(page);
  await sheet.getByRole('button', { name: /^Proveedor\*/ }).click();
  await press(page, supplier);
  await sheet.getByRole('button', { name: /^Agregar ítem/ }).click();
  await press(page, 'Harina');
  await sheet.getByLabel('Cantidad (kg)').fill(kilos);
  await sheet.getByLabel('Costo unitario').fill('949,5');
  // A tap beside the sheet.
  await page.keyboard.press('Escape');
  // Escape must not throw away what was typed: the page asks first, and this answer goes back to
  // the filled form.
  await press(page, 'Seguir editando');
  await tapTwice(page, sheet.getByRole('button', { name: 'Crear orden' }));
  await expect(sheet).toHaveCount(0);
}

test('flour from two suppliers, who bring less and in parts, is baked, sold and counted to the gram', async ({
  page,
  context,
  demo,
}) => {
  // The chat opens in a window of its own.
  await context.route('https://wa.me/**', (route) => route.fulfill({ body: 'chat' }));
  await openAs(page, demo, '/inventory/suppliers');
  await press(page, 'Nuevo proveedor');
  await openSheet(page).getByLabel('Nombre*').fill('Molino San Cristóbal');
  await openSheet(page).getByLabel('Email').fill('molino');
  await press(page, 'Crear proveedor');
  await expect(openSheet(page).getByRole('alert')).toHaveText('Email inválido');
  await openSheet(page).getByLabel('Email').fill('');
  await loseAnswer(page, '**/api/suppliers');
  await tapTwice(page, page.getByRole('button', { name: 'Crear proveedor' }));
  // One supplier must come out of a lost answer and two taps. The emptied email is accepted, and
  // the entry then says that there is no contact.
  await expect(
    page.getByRole('button', { name: 'Molino San Cristóbal, Sin contacto' }),
  ).toHaveCount(1);
  await press(page, 'Carnes del Maule, Rosa Bustamante');
  await press(page, 'Editar proveedor');
  await openSheet(page).getByLabel('Contacto').fill('');
  await press(page, 'Guardar cambios');
  await expect(openSheet(page)).toHaveCount(0);
  // The list behind it is drawn again once somebody sees it.
  await expect(page.getByText('Rosa Bustamante')).toHaveCount(0);
  // With the contact name removed, the list falls back to the email address.
  await page.goBack();
  await expect(
    page.getByRole('button', { name: 'Carnes del Maule, rosa@carnesdelmaule.test' }),
  ).toBeVisible();

  await openAs(page, demo, '/inventory/purchase-orders');
  // This becomes OC-0003, found further down by its total: 10,25 × 949,5 = 9.732,375, shown as
  // $9.732. The next one is OC-0004: 25,5 × 949,5 = 24.212,25, shown as $24.212.
  await orderFlour(page, 'Molino San Cristóbal', '10,25');
  await loseAnswer(page, '**/api/purchase-orders');
  await orderFlour(page, 'Distribuidora Los Andes', '25,5');
  await expect(page.getByText('4 órdenes')).toBeVisible();

  await press(page, 'Orden OC-0004, Aprobada, $24.212');
  // The wait starts before the tap, because a window that opened earlier than the listener would
  // be missed.
  const chatOpens = context.waitForEvent('page');
  await tapTwice(page, page.getByRole('button', { name: 'Enviar al proveedor' }));
  const chat = await chatOpens;
  // A window that closes while it loads can stop the one that opened it.
  await chat.waitForLoadState();
  const message = new URL(chat.url()).searchParams.get('text');
  await chat.close();
  // A Map keeps the order of insertion, so the last entry is the order created last, OC-0004.
  const { publicToken } = [...demo.state.purchaseOrders.values()].at(-1) ?? {};
  expect(message).toMatch(
    new RegExp(`^Hola Distribuidora Los Andes, .* OC-0004: https://.*/oc/${publicToken}$`),
  );
  await expect(page.getByRole('button', { name: 'Reenviar al proveedor' })).toBeVisible();
  // The supplier promises 20 of the 25,5 kg ordered. The delivery form then proposes 20, and the
  // other 5,5 kg stay pending to the end.
  supplierConfirms(demo, { poNumber: 'OC-0004', quantities: { Harina: '20' } });
  await expect(page.getByText('El proveedor confirmó la orden OC-0004')).toHaveCount(1);
  await expect(page.getByText('Harina: 20 de 25,5 kg')).toBeVisible();

  // Two deliveries. The answer to the first is lost.
  const received = openSheet(page).getByLabel('Recibir ahora: Harina');
  const register = page.getByRole('button', { name: 'Registrar recepción' });
  await press(page, 'Recibir mercadería');
  await expect(received).toHaveValue('20');
  // Just above the 25,5 kg ordered, so the form has to refuse it and the stock stays as it was.
  await received.fill('25,6');
  await register.click();
  await expect(openSheet(page).getByRole('alert')).toHaveText(
    'No puedes recibir más de lo pendiente en "Harina"',
  );
  await received.fill('12,5');
  await loseAnswer(page, '**/receive');
  await tapTwice(page, register);
  await expect(page.getByText('12,5/25,5 kg')).toBeVisible();
  // 80 + 12,5, booked once although the button was tapped twice and the answer was lost.
  expect(flourOf(demo)).toBe('92.5');
  await press(page, 'Recibir mercadería');
  // What is left of the confirmed amount: 20 − 12,5.
  await expect(received).toHaveValue('7,5');
  // The service stumbles after its work, and nobody can look until it is back.
  const path = 'purchase-orders/*/receive';
  const recover = stumbleAfter(demo.switches, { path, rest: 'purchase-orders/**' });
  await register.click();
  await expect(openSheet(page).getByText(/^Puede que ya esté hecho/)).toBeVisible();
  // The service has to be back before the page is left and returned to, since the return is what
  // makes the page look again.
  recover();
  await switchAwayAndBack(page);
  await expect(openSheet(page).getByText(/Recibido 20 · Pendiente 5,5/)).toBeVisible();
  // The 7,5 kg were booked before the service stumbled. Pressing again must only finish the sheet:
  // the stock ends at 92,5 + 7,5 = 100, where a second booking would give 107.5.
  await register.click();
  await expect(openSheet(page)).toHaveCount(0);
  await expect(page.getByText('20/25,5 kg')).toBeVisible();
  await expect(page.getByText('Recepción parcial').last()).toBeVisible();
  expect(flourOf(demo)).toBe('100');

  await page.goBack();
  await press(page, 'Orden OC-0003, Aprobada, $9.732');
  await press(page, 'Recibir mercadería');
  await received.fill('10,25');
  await register.click();
  await expect(page.getByText('Recibida').last()).toBeVisible();
  await expect(page.getByRole('button', { name: /mercadería|Anular/ })).toHaveCount(0);
  // 100 + 10,25: this order arrives whole, so neither receiving nor cancelling is offered any
  // more.
  expect(flourOf(demo)).toBe('110.25');

  await openAs(page, demo, '/inventory/production');
  await page.getByRole('button', { name: /^Torta tres leches, / }).click();
  await press(page, 'Ejecutar producción');
  await expect(page.getByText('-0,4', { exact: true })).toBeVisible();
  // Baking took 0,4 kg from 110,25.
  expect(flourOf(demo)).toBe('109.85');

  const charge = await sell(demo, 3, { product: 'Empanada de pino', price: 3200 });
  // The stock is read after the charge has finished. The sale takes 0,36 kg: 109,85 − 0,36 =
  // 109,49.
  await charge();
  expect(flourOf(demo)).toBe('109.49');

  await openAs(page, demo, '/inventory/stock');
  await press(page, 'Harina, 109,49 kg');
  await press(page, 'Ajustar stock');
  await press(page, 'Conteo real');
  // A count states the total and not a difference, so 109,2 replaces 109,49 instead of being added
  // to it.
  await openSheet(page).getByLabel('Cantidad contada (kg)').fill('109,2');
  await press(page, 'Guardar ajuste');
  await expect(page.getByText('109,2 kg en stock')).toBeVisible();
  expect(flourOf(demo)).toBe('109.2');
});

test('what runs low becomes one order for each supplier, which somebody else approves', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/inventory/purchase-orders');
  const approval = page.getByRole('switch', { name: /requieren aprobación/ });
  // Comes before any order is made, because the orders below must start as drafts that wait for
  // approval.
  await approval.click();
  await expect(approval).toBeChecked();
  await expect(page.getByText('Las órdenes nuevas requieren aprobación').last()).toBeVisible();

  // Written into the state before the restock page opens, so that the flour is already low when
  // the page works out what to order.
  Object.assign(demo.state.inventoryItems.get(itemId('Harina')) ?? {}, { quantityOnHand: '14.9' });
  await openAs(page, demo, '/inventory/restock');
  await expect(page.getByText('1 sin proveedor')).toBeVisible();
  // Both kinds of fish are on their way, so that none is ordered unless somebody wants more. The flour is not.
  await expect(page.getByText('Ya pedido en OC-0002')).toHaveCount(2);
  await expect(page.getByRole('button', { name: 'Crear 1 orden de compra' })).toBeVisible();
  // Each press asks for one more unit. The two presses return as the 2 malla of the order opened
  // below, and they add a second supplier to the flour's.
  await press(page, 'Pedir más de Machas');
  await press(page, 'Pedir más de Machas');
  demo.switches.add({
    method: 'POST',
    path: 'purchase-orders',
    answer: { status: 503 },
    // Both orders go to the same path, so the body decides which one fails: the one with Machas
    // gets the 503 and the flour goes through.
    when: ({ body }) => JSON.stringify(body).includes(itemId('Machas')),
  });
  await press(page, 'Crear 2 órdenes de compra');
  await expect(page.getByText(/^Se crearon 1 de 2/)).toBeVisible();
  await expect(page.getByText('Orden creada')).toBeVisible();
  // Only the failed order is left to create, so the button now counts 1. The page moves on to the
  // list once nothing is left over.
  await press(page, 'Crear 1 orden de compra');
  await expect(page).toHaveURL('/inventory/purchase-orders');

  await press(page, 'Orden OC-0004, Borrador, $90.000');
  await expect(page.getByText('0/2 malla')).toBeVisible();
  await loseAnswer(page, '**/approve');
  // The second tap meets the button of the next step.
  await tapTwice(page, page.getByRole('button', { name: 'Aprobar orden' }));
  await expect(page.getByRole('button', { name: 'Enviar al proveedor' })).toBeEnabled();
  // Neither a chat nor another app takes the message.
  await page.evaluate(() => {
    // These replacements live in the loaded page only, so nothing may navigate between here and
    // the press that sends.
    window.open = () => null;
    const clipboard = { writeText: () => Promise.reject(new Error('Not allowed')) };
    // The browser offers the clipboard through a getter, which a plain assignment would not
    // replace.
    Object.defineProperty(navigator, 'clipboard', { value: clipboard });
    Object.defineProperty(navigator, 'canShare', { value: undefined });
  });
  await press(page, 'Enviar al proveedor');
  await expect(page.getByText('El mensaje no salió')).toBeVisible();
  await expect(page.getByText(/^Hola Pesquera .* OC-0004: https:/)).toBeVisible();
  await press(page, 'Anular orden');
  await press(page, 'Anular');
  await expect(page.getByText('Cancelada').last()).toBeVisible();
});

test('who takes in deliveries can do just that, and is told what a colleague took in before', async ({
  page,
  demo,
}) => {
  const email = 'nuevo@boldo.test';
  // Seeing orders and receiving them are separate permissions, and this member gets just these
  // two. Each is stored under its own key, so the second does not overwrite the first.
  for (const permission of ['PURCHASE_ORDER_VIEW', 'INVENTORY_RECEIVE_PURCHASE_ORDER'] as const) {
    demo.state.permissionOverrides.set(permission, {
      id: permission,
      memberId: memberId(email),
      permission,
      granted: true,
      branchId: null,
      reason: null,
      expiresAt: null,
    });
  }
  await openAs(page, demo, '/inventory/purchase-orders', email);
  await expect(page.getByText('2 órdenes')).toBeVisible();
  await press(page, 'Orden OC-0001, Confirmada, $591.000');
  await press(page, 'Recibir mercadería');

  // The first order in the state is the OC-0001 that is open on the page, and its first line is
  // the Carne molida filled in below.
  const order = [...demo.state.purchaseOrders.values()][0];
  const [beef] = order?.lines ?? [];
  if (!order || !beef) throw new Error('The sample restaurant has ordered nothing.');
  // A colleague books 2 of the 3 boxes while the sheet is open. The amounts on the sheet are out
  // of date from here on, so the next press must be refused and show the new remainder of 1.
  receive(demo, order, { items: [{ purchaseOrderItemId: beef.id, quantity: '2' }] }, 'Camila');
  await press(page, 'Registrar recepción');
  await expect(openSheet(page).getByRole('alert')).toContainText('La orden cambió');
  await expect(page.getByText('Pedido 3 · Recibido 2 · Pendiente 1 caja')).toBeVisible();
  await openSheet(page).getByLabel('Recibir ahora: Carne molida').fill('1');
  await press(page, 'Registrar recepción');
  await expect(page.getByText('3/3 caja')).toBeVisible();
  expect(demo.state.inventoryItems.get(itemId('Carne molida'))?.quantityOnHand).toBe('62');

  await press(page, 'Recibir mercadería');
  await openSheet(page).getByLabel('Recibir ahora: Lomo liso').fill('1');
  // Cancelled after the sheet was filled in, so that only the answer to the press can tell the
  // page about it.
  order.status = 'CANCELLED';
  await press(page, 'Registrar recepción');
  await expect(openSheet(page).getByRole('alert')).toContainText('La orden quedó cancelada');
});

test('the first supplier is created right where one has to be chosen', async ({ page, demo }) => {
  // The links between products and suppliers go as well, or they would point to suppliers that no
  // longer exist.
  demo.state.suppliers.clear();
  demo.state.productSuppliers.clear();
  // The same label is pressed twice: first to open the form from within another sheet, then to
  // submit it. Afterwards the earlier sheet is back, with the new supplier already chosen.
  const createSupplier = async (name: string) => {
    await press(page, 'Crear proveedor');
    await expect(openSheet(page)).toHaveAccessibleName('Nuevo proveedor');
    await openSheet(page).getByLabel('Nombre*').fill(name);
    await press(page, 'Crear proveedor');
    await expect(openSheet(page).getByRole('button', { name: /^Proveedor\*/ })).toContainText(name);
  };
  await openAs(page, demo, '/inventory/purchase-orders');
  await press(page, 'Nueva orden de compra');
  await createSupplier('Molino San Cristóbal');

  // The first half has just created a supplier, and this second way in must start without one too.
  demo.state.suppliers.clear();
  await openAs(page, demo, `/inventory/${itemId('Harina')}`);
  await press(page, 'Agregar proveedor');
  await createSupplier('Harinas del Sur');
  // One saco brings 25 kg. The point in 21.000 groups thousands, as in the totals of the orders.
  await fillIn(page, {
    'Unidad de compra*': 'saco',
    'Trae (en kg)*': '25',
    'Costo por unidad de compra*': '21.000',
  });
  await press(page, 'Vincular');
  await expect(page.getByRole('button', { name: /^Harinas del Sur/ })).toBeVisible();
});
