/*
 * Follows sales from the cart to the payment under everything that may disturb them: impatient
 * presses, lost answers, outages, a second window, small screens and prices that change meanwhile.
 * The steps up to the payment come from the shared cart helpers, and `sold` reduces the service's
 * orders to plain numbers, so that a test can compare the whole list at once. Comparing all of it
 * also reveals a sale or payment too many, which no text on the screen would show. Failures and
 * delays are prepared before the press that has to meet them.
 */
import type { Locator, Page } from '@playwright/test';
import { newId } from '#demo/engine/ids';
import { placeOnlineOrder } from '#demo/flows/guests';
import { amountPaid, totalsOf } from '#demo/flows/pricing';
import { productId } from '#demo/seed/catalog';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { SAMPLE_MEMBER } from '#demo/seed/loyalty';
import type { Demo } from '#demo/startDemo';
import { takeOnePayment } from '#tests/takeOnePayment';
import { cartButton, chargeButton, openCharge, openDetails, pickDish, startCharge } from './cart';
import {
  button,
  centerOf,
  expect,
  holdNextWrite,
  loseAnswer,
  openAs,
  openSheet,
  press,
  readFirst,
  test,
} from './fixtures';
import { scan } from './scanner';
import { placeOrder } from './sell';

/** Five times at the same place, whatever the first press brings up there. */
async function pressImpatiently(page: Page, { clickCount = 5, delay = 0 } = {}) {
  // Measured once and then clicked by coordinates. A click on the locator would look for the
  // button again and never hit what has taken its place.
  const [x, y] = await centerOf(chargeButton(page));
  await page.mouse.click(x, y, { clickCount, delay });
}

/** What the service has of each sale, its payments as [amount, tip, received]. */
const sold = (demo: Demo) =>
  [...demo.state.orders.values()].map((order) => ({
    status: order.status,
    total: Number(totalsOf(order).total),
    paid: amountPaid(order).toNumber(),
    payments: order.payments.map(({ amount, tip, amountTendered }) =>
      [amount, tip, amountTendered].map(Number),
    ),
  }));

/**
 * One stew at $8.900, paid without a tip. Cash given exactly is expected with 0 as the sum
 * received when the service takes it at once.
 */
const stew = (received: number) => ({
  status: 'COMPLETED',
  total: 8900,
  paid: 8900,
  payments: [[8900, 0, received]],
});

// The first half varies the speed of the service, the second half the kind of outage. `sales`
// grows along with the service's list, so each comparison covers the earlier sales as well.
test('impatient presses sell once, however slow the service is, and without it', async ({
  page,
  context,
  demo,
}) => {
  await openAs(page, demo, '/pos');
  const sales = [];
  for (const delayMs of [0, 2000]) {
    await pickDish(page);
    await openCharge(page);
    // Cash needs a sum before anything can be charged.
    await expect(chargeButton(page)).toBeDisabled();
    await press(page, '$10.000');
    await expect(openSheet(page).getByText('$1.100')).toBeVisible();
    // Both requests of a sale are slowed down, the order and its payment, since further presses
    // may fall into either of them.
    demo.switches.add({ method: 'POST', path: 'pos-orders', delayMs });
    demo.switches.add({ method: 'POST', path: 'pos-orders/*/payments', delayMs });
    await pressImpatiently(page);
    await expect(openSheet(page)).toHaveCount(0);
    // While it is counted out, the sheet that said so is gone.
    await expect(page.getByText('Vuelto $1.100')).toBeVisible();
    sales.push(stew(10_000));
    // The second time round, the list holds two sales. Any extra press that got through would make
    // it longer.
    expect(sold(demo)).toEqual(sales);
  }

  // A tip of 10% on 8900 is 890, so exact cash is 9790. For a sale made during an outage, that sum
  // is recorded as received.
  const tipped = { ...stew(0), payments: [[8900, 890, 9790]] };
  // Two outages that look different to the app: the browser loses its connection, or the service
  // fails behind a working one.
  const breakNetwork = (isDown: boolean) => context.setOffline(isDown);
  const stopService = (isDown: boolean) => demo.switches.setOffline(isDown);
  for (const setDown of [breakNetwork, stopService]) {
    await pickDish(page);
    await openCharge(page);
    // Cut only when the payment is open, so the sheets themselves have been loaded.
    await setDown(true);
    await press(page, 'Exacto');
    await press(page, '10%');
    await pressImpatiently(page);
    await expect(openSheet(page)).toHaveCount(0);
    // The sheet has closed as after any sale, but nothing has arrived yet: the device keeps the
    // sale.
    expect(sold(demo)).toEqual(sales);
    await setDown(false);
    sales.push(tipped);
    // Nobody presses anything now. The app sends the sale by itself after the outage, at a moment
    // that the test can't know, so the list is polled.
    await expect.poll(() => sold(demo)).toEqual(sales);
  }
});

