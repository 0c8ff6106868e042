/*
 * Follows menus, plans and promotions from the screens where they are set up to the till where
 * they decide what is sold and at what price. Time is the main thread: the demo and the page each
 * have a clock, both start at the same moment, and `waitUntil` moves them on together.
 * `createMenu` and `chargeBeers` do the long walks through the sheets, and the tests then look at
 * the till before, during and after the hours in question.
 */
import type { Page } from '@playwright/test';
import { amountPaid } from '#demo/flows/pricing';
import { productId } from '#demo/seed/catalog';
import { menuId } from '#demo/seed/menus';
import type { Demo } from '#demo/startDemo';
import { openCharge } from './cart';
import { expect, loseAnswer, openAs, openSheet, press, test } from './fixtures';

/** A Thursday. The day after is a holiday. */
const TODAY = '2026-09-17';
const HOLIDAY = '2026-09-18';

const BEERS = ['Schop 500 cc', 'Cerveza artesanal'];

/**
 * The offset is written out, so the moment doesn't depend on the zone of the machine: 11:40 here
 * is 14:40 in UTC.
 */
const at = (date: string, time: string) => new Date(`${date}T${time}-03:00`);

/** People need longer for a step: a tap right after the last one counts as its second half. */
const takeTime = (page: Page) => page.clock.runFor(500);

/** Lets the time pass while the app stays open. */
async function waitUntil(page: Page, demo: Demo, moment: Date) {
  // What was drawn just now is measured first.
  await takeTime(page);
  // The demo goes first: the page's jump can set off requests at once, and they have to be
  // answered for the new time.
  demo.clock.set(moment);
  const now = await page.evaluate(() => Date.now());
  // The distance is taken from the page's own clock, which has run on since the last jump. From
  // 11:45 to 12:00:10 it is 910 000 ms. `moment` must lie ahead, as this clock doesn't go back.
  await page.clock.fastForward(moment.getTime() - now);
}

/**
 * Searched in the open sheet alone and by the exact name, so that neither the page behind it nor a
 * longer label is taken for the field.
 */
const field = (page: Page, name: string) =>
  openSheet(page).getByRole('textbox', { name, exact: true });

type NewMenu = {
  name: string;
  products: string[];
  days: string;
  start: string;
  end: string;
  /** Another menu of these hours. */
  rival?: string;
};

/**
 * Walks through the whole sheet, from the name to the products and the hours, and ends once the
 * sheet is closed. `days` completes the label of a ready choice, as in `Seleccionar Lun a Vie`, so
 * it has to be one that the sheet offers. Without `rival`, no shared hours may be reported.
 */
async function createMenu(page: Page, { name, products, days, start, end, rival }: NewMenu) {
  await press(page, 'Nuevo menú');
  // The blanks around the name have to go: the first test later looks for `Almuerzo, activo`, with
  // none before the comma.
  await field(page, 'Nombre*').fill(` ${name} `);
  // Two quick taps, of which the second must not disturb the step that follows.
  await openSheet(page).getByRole('button', { name: 'Crear y elegir productos' }).dblclick();
  for (const product of products) {
    await field(page, 'Agregar producto').fill(product.toLowerCase());
    await press(page, `Agregar ${product} al menú`);
    // The next name is typed only once this product is in the menu.
    await expect(
      openSheet(page).getByRole('button', { name: `Quitar ${product} del menú` }),
    ).toBeVisible();
  }
  await press(page, 'Disponibilidad');
  await press(page, `Seleccionar ${days}`);
  await field(page, 'Inicio').fill(start);
  await field(page, 'Fin').fill(end);
  await takeTime(page);
  // The hours are typed but not added yet. Closing now would lose them, so the sheet has to stay
  // open and say so.
  await press(page, 'Listo');
  await expect(openSheet(page).getByRole('alert')).toContainText('falta agregarlo');
  await openSheet(page)
    .getByRole('button', { name: /^Agregar en \d días$/ })
    .click();
  // Emptied fields show that the hours were taken, so the notes checked next speak of them.
  await expect(field(page, 'Inicio')).toHaveValue('');
  await expect(openSheet(page).getByText(/\d+ productos del catálogo quedan afuera/)).toBeVisible();
  // An empty list passes only if there is no such text at all, so an overlap reported without
  // reason fails as well.
  await expect(openSheet(page).getByText(/^Comparte horario con/)).toHaveText(
    rival ? [`Comparte horario con «${rival}»`] : [],
  );
  await takeTime(page);
  await press(page, 'Listo');
  await expect(openSheet(page)).toHaveCount(0);
}

