import type { Locator, Page } from '@playwright/test';
import { productId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import type { Demo } from '#demo/startDemo';
import {
  centerOf,
  expect,
  openScreen,
  openSheet,
  press,
  readFirst,
  storeSession,
  storeTexts,
  switchAwayAndBack,
  test,
} from './fixtures';
import { placeOrder } from './sell';

const STEPS = 30;

type Point = { x: number; y: number };

const tableNamed = (page: Page, code: string) =>
  page.getByRole('button', { name: new RegExp(`^Mesa ${code},`) });

async function middleOf(control: Locator): Promise<Point> {
  const box = await control.boundingBox();
  if (!box) throw new Error('It is not on the screen.');
  return { x: Math.round(box.x + box.width / 2), y: Math.round(box.y + box.height / 2) };
}

/** A table that is held for a moment looks as if it were lifted. */
const isLifted = (table: Locator) => expect(table.locator('..')).toHaveCSS('opacity', '0.85');

type Swipe = { held?: Locator; steps?: number };

/** Fingers that come down, move in small steps and are lifted. */
async function swipe(page: Page, from: Point[], to: Point[], { held, steps = STEPS }: Swipe = {}) {
  const browser = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: Point[]) =>
    browser.send('Input.dispatchTouchEvent', { type, touchPoints });
  for (const [index] of from.entries()) await touch('touchStart', from.slice(0, index + 1));
  if (held) await isLifted(held);
  for (let step = 1; step <= steps; step++) {
    const between = (start: number, end = start) => start + ((end - start) * step) / steps;
    await touch(
      'touchMove',
      from.map(({ x, y }, index) => ({ x: between(x, to[index]?.x), y: between(y, to[index]?.y) })),
    );
  }
  await touch('touchEnd', []);
}

/** Answers the button that tells how large the floor is drawn. */
async function openPlan(page: Page, demo: Demo) {
  await storeSession(page, demo, 'duena@boldo.test');
  await storeTexts(page, { 'kova.tables.view.v1': 'plan' });
  await openScreen(page, '/pos-tables');
  return page.getByRole('button', { name: /^Zoom \d+ por ciento/ });
}

test('the floor plan follows fingers, and tables open and move on it', async ({ page, demo }) => {
  const zoom = await openPlan(page, demo);
  const table = tableNamed(page, 'T2');
  // The screen slides in, and the floor with it.
  await centerOf(table);
  const opened = await zoom.innerText();
  // Small enough for all tables, a phone's plan couldn't be read.
  expect(Number.parseInt(opened, 10)).toBeGreaterThanOrEqual(85);

  const start = await middleOf(table);
  const fingers = (gap: number) => [-gap, gap].map((way) => ({ x: start.x + way, y: start.y }));
  // A busy browser hears of the whole way at once, one finger after the other.
  await swipe(page, fingers(20), fingers(90), { steps: 1 });
  await expect(zoom).not.toHaveText(opened);
  // Upwards the floor is lower than a phone, and stays in its middle.
  await expect.poll(async () => Math.abs((await middleOf(table)).x - start.x)).toBeLessThan(8);
  const zoomed = await middleOf(table);

  await swipe(page, [zoomed], [{ x: zoomed.x - 50, y: zoomed.y }]);
  expect((await middleOf(table)).x).toBeLessThan(zoomed.x - 30);
  await expect(openSheet(page)).toBeHidden();

  await press(page, 'Encuadrar todas las mesas');
  await expect(tableNamed(page, '6')).toBeInViewport({ ratio: 0.9 });
  await table.tap();
  await expect(openSheet(page)).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(openSheet(page)).toBeHidden();
  const whole = await zoom.innerText();
  await readFirst(page);
  await table.press('Enter');
  await press(page, 'Tomar pedido');
  await expect(page).toHaveURL(/\/pos$/);
  await page.goBack();
  await expect(zoom).toHaveText(whole);

  await press(page, 'Editar mesas y salón');
  await expect(page.getByText('Las posiciones se guardan automáticamente')).toBeVisible();
  const stored = demo.state.tables.get(tableId('T2'));
  const before = { x: stored?.positionX, y: stored?.positionY };
  const [x, y] = await centerOf(table);
  const held = { x, y };
  const below = { x: x + 10, y: y + 60 };
  await swipe(page, [held], [below], { held: table });
  const dropped = await table.boundingBox();
  await expect.poll(() => stored?.positionY).toBeGreaterThan(Number(before.y) + 40);
  await expect(page.getByText('Las posiciones se guardan automáticamente')).toBeVisible();
  expect(await table.boundingBox()).toEqual(dropped);
});

/** Presses a button of the floor after so much other work that the next frame is long overdue. */
const pressWhenBusy = (button: Locator) =>
  button.evaluate(async (element: HTMLElement) => {
    await new Promise(requestAnimationFrame);
    requestAnimationFrame(() => undefined);
    await new Promise((resolve) => setTimeout(resolve, 30));
    const end = performance.now() + 1500;
    while (performance.now() < end);
    element.click();
  });

test('the floor keeps still under a hand, and a busy device fits it again', async ({
  page,
  demo,
}) => {
  await page.emulateMedia({ reducedMotion: 'no-preference' });
  const zoom = await openPlan(page, demo);
  await press(page, 'Editar mesas y salón');
  await expect(page.getByText('Las posiciones se guardan automáticamente')).toBeVisible();
  const table = tableNamed(page, 'T2');
  // The floor glides to its new place while the bar above it appears.
  const [x, y] = await centerOf(table);
  await page.mouse.move(x, y);
  await page.mouse.wheel(0, -2000);
  await expect(zoom).toHaveText('250%');

  // Its middle goes out of sight, and the rest is held.
  const floorLeft = (await page.getByPlaceholder('Buscar mesa…').boundingBox())?.x ?? 0;
  await page.mouse.move(x + 40, y);
  await page.mouse.down();
  // The mouse itself stays on the page: a busy browser may lose where a button is released outside.
  await page.mouse.move(floorLeft + 10, y, { steps: STEPS });
  await page.mouse.up();
  const before = await middleOf(table);
  expect(before.x).toBeLessThan(floorLeft);
  await page.mouse.move(floorLeft + 40, before.y);
  await page.mouse.down();
  await isLifted(table);
  expect(await middleOf(table)).toEqual(before);

  // Meanwhile a colleague deletes a table and seats guests at another one.
  Object.assign(demo.state.tables.get(tableId('T5')) ?? {}, { deletedAt: '2026-05-08T20:00:00Z' });
  const water = { productId: productId('Agua mineral'), unitPrice: '1790.00', quantity: 2 };
  await placeOrder(demo, { diningMode: 'DINE_IN', tableId: tableId('1'), items: [water] });
  await switchAwayAndBack(page);
  await expect(tableNamed(page, 'T5')).toBeHidden();
  await page.mouse.move(floorLeft + 60, before.y, { steps: 5 });
  await expect.poll(() => middleOf(table)).toEqual({ x: before.x + 20, y: before.y });
  await page.mouse.up();

  await pressWhenBusy(page.getByRole('button', { name: 'Encuadrar todas las mesas' }));
  await expect(zoom).not.toHaveText('250%');
});