test('cash and change are in sight beside the button, however low the window', async ({
  page,
  demo,
}) => {
  await startCharge(page, demo);
  const width = page.viewportSize()?.width ?? 0;
  // Repeats the check at four heights without scrolling in between. The sum and the button have to
  // be entirely in view at each of them.
  const seesChange = async (change: string) => {
    const figure = openSheet(page).getByText(change, { exact: true });
    for (const height of [390, 600, 768, 800]) {
      await page.setViewportSize({ width, height });
      // Nothing lies over it, and no scrolling brings it up.
      await expect(figure).toBeInViewport({ ratio: 1 });
      // A trial click does all the checks of a real one, including whether something covers the
      // target, but doesn't press.
      await figure.click({ trial: true });
      await expect(chargeButton(page)).toBeInViewport({ ratio: 1 });
    }
  };
  await seesChange('$0');
  await press(page, '$10.000');
  await press(page, '10%');
  // Of 10.000, the stew takes 8.900 and the tip 890, which leaves 210. The change has to follow
  // the tip even when the cash was entered first.
  await seesChange('$210');
});

test('the sum is read at arm’s length on small screens, with every choice in sight', async ({
  page,
  demo,
}) => {
  await startCharge(page, demo);
  const sheet = openSheet(page);
  const sum = sheet.getByText('$8.900', { exact: true }).first();
  for (const [width, height] of [
    [360, 640],
    [360, 740],
    [1024, 768],
  ] as const) {
    await page.setViewportSize({ width, height });
    // Polled, because the layout may still be settling after the window has changed its size.
    await expect.poll(async () => (await sum.boundingBox())?.height).toBeGreaterThan(24);
    await expect(sum).toBeInViewport({ ratio: 1 });
    const choices = ['Gift card', 'Otro', 'Descuento, cupón y puntos'];
    // Without scrolling, nothing lies over them.
    for (const choice of choices) {
      // Asks which element lies on top at the bottom edge of the text, where a fixed footer would
      // cover it first. The element may be the text, a part of it or something around it.
      const isOpen = () =>
        sheet.getByText(choice).evaluate((text) => {
          const { x, y, width, height } = text.getBoundingClientRect();
          const atEnd = document.elementFromPoint(x + width / 2, y + height - 1);
          return text.contains(atEnd) || atEnd?.contains(text) === true;
        });
      await expect.poll(isOpen).toBe(true);
    }
  }
});