/**
 * Finds the button only while it is not pressed, so it needs another menu to be chosen at that
 * moment and can't undo the choice.
 */
const chooseAllMenus = (page: Page) =>
  page.getByRole('button', { name: 'Todos', pressed: false }).click();

/**
 * The comma after the name keeps out products whose names merely begin alike. `product` goes into
 * the pattern as it is, so a name with signs like `(` or `+` would need escaping first.
 */
const sells = (page: Page, product: string) =>
  page.getByRole('button', { name: new RegExp(`^${product}, `) });

test('the lunch menu comes at twelve and goes at three, and a holiday has its own', async ({
  page,
  demo,
}) => {
  demo.clock.set(at(TODAY, '11:40'));
  await page.clock.install({ time: at(TODAY, '11:40') });
  // With no hours on Carta, and Once only on Mondays, neither of them holds on this Thursday, and
  // the till offers Barros Luco until lunch begins.
  Object.assign(demo.state.menus.get(menuId('Carta')) ?? {}, { schedules: [] });
  // Monday from 14:00 to 18:00. Lunch, from 12:00 to 15:00, shares the hour after 14:00 with it,
  // which is why `Once` is the rival below.
  const monday = { id: 'tea', dayOfWeek: 1, startMinute: 14 * 60, endMinute: 18 * 60 };
  Object.assign(demo.state.menus.get(menuId('Once')) ?? {}, { schedules: [monday] });
  await openAs(page, demo, '/catalog/menus');
  await expect(page.getByText('Catálogo completo').first()).toBeVisible();

  // One of its days is stored, and nobody hears of it.
  await loseAnswer(page, '**/schedules');
  await createMenu(page, {
    name: 'Almuerzo',
    products: ['Cazuela de vacuno', 'Pastel de choclo'],
    days: 'Lun a Vie',
    start: '12:00',
    end: '15:00',
    rival: 'Once',
  });
  const lunch = page.getByRole('button', { name: 'Almuerzo, activo, 2 productos' });
  // Two slots are shown and three are counted, which makes five for Monday to Friday: the day
  // whose answer was lost is neither missing nor there twice.
  await expect(lunch).toContainText('Lun 12:00–15:00 · Mar 12:00–15:00 · +3 franjas');

  await press(page, 'Plan de menú');
  await press(page, 'Nuevo plan');
  await press(page, 'Crear borrador');
  await expect(openSheet(page).getByRole('alert')).toHaveText('Elegí un menú.');
  await press(page, 'Menú*: Elegí un menú');
  await press(page, 'Once');
  // February has no 30th. Read leniently, this would roll over into March and be accepted.
  await field(page, 'Fecha · año-mes-día*').fill('2026-02-30');
  await field(page, 'Inicio').fill('12:00');
  await field(page, 'Fin').fill('15:00');
  await press(page, 'Crear borrador');
  await expect(openSheet(page).getByRole('alert')).toContainText('Fecha inválida');
  await field(page, 'Fecha · año-mes-día*').fill(HOLIDAY);
  await press(page, 'Crear borrador');
  const plan = page.getByRole('button', { name: /^vie 18 sep · Almuerzo/ });
  await expect(plan).toContainText('Borrador');

  // What is published is what the screen shows.
  await plan.click();
  await field(page, 'Fin').fill('16:00');
  await press(page, 'Publicar plan');
  await expect(plan).toContainText('Once · 12:00–16:00');
  await expect(plan).toContainText('Publicado');

  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await expect(sells(page, 'Barros Luco')).toBeVisible();
  // The till stays open over noon, so the new menu has to come without a reload. The ten seconds
  // make sure that the change is already due.
  await waitUntil(page, demo, at(TODAY, '12:00:10'));
  await expect(page.getByRole('button', { name: 'Almuerzo', pressed: true })).toBeVisible();
  await expect(sells(page, 'Cazuela de vacuno')).toBeVisible();
  await expect(sells(page, 'Barros Luco')).toHaveCount(0);

  // Among all products it says at once what saving would only say later.
  await chooseAllMenus(page);
  await sells(page, 'Barros Luco').click();
  await expect(page.getByText('Barros Luco no está en «Almuerzo», que rige ahora.')).toBeVisible();
  await expect(openSheet(page)).toHaveCount(0);

  // Lunch is over, and the tap that was refused before now opens the dish.
  await waitUntil(page, demo, at(TODAY, '15:00:10'));
  await sells(page, 'Barros Luco').click();
  await expect(openSheet(page)).toHaveAccessibleName('Barros Luco');

  // A Friday, when lunch would hold by its weekly hours. The published plan has to put Once in its
  // place.
  await waitUntil(page, demo, at(HOLIDAY, '12:10'));
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await expect(page.getByRole('button', { name: 'Once', pressed: true })).toBeVisible();
  await expect(sells(page, 'Cazuela de vacuno')).toHaveCount(0);
});

