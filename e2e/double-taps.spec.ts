/*
 * Makes sure that a hasty second tap or key press isn't taken as an answer to what the first one
 * brought up. The quick taps go to coordinates measured beforehand, because a search by name would
 * wait for the new button and hide the mistake. Elsewhere, metBy asks the page itself what lies at
 * such a place once a button appears. The tests with keys stop the page's clock or block its main
 * thread, so that the moment of a press is under control.
 */
import type { Locator, Page } from '@playwright/test';
import { found } from '#demo/engine/refusal';
import { productId } from '#demo/seed/catalog';
import { openCharge } from './cart';
import {
  button,
  centerOf,
  expect,
  fillIn,
  openAs,
  openSheet,
  press,
  readFirst,
  stopClock,
  tapTwice,
  test,
} from './fixtures';
import { placeOrder } from './sell';

const inSheet = (page: Page, name: string) =>
  openSheet(page).getByRole('button', { name, exact: true });

test.use({ hasMotion: true });

for (const pointer of ['mouse', 'finger'] as const) {
  test(`the second tap of a ${pointer} isn't for what the first one brought up`, async ({
    page,
    demo,
  }) => {
    const tap = (x: number, y: number) =>
      pointer === 'mouse' ? page.mouse.click(x, y) : page.touchscreen.tap(x, y);
    const twice = (target: Locator) => tapTwice(page, target, tap);

    await openAs(page, demo, '/catalog/modifiers');
    await twice(page.getByRole('button', { name: 'Nuevo grupo' }));
    await expect(openSheet(page)).toHaveAccessibleName('Nuevo grupo');
    await press(page, 'Cancelar');
    await press(page, 'Salsas');
    const sort = inSheet(page, 'Ordenar opciones');
    // Kept for later: after saving, this sheet is back and the button is tapped where it was,
    // without looking it up again.
    const sortPlace = await centerOf(sort);
    await twice(inSheet(page, 'Editar Pebre'));
    await expect(openSheet(page)).toHaveAccessibleName('Editar opción');
    await twice(inSheet(page, 'Guardar cambios'));
    await expect(openSheet(page)).toHaveAccessibleName('Salsas');

    await press(page, 'Editar Pebre');
    // Two quick taps in different places: the second is meant for the sheet that returns, so it
    // must count and start the sorting.
    await tap(...(await centerOf(inSheet(page, 'Guardar cambios'))));
    await tap(...sortPlace);
    await expect(inSheet(page, 'Terminar de ordenar')).toBeVisible();
  });
}

/** What a finger meets that is still where it was when the button called `name` comes up. */
const metBy = (page: Page, [x, y]: readonly [number, number], name: string) =>
  page.evaluate(
    (place) =>
      new Promise<string | null | undefined>((resolve) => {
        const watcher = new MutationObserver(() => {
          if (!document.querySelector(`[aria-label="${place.name}"]`)) return;
          watcher.disconnect();
          // Waits for the next frame, as the change has not been drawn yet when the observer is
          // told of it.
          requestAnimationFrame(() => {
            const met = document.elementFromPoint(place.x, place.y);
            // Undefined when nothing labelled lies at that point: closest finds no ancestor, and
            // the chain ends there.
            resolve(met?.closest('[aria-label]')?.getAttribute('aria-label'));
          });
        });
        watcher.observe(document, { childList: true, subtree: true });
      }),
    { x, y, name },
  );

test("the second tap on a business isn't for the branch that comes up in its place", async ({
  page,
}) => {
  await page.goto('/');
  await fillIn(page, { 'Correo electrónico': 'socia@boldo.test', Contraseña: 'Boldo2026' });
  await page.keyboard.press('Enter');
  const place = await centerOf(page.getByRole('button', { name: 'Entrar a Cocina Boldo' }));
  // Not awaited here: the promise resolves only once the branch comes up, which takes the click
  // below.
  const met = metBy(page, place, 'Entrar a Boldo Centro');
  await page.mouse.click(...place);
  expect(await met).toBeUndefined();
});

test('the second tap is for nothing that moved up within a sheet, and for whatever stayed', async ({
  page,
  demo,
}) => {
  const sheet = openSheet(page);
  /** What a second tap would meet once the first has brought up the button called `name`. */
  async function metAfter(target: Locator, name: string) {
    const place = await centerOf(target);
    const met = metBy(page, place, name);
    // By its next answer, the page is watching.
    await page.title();
    await page.mouse.click(...place);
    return met;
  }
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await tapTwice(page, page.getByRole('button', { name: 'Buscar producto' }));
  await page.keyboard.type('pizza');
  await page.getByRole('button', { name: /^Pizza de la casa/ }).click();
  const large = sheet.getByRole('radio', { name: 'Familiar' });
  expect(await metAfter(large, 'Quitar variante Familiar')).toBeUndefined();
  await tapTwice(page, inSheet(page, 'Agregar uno'));
  await press(page, 'Agregar $41.700');

  await openCharge(page);
  const transfer = sheet.getByRole('radio', { name: 'Transferencia' });
  const change = 'Cambiar el medio de pago, hoy Transferencia';
  expect(await metAfter(transfer, change)).toBeUndefined();
});