test('what lowers the bill is in sight from the start, and all of it once it opens', async ({
  page,
  demo,
}) => {
  await startCharge(page, demo);
  const options = button(page, 'Opciones adicionales de cobro');
  await expect(openSheet(page).getByText('Opciones adicionales')).toBeInViewport({ ratio: 1 });
  // Before a press, the browser itself would scroll.
  const [x, y] = await centerOf(options);
  await page.mouse.click(x, y);
  const coupon = openSheet(page).getByLabel('Cupón o código promocional');
  // True if the field ends above the top of the other element. An element without a box counts as
  // not clear, so the poll goes on until both are drawn.
  const isClearOf = async (lower: Locator) => {
    const [box, below] = [await coupon.boundingBox(), await lower.boundingBox()];
    return box !== null && below !== null && box.y + box.height < below.y;
  };
  await expect.poll(() => isClearOf(openSheet(page).getByText('Efectivo recibido'))).toBe(true);

  await coupon.fill('BOLDO');
  // Turns the phone on its side while the field has the focus. A layout that builds the field anew
  // for this shape would lose both the focus and the view of it.
  await page.setViewportSize({ width: 844, height: 390 });
  // Somebody goes on typing on a phone that was turned.
  await expect(coupon).toBeFocused();
  await expect(coupon).toBeInViewport({ ratio: 1 });
  // Even with so little height, the field and the button for exact cash must not overlap.
  await expect.poll(() => isClearOf(button(page, 'Exacto'))).toBe(true);
});

test('the sheet says what is charged until it is out of sight', async ({ page, demo }) => {
  await startCharge(page, demo);
  await press(page, 'Exacto');
  // Returns a handle to the array inside the page, not a copy, so it goes on filling while the
  // sheet closes. The observer has to be in place before the charge is pressed.
  const captions = await page.evaluateHandle(() => {
    const seen: string[] = [];
    // Looks at the whole text after each batch of changes to the document. A caption that shows
    // for a moment only would escape ordinary checks, which look at intervals.
    new MutationObserver(() =>
      seen.push(...(document.body.textContent?.match(/\d+ ítems? · a cobrar\$[\d.]+/) ?? [])),
    ).observe(document, { characterData: true, childList: true, subtree: true });
    return seen;
  });
  await chargeButton(page).click();
  await expect(openSheet(page)).toHaveCount(0);
  // The set removes repetitions. An emptied cart showing through on the closing sheet, with no
  // items or another sum, would add a second caption.
  expect([...new Set(await captions.jsonValue())]).toEqual(['1 ítem · a cobrar$8.900']);
});

/** A browser's keyboard on the screen leaves the app so much of the window's height; without a height, it closes. */
const setKeyboard = (page: Page, left?: number) =>
  page.evaluate((value) => {
    // The global may be null, in which case there is nothing to adjust.
    if (!visualViewport) return;
    // Puts a property on the object itself that hides the browser's own getter. It has to be
    // configurable, or it could be neither replaced by another height nor deleted to bring the
    // real one back.
    if (value) Object.defineProperty(visualViewport, 'height', { value, configurable: true });
    else Reflect.deleteProperty(visualViewport, 'height');
    // Redefining the property notifies nobody, so the event that a real keyboard would cause is
    // sent by hand.
    visualViewport.dispatchEvent(new Event('resize'));
  }, left);

test('a keyboard on the screen takes no field from whoever types, and cash is read whole', async ({
  page,
  demo,
}) => {
  await startCharge(page, demo);
  const cash = openSheet(page).getByLabel('Monto recibido en efectivo');
  for (const [width, height, left] of [
    [1280, 800, 430],
    [360, 640, 310],
  ] as const) {
    await page.setViewportSize({ width, height });
    await cash.click();
    // Selects what the round before has left, so the new digits replace it instead of joining it.
    await cash.selectText();
    await setKeyboard(page, left);
    // Pauses between the keys give the layout time to react to the keyboard. If the field lost its
    // focus on the way, digits would be missing from the value.
    await page.keyboard.type('20000', { delay: 100 });
    await expect(cash).toHaveValue('20.000');
    // A field whose content is wider than itself cuts off digits, although its value is right.
    const isWhole = () => cash.evaluate((input) => input.scrollWidth <= input.clientWidth);
    await expect.poll(isWhole).toBe(true);
    await setKeyboard(page);
  }
});