test('in a long menu, what was added last is in sight, and the rest is found by its name', async ({
  page,
  demo,
}) => {
  const card = demo.state.menus.get(menuId('Carta'));
  // The first product is taken out of the stored menu, so that adding it again puts it at the
  // other end of a long list.
  const [first, ...others] = card?.products ?? [];
  const [dish, other] = [first, others[0]].map(
    (entry) => demo.state.products.get(entry?.productId ?? '')?.name ?? '',
  );
  Object.assign(card ?? {}, { products: others });
  await openAs(page, demo, '/catalog/menus');
  await page.getByRole('button', { name: /^Carta, activo/ }).click();
  await press(page, 'Productos');
  const taken = (name = '') =>
    openSheet(page).getByRole('button', { name: `Quitar ${name} del menú` });
  await field(page, 'Agregar producto').fill(dish ?? '');
  await press(page, `Agregar ${dish} al menú`);
  // Being on the page is not enough here: the list has to scroll to what was added.
  await expect(taken(dish)).toBeInViewport();

  // `other` now comes first in the menu, yet it isn't drawn at all until it is searched for.
  await expect(taken(other)).toHaveCount(0);
  await field(page, 'Buscar en este menú').fill(other ?? '');
  await expect(taken(other)).toBeInViewport();
  await expect(taken(dish)).toHaveCount(0);
});

test('a night that is typed in short is added at the first press', async ({ page, demo }) => {
  await openAs(page, demo, '/catalog/menus');
  await page.getByRole('button', { name: /^Once, activo/ }).click();
  await press(page, 'Disponibilidad');
  // `22` and `2` are read as 22:00 and 02:00. The end comes before the start, so the slot runs
  // past midnight and is kept as two parts, one on Monday and one on Tuesday.
  await field(page, 'Inicio').fill('22');
  await field(page, 'Fin').fill('2');
  // What appears above the button only once the field is left would push it away from under the finger.
  await expect(openSheet(page).getByText(/^Termina al día siguiente/)).toBeVisible();
  await press(page, 'Agregar horario');
  for (const part of ['Lun 22:00–24:00', 'Mar 00:00–02:00']) {
    await expect(
      openSheet(page).getByRole('button', { name: `Quitar horario ${part}` }),
    ).toBeVisible();
  }
});

/**
 * Sells one of each beer and stops in the charge sheet, with the coupon typed in and nothing paid
 * yet. The till must be open and the beers on sale at that time, or the first tap opens no sheet.
 */
async function chargeBeers(page: Page, coupon: string) {
  for (const beer of BEERS) {
    await sells(page, beer).click();
    await press(page, 'Sí, verificado');
    await openSheet(page)
      .getByRole('button', { name: /^Agregar \$/ })
      .click();
    // The next beer can't be reached until this sheet is gone.
    await expect(openSheet(page)).toHaveCount(0);
  }
  await openCharge(page);
  await press(page, 'Opciones adicionales de cobro');
  await field(page, 'Cupón o código promocional').fill(coupon);
}