test('a key that is held, or pressed again, answers no question before somebody can have read it', async ({
  page,
  demo,
}) => {
  const items = ['Barros Luco', 'Charquicán'].map((name) => ({
    productId: productId(name),
    unitPrice: '7900.00',
    quantity: 1,
  }));
  const { order } = await placeOrder(demo, { diningMode: 'TAKEAWAY', items });
  // The service's own record, not a copy: setting its status changes what the app is told, and
  // reading it shows what the app has done.
  const stored = found(demo.state.orders.get(order.id), 'the order');
  const question = page.getByRole('alertdialog');
  const pass = (ms: number) => page.clock.runFor(ms);

  // Opens the question with a held Enter and expects it to stay unanswered. The clock is still
  // stopped on return, so whoever goes on to another screen has to resume it.
  async function ask(name: string, title: string) {
    await button(page, name).focus();
    await stopClock(page);
    // Keys answer nothing that has only just come up.
    await pass(1500);
    await page.keyboard.down('Enter');
    // With the clock stopped, nothing scheduled on the page happens by itself, so each look lets
    // another 20 ms pass.
    const isAsked = async () => {
      await pass(20);
      return question.count();
    };
    await expect.poll(isAsked).toBe(1);
    await expect(question).toHaveAccessibleName(title);
    // The browser takes what is down already for a repetition.
    for (let times = 0; times < 3; times++) await page.keyboard.down('Enter');
    await page.keyboard.up('Enter');
    // Enter and Space could confirm, Escape could dismiss, and the two tabs move the focus so that
    // Enter is tried on other buttons as well.
    const hasty = ['Enter', 'Space', 'Escape', 'Tab', 'Enter', 'Shift+Tab', 'Enter'];
    for (const key of hasty) await page.keyboard.press(key);
    await pass(300);
    await page.keyboard.press('Enter');
    // This press starts 300 ms after the hasty ones and is held until 1200 ms: its repetition must
    // still count for nothing, as the key went down too early.
    await page.keyboard.down('Enter');
    await pass(900);
    await page.keyboard.down('Enter');
    await page.keyboard.up('Enter');
    await pass(100);
    await expect(question).toHaveAccessibleName(title);
  }

  // Has to come before the page loads and before stopClock, which needs an installed clock to
  // pause.
  await page.clock.install();
  const { status } = stored;
  stored.status = 'READY';
  await openAs(page, demo, `/orders/${order.id}`, 'caja@boldo.test');
  await ask('Entregar', '¿Entregar sin cobrar?');
  expect(stored.status).toBe('READY');

  stored.status = status;
  await page.clock.resume();
  await openAs(page, demo, '/kds', 'cocina@boldo.test');
  await press(page, 'Empezar todo');
  await expect(button(page, 'Todo listo')).toBeEnabled();
  await ask('Todo listo', '¿Orden #1 lista?');
  expect(stored.status).toBe('PREPARING');
  // A fresh press, 1300 ms after the hasty ones, does answer. So the refusals above came from
  // haste, and not from a question deaf to keys.
  await page.keyboard.press('Enter');
  await page.clock.resume();
  await expect.poll(() => stored.status).toBe('READY');
});

test('a busy device takes a key for what was in sight when it was pressed', async ({
  page,
  demo,
}) => {
  const dish = { productId: productId('Barros Luco'), unitPrice: '7900.00', quantity: 1 };
  const { order } = await placeOrder(demo, { diningMode: 'TAKEAWAY', items: [dish] });
  const stored = found(demo.state.orders.get(order.id), 'the order');
  stored.status = 'READY';
  await openAs(page, demo, `/orders/${order.id}`, 'caja@boldo.test');
  await button(page, 'Entregar').focus();
  await page.evaluate(() => {
    const busy = new MutationObserver(() => {
      if (!document.querySelector('[role=alertdialog]')) return;
      busy.disconnect();
      const work = () => {
        console.debug('busy');
        const end = performance.now() + 900;
        // Spins on purpose: a timer would leave the page free to handle the key, which has to wait
        // here for 900 ms.
        while (performance.now() < end);
      };
      // The timer set within a frame lets the question be drawn first; only then does the page
      // stall.
      requestAnimationFrame(() => setTimeout(work));
    });
    busy.observe(document.body, { childList: true, subtree: true });
  });
  const isBusy = page.waitForEvent('console', (message) => message.text() === 'busy');
  await readFirst(page);
  // Not awaited, since the press may be confirmed only after the page is free again, and the next
  // one has to fall in the busy time.
  const first = page.keyboard.press('Enter');
  await isBusy;
  // By the time the second Enter is handled, the question has been up for some 900 ms. Judged by
  // that moment it could confirm; judged by when it was pressed, it must not.
  await Promise.all([first, page.keyboard.press('Enter')]);
  await expect(page.getByRole('alertdialog')).toHaveAccessibleName('¿Entregar sin cobrar?');
  // An answer would take it away again.
  await readFirst(page);
  await expect(page.getByRole('alertdialog')).toHaveCount(1);
  expect(stored.status).toBe('READY');

  // The button takes no presses for a moment, and has the focus again afterwards.
  await page.keyboard.press('Escape');
  await expect(button(page, 'Entregar')).toBeFocused();
});