test('on a small phone, the change that is counted out waits while the menu is open', async ({
  page,
  demo,
}) => {
  // Above a menu that is still growing, a notice may find room.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.setViewportSize({ width: 360, height: 640 });
  await openAs(page, demo, '/pos');
  await press(page, 'Arroz graneado, $2.500');
  await press(page, 'Agregar $2.500');
  await openCharge(page);
  await press(page, '$5.000');
  await chargeButton(page).click();
  const change = page.getByText('Vuelto $2.500');
  // Seen once before the menu opens, so its absence below means that it made way and not that it
  // never came.
  await expect(change).toBeInViewport();
  await press(page, 'Acciones rápidas');
  await expect(change).not.toBeInViewport();
  await press(page, 'Cambiar modo de consumo');
  // Choosing from the menu closes it, and the notice returns: it was only held back, as the
  // cashier may still be counting.
  await expect(change).toBeInViewport();
});

test('on a small phone, the change that is counted out lies over the next sum, not over the ways to pay', async ({
  page,
  demo,
}) => {
  const stews = [{ productId: productId('Cazuela de vacuno'), unitPrice: '8900.00', quantity: 1 }];
  // The next sale is placed directly with the service, so that it can be opened by scanning while
  // the notice of the first one is still there.
  const next = await placeOrder(demo, { diningMode: 'TAKEAWAY', items: stews });
  await page.setViewportSize({ width: 360, height: 560 });
  await startCharge(page, demo);
  await press(page, '$10.000');
  await chargeButton(page).click();
  const change = page.getByRole('alert', { name: /Vuelto \$1\.100/ });
  await expect(change).toBeVisible();
  await expect(openSheet(page)).toHaveCount(0);
  await scan(page, `KOVA:ORDER:${next.order.id}`);
  const ways = openSheet(page).getByRole('radiogroup', { name: 'Medio de pago' });
  await expect(ways).toBeVisible();
  // Brings a second notice while a payment is open. This one has to leave early, while the change
  // stays.
  placeOnlineOrder(demo, { items: [{ product: 'Barros Luco' }] });
  const news = page.getByText('Nuevo pedido online');
  await expect(news).toBeVisible();
  // Long before its time: it is in the way.
  await expect(news).toBeHidden();
  await expect(change).toBeVisible();
  const [notice, choices] = [await change.boundingBox(), await ways.boundingBox()];
  // The lower edge of the notice may touch the upper edge of the choices, but not pass it. Without
  // the first two parts, a missing box would stop the test with a less useful error.
  expect(notice && choices && notice.y + notice.height <= choices.y).toBe(true);
  await openSheet(page).getByRole('radio', { name: 'Efectivo' }).click();
  // Whoever charges has to read that this is not in the cart.
  await scan(page, '7801234500017');
  await expect(page.getByRole('alert', { name: /^No se agregó/ })).toBeVisible();
  // Taking cash for the next sale ends the counting of the last one, so the old change gives way
  // to the new one.
  await press(page, '$20.000');
  await expect(change).toBeHidden();
});

test('a sale that goes through takes back why it did not before', async ({ page, demo }) => {
  await startCharge(page, demo);
  const method = (name: string) => openSheet(page).getByRole('radio', { name });
  await method('Débito').click();
  // Refuses the payment and not the order, so the sale exists already when the second method is
  // tried. No number of times is given, and the next payment gets through.
  demo.switches.add({ method: 'POST', path: 'pos-orders/*/payments', answer: { status: 422 } });
  await chargeButton(page).click();
  const refusal = page.getByRole('alert', { name: /Solicitud rechazada \(422\)/ });
  await expect(refusal).toBeVisible();
  await press(page, 'Cambiar el medio de pago, hoy Débito');
  await method('Efectivo').click();
  await press(page, 'Exacto');
  await chargeButton(page).click();
  await expect(page.getByText('Cobrado · $8.900')).toBeVisible();
  // A short limit, so the refusal has to be taken back by the success and can't just linger beside
  // it.
  await expect(refusal).toBeHidden({ timeout: 2000 });
});