test('beers are two for one from six o’clock, with a coupon that ends with the day', async ({
  page,
  demo,
}) => {
  demo.clock.set(at(TODAY, '17:40'));
  await page.clock.install({ time: at(TODAY, '17:40') });
  const card = demo.state.menus.get(menuId('Carta'));
  const beers = BEERS.map((name) => productId(name));
  // Carta now ends at 18:00 and has no beers, so until then the till must refuse them, and from
  // then on only the new menu can offer them.
  Object.assign(card ?? {}, {
    schedules: card?.schedules.map((slot) => ({ ...slot, endMinute: 18 * 60 })),
    products: card?.products.filter((entry) => !beers.includes(entry.productId)),
  });
  await openAs(page, demo, '/catalog/menus');
  // No rival is given although Carta ends at the very minute this menu begins: hours that only
  // touch are not shared.
  await createMenu(page, {
    name: 'Noche',
    products: BEERS,
    days: 'Todos',
    start: '18:00',
    end: '00:00',
  });

  await press(page, 'Promos');
  await press(page, 'Nueva promoción');
  await press(page, 'Continuar');
  await expect(openSheet(page).getByRole('alert')).toHaveText('El nombre es obligatorio');
  await field(page, 'Nombre*').fill('2x1 en cervezas');
  await press(page, 'Compra y recibe');
  // A comma alone is no number yet.
  await field(page, 'Descuento al regalo (100% = gratis)').fill(',');
  await field(page, 'Descuento al regalo (100% = gratis)').fill('100');
  await takeTime(page);
  await press(page, 'Continuar');
  // Both beers go into both groups, so that one of each already makes a pair: one is bought, the
  // other is given.
  for (const group of [
    'Productos que compra el cliente',
    'Productos que recibe con el beneficio',
  ]) {
    for (const beer of BEERS) {
      await openSheet(page)
        .getByRole('group', { name: group })
        .getByRole('button', { name: 'Agregar producto' })
        .click();
      await press(page, beer);
    }
  }
  await takeTime(page);
  await press(page, 'Continuar');
  await field(page, 'Desde (AAAA-MM-DD)').fill(TODAY);
  await takeTime(page);
  // If both taps created a promotion, the search below would find two buttons and fail.
  await openSheet(page).getByRole('button', { name: 'Crear promoción' }).dblclick();
  const promotion = page.getByRole('button', { name: /^2x1 en cervezas/ });
  await expect(promotion).toContainText('2x1');
  await promotion.click();
  await press(page, 'Vigencia');
  await field(page, 'Nuevo código').fill('salud');
  // As with a menu's hours, a code that is typed but not added must hold up the saving.
  await press(page, 'Guardar cambios');
  await expect(openSheet(page).getByRole('alert')).toContainText('falta agregarlo');
  // One day is enough for a coupon.
  for (const name of ['Desde (AAAA-MM-DD)', 'Hasta (AAAA-MM-DD)']) {
    // The promotion has dates under the same labels; those of the new code come last.
    await field(page, name).last().fill(TODAY);
  }
  await press(page, 'Agregar código');
  await expect(openSheet(page).getByText('SALUD', { exact: true })).toBeVisible();
  await press(page, 'Guardar cambios');
  await expect(openSheet(page)).toHaveCount(0);

  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await chooseAllMenus(page);
  await press(page, 'Cervezas y copas');
  await sells(page, 'Schop 500 cc').click();
  await expect(page.getByText('Schop 500 cc no está en «Carta», que rige ahora.')).toBeVisible();
  await waitUntil(page, demo, at(TODAY, '18:00:10'));
  await chargeBeers(page, 'salud');
  await expect(openSheet(page).getByText('Cupón aplicado · − $3.900')).toBeVisible();
  await press(page, 'Exacto');
  // The two beers cost $8.400 together. The cheaper one, at $3.900, is free, which leaves $4.500.
  await openSheet(page).getByRole('button', { name: 'Cobrar · $4.500' }).click();
  await expect(openSheet(page)).toHaveCount(0);
  const [sale] = [...demo.state.orders.values()];
  expect(sale && amountPaid(sale).toNumber()).toBe(4500);

  // The night menu holds on all days, so the beers are still on sale. The coupon's last day was
  // yesterday, so the full $8.400 is due.
  await waitUntil(page, demo, at(HOLIDAY, '18:10'));
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await chargeBeers(page, 'salud');
  await expect(openSheet(page).getByText('El cupón venció.')).toBeVisible();
  await expect(openSheet(page).getByRole('button', { name: 'Cobrar · $8.400' })).toBeVisible();
});