test('two windows of one device show the same cart, and sell it once', async ({
  page,
  context,
  demo,
}) => {
  // A page of the same context shares its storage, which makes it a second window of the same
  // device.
  const other = await context.newPage();
  for (const window of [other, page]) {
    // Whatever lies behind another window hardly moves.
    await window.bringToFront();
    await openAs(window, demo, '/pos');
    await expect(window.getByRole('toolbar', { name: 'Dock' })).toBeVisible();
  }
  await pickDish(page);
  await openCharge(page);
  await press(page, 'Exacto');
  await other.bringToFront();
  // Nothing was picked in this window. That the payment can be opened here shows that the cart
  // came over from the other one.
  await openCharge(other);
  await press(other, 'Exacto');

  // Holds back the first window's order, so that the second one charges while it is on its way.
  // Otherwise the first sale might be over before the two could meet.
  const letOrder = await holdNextWrite(page, '**/api/pos-orders');
  await page.bringToFront();
  await chargeButton(page).click();
  await other.bringToFront();
  await chargeButton(other).click();
  // Released only when both windows have been pressed. One of them sells, and the other says that
  // the sale ended elsewhere.
  letOrder();
  const end = other.getByText('Esta venta terminó en otra ventana');
  await expect(end).toHaveCount(1);
  await expect(openSheet(other)).toHaveCount(0);
  expect(sold(demo)).toEqual([stew(0)]);
});

/** Charges, and closes the app before it hears what came of the payment. */
async function closeOverPayment(
  page: Page,
  demo: Demo,
  { arrives, request = arrives ? '/*/complete' : '' }: { arrives: boolean; request?: string },
) {
  // Settles when the request reaches the route, so the app isn't reopened before the payment was
  // really sent.
  const isSent = new Promise<void>((resolve) => {
    void page.route(`**/payments${request}`, async (route) => {
      // Lets the service carry out the request, but never hands the answer to the page. Without
      // this line the service hears nothing, and for the app both cases look the same.
      if (arrives) await route.fetch();
      resolve();
    });
  });
  await chargeButton(page).click();
  await isSent;
  await openAs(page, demo, '/pos');
  // Removed so that the next attempt goes through. A held request ends with the page that sent it,
  // and errors from its handler are of no interest.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
}

test('whoever comes back to a sale that was being paid is told so before they ask for money again', async ({
  page,
  demo,
}) => {
  const method = (name: string) => openSheet(page).getByRole('radio', { name });
  await openAs(page, demo, '/pos');
  // First a card payment that reached the service, then cash that did not. What the app says has
  // to tell the two apart.
  for (const arrives of [true, false]) {
    await pickDish(page);
    await openCharge(page);
    await method(arrives ? 'Débito' : 'Efectivo').click();
    await press(page, '10%');
    if (!arrives) await press(page, '$10.000');
    await closeOverPayment(page, demo, { arrives });

    await openCharge(page);
    const told = arrives ? 'Esta venta ya está pagada' : 'Ya hubo un cobro, y quedó sin respuesta';
    await expect(openSheet(page).getByText(told)).toBeVisible();
    // The stew and its tip, 8.900 and 890. The tip was chosen before the app closed, and isn't
    // entered again.
    await expect(chargeButton(page)).toHaveText('Cobrar · $9.790');
    await chargeButton(page).click();
    await expect(openSheet(page)).toHaveCount(0);
  }

  // A dish more makes it another sale, which the earlier payment doesn't cover.
  await pickDish(page);
  await openCharge(page);
  await method('Débito').click();
  await closeOverPayment(page, demo, { arrives: true });
  await pickDish(page, 'Arroz graneado', '$2.500');
  await openCharge(page);
  const note = openSheet(page).getByText('El cobro anterior sí entró', { exact: true });
  await expect(note).toBeVisible();
  // Nobody has to say how much cash they got for it.
  await chargeButton(page).click();
  // The first press settles the sale that was paid already. Only the added rice remains, at
  // $2.500.
  await expect(chargeButton(page)).toHaveText('Cobrar · $2.500');
  await press(page, '10%');
  // Working on the new sum means that the note has been read, so it goes.
  await expect(note).toHaveCount(0);

  const paid = (received: number) => ({ ...stew(0), payments: [[8900, 890, received]] });
  // Three sales with one payment each. The rice isn't among them, as the test ends before it is
  // charged.
  expect(sold(demo)).toEqual([paid(0), paid(10_000), stew(0)]);
});

test('a gift card that has paid before the app was closed leaves nothing to enter', async ({
  page,
  demo,
}) => {
  await startCharge(page, demo);
  await openSheet(page).getByRole('radio', { name: 'Gift card' }).click();
  await openSheet(page).getByLabel('Código de la gift card').fill(SAMPLE_CARDS.full);
  // Stops the first request of the payment instead of a later completion: for a gift card, that
  // one alone already pays.
  await closeOverPayment(page, demo, { arrives: true, request: '' });
  await openCharge(page);
  await expect(openSheet(page).getByText('Esta venta ya está pagada')).toBeVisible();
  // Pressed without entering the code again. The sale closes, and the list below still holds a
  // single payment.
  await chargeButton(page).click();
  await expect(openSheet(page)).toHaveCount(0);
  expect(sold(demo)).toEqual([stew(0)]);
});

test('a new price is seen before it is paid, and cash stays with its sale', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/pos');
  await pickDish(page);
  await openDetails(page);
  // Raised after the details were opened, so the cart still counts on $8.900 while the service
  // already asks $10.900.
  for (const variant of demo.state.variants.values()) {
    if (variant.productId === productId('Cazuela de vacuno')) variant.price = '10900.00';
  }
  await chargeButton(page).click();
  const cash = openSheet(page).getByLabel('Monto recibido en efectivo');
  await press(page, '10%');
  await press(page, 'Exacto');
  // Exact cash includes the tip: 8.900 and 890.
  await expect(cash).toHaveValue('9.790');
  await press(page, 'Volver a los detalles');
  await chargeButton(page).click();
  // Going back to the details drops the tip, and the sum marked as exact follows the lower total.
  await expect(cash).toHaveValue('8.900');

  await pressImpatiently(page);
  await expect(
    openSheet(page).getByText(/^El total quedó en \$10\.900\. En pantalla/),
  ).toBeVisible();
  // The order was created at the new price, but none of the five presses took money for a total
  // that nobody had seen.
  expect(sold(demo)).toMatchObject([{ total: 10_900, payments: [] }]);
  // The guest has handed over what was due before.
  await expect(cash).toHaveValue('8.900');
  // Cash of 8.900 doesn't cover 10.900, so the sum has to be entered anew.
  await expect(openSheet(page).getByText('Falta el monto recibido')).toBeVisible();
  await press(page, 'Exacto');
  await press(page, 'Cobrar · $10.900');
  await expect(openSheet(page)).toHaveCount(0);
  expect(sold(demo)).toMatchObject([{ status: 'COMPLETED', payments: [[10_900, 0, 0]] }]);

  await expect(page.getByRole('button', { name: /^Cazuela de vacuno/ })).toContainText('$10.900');
  // Beside the last one: what is far up the list isn't drawn.
  await pickDish(page, 'Charquicán', '$7.900');
  await openCharge(page);
  // What the last guest handed over must not be offered as this guest's cash.
  await expect(cash).toHaveValue('');
});

test('an account that was saved and has grown since is charged once its total was seen', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/pos');
  await pickDish(page);
  await openDetails(page);
  // The first press asks for a name, and the second one saves the account under it.
  await press(page, 'Guardar');
  await openSheet(page).getByLabel('Nombre de la cuenta (opcional)').fill('Barra');
  await press(page, 'Guardar');
  await expect(openSheet(page)).toHaveCount(0);
  const [order] = demo.state.orders.values();
  expect(order).toMatchObject({ orderName: 'Barra', payments: [] });

  await scan(page, `KOVA:ORDER:${order?.id}`);
  await openSheet(page).getByRole('radio', { name: 'Débito' }).click();
  // Doubles the account to 17.800 behind the open payment. The copies are complete before the
  // first one is added, and they get ids of their own, as two items can't share one.
  order?.items.push(...order.items.map((item) => ({ ...item, id: newId() })));
  // The last one comes after the answer.
  await pressImpatiently(page, { clickCount: 3, delay: 60 });
  await expect(openSheet(page).getByText(/^La cuenta cambió/)).toBeVisible();
  // The presses that met the change charged nothing. It takes a new one, on a button that shows
  // the new total.
  expect(order?.payments).toEqual([]);
  await press(page, 'Cobrar · $17.800');
  await expect(openSheet(page).getByText('Orden cobrada por $17.800.')).toBeVisible();
  await press(page, 'Listo');
  await expect(openSheet(page)).toHaveCount(0);
  expect(sold(demo)).toMatchObject([{ status: 'COMPLETED', payments: [[17_800, 0, 0]] }]);
});

test('a coupon, points and three tenders pay one order, though one is refused and an answer gets lost', async ({
  page,
  demo,
}) => {
  await startCharge(page, demo);
  const sheet = openSheet(page);
  await press(page, 'Opciones adicionales de cobro');
  // Written in small letters on purpose. It takes 10% off, 890 of 8900.
  await sheet.getByLabel('Cupón o código promocional').fill('boldo10');
  await expect(sheet.getByText('Cupón aplicado · − $890')).toBeVisible();
  await press(page, 'Fidelización, Canjear');
  await sheet.getByLabel('Cliente').fill(SAMPLE_MEMBER);
  await press(page, 'Buscar');
  await sheet.getByLabel('Puntos a canjear').fill('100');
  await press(page, 'Listo');
  await press(page, '10%');
  // A tip of 701 on 7.010, the sum that the three parts below divide among themselves.
  await expect(chargeButton(page)).toHaveText('Cobrar · $7.711');

  await press(page, 'Dividir pago entre varios medios');
  await press(page, 'Gift card');
  await sheet.getByLabel('Código de la gift card').fill(SAMPLE_CARDS.small.toLowerCase());
  await press(page, 'Consultar el saldo de la gift card');
  await press(page, 'Usar $2.300 de esta gift card');
  await press(page, 'Agregar otra parte de pago');
  await press(page, 'Crédito');
  await sheet.getByLabel('Monto de la parte 2').fill('2000');
  await press(page, 'Agregar otra parte de pago');
  await press(page, 'Efectivo');
  // The last part offers what is left by itself: 7.010 less 2.300 and 2.000.
  await expect(sheet.getByLabel('Monto de la parte 3')).toHaveValue('2.710');

  takeOnePayment(demo.switches, 400);
  await pressImpatiently(page);
  // One part went through before the refusal. Exactly one may be marked as paid, and it must not
  // be charged again.
  await expect(sheet.getByText('Ya está pagada')).toHaveCount(1);
  // Whoever comes back to the sale isn't asked for all of it.
  await sheet.getByRole('button', { name: 'Cerrar' }).click();
  await expect(sheet.getByText(/total de la venta/)).toBeVisible();
  await press(page, 'Seguir con el pago dividido');
  // Now the request arrives and only its answer is missing. A repetition must not add a fourth
  // payment.
  await loseAnswer(page, '**/payments/*/complete');
  await press(page, 'Cobrar · $5.911');
  await expect(openSheet(page)).toHaveCount(0);
  // The button's 5.911 is 2500 and 2710 with their tips of 337 and 364. The credit part has become
  // 2500 instead of the 2000 typed, so both cover what the gift card leaves of 7510.
  expect(sold(demo)).toEqual([
    {
      status: 'COMPLETED',
      total: 7510,
      paid: 7510,
      payments: [
        [2300, 0, 0],
        [2500, 337, 0],
        [2710, 364, 0],
      ],
    },
  ]);
});

test('the way to the payment leads back step by step, and the keyboard goes along', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/pos');
  const dock = page.getByLabel('Dock');
  // Puts entries into the history before the terminal, so that one step back too many would really
  // leave it.
  for (const name of ['Pedidos', 'Terminal']) await dock.getByRole('button', { name }).click();
  await pickDish(page);
  await openCharge(page);
  const sheet = openSheet(page);

  // What has scrolled under the header takes no taps there, and shows nothing either.
  await sheet.getByRole('button', { name: 'Opciones adicionales de cobro' }).click();
  const title = await sheet.getByRole('heading', { name: 'Cobrar' }).boundingBox();
  if (!title) throw new Error('The sheet has no title.');
  await sheet.getByText('Opciones adicionales').hover();
  await page.mouse.wheel(0, 200);
  // The list of elements at that point starts with the topmost. It is covered if that one isn't
  // inside a payment choice, and also if no choice lies there at all.
  const isCovered = () =>
    page.evaluate(
      ([x = 0, y = 0]) =>
        document.elementsFromPoint(x, y).findIndex((part) => part.closest('[role=radio]')) !== 0,
      [title.x + 8, title.y + title.height],
    );
  await expect.poll(isCovered).toBe(true);

  // However quickly somebody presses twice, it is two steps.
  await page.goBack();
  // From the payment to the details, and from there to the cart. Had the two steps become one, the
  // name below would be another.
  await page.goBack();
  await expect(openSheet(page)).toHaveAccessibleName('Orden actual');
  // Whoever presses twice at once doesn't leave the terminal either.
  await page.evaluate(() => {
    // Called twice within one script, so the app can't react in between. The step left over after
    // closing the cart must be caught.
    window.history.back();
    window.history.back();
  });
  await expect(openSheet(page)).toHaveCount(0);
  await expect(page).toHaveURL('/pos');
  const cart = cartButton(page);
  await cart.click();
  await page.keyboard.press('Escape');
  await expect(openSheet(page)).toHaveCount(0);

  // From a product to the cart it takes a few presses, however many products follow.
  await page.getByRole('button', { name: 'Cazuela de vacuno, $8.900' }).focus();
  await page.keyboard.press('ArrowDown');
  await expect(page.locator(':focus')).toHaveAccessibleName(/^Ce/);
  // Checks before each press, so a target that already has the focus costs none. The limit keeps
  // the way short: with more presses needed, the last check fails.
  const tabTo = async (target: Locator, most: number) => {
    for (let presses = 0; presses < most; presses++) {
      if (await target.evaluate((button) => button === document.activeElement)) break;
      await page.keyboard.press('Tab');
    }
    await expect(target).toBeFocused();
  };
  await tabTo(cart, 8);
  await page.keyboard.press('Enter');
  // A screen reader says the sheet's name.
  await expect(openSheet(page)).toBeFocused();
  // Whoever knows the sheet by heart is at its button before anybody could have read it.
  await tabTo(openSheet(page).getByRole('button', { name: 'Continuar' }), 12);
  await page.keyboard.press('Enter');
  await expect(openSheet(page)).toHaveAccessibleName('Detalles del pedido');
  // When one sheet replaces another, the button that had the focus disappears. The focus has to
  // land in the new sheet instead of falling back to the body.
  await expect(page.locator('body')).not.toBeFocused();
  await readFirst(page);
  await chargeButton(page).press('Enter');
  await readFirst(page);
  await openSheet(page).getByRole('radio', { name: 'Débito' }).press('Enter');
  await chargeButton(page).press('Enter');
  // After the sale the focus returns to the button from which the keyboard opened the cart.
  await expect(cart).toBeFocused();
  expect(sold(demo)).toHaveLength(1);
});
