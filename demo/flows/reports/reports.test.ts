/*
 * Runs the reports against a started demo over HTTP and checks that their figures agree with one
 * another and with amounts worked out by hand. Orders are placed and paid through the helpers of
 * the seed, or through the API, and then the reports are fetched as the owner would see them. The
 * tests share one demo: its clock and state carry over from test to test, so those that need a
 * known start reset it first. Moving the clock decides on which business day a sale or payment
 * falls.
 */
import { Decimal } from 'decimal.js';
import { reportRows } from '@/core/navigation/reports';
import type { BranchSettings } from '@/domain/branches/types';
import type { SessionPaymentBreakdown } from '@/domain/open-till/types';
import type { HomeSummary } from '@/domain/reports/homeSummaryQuery';
import type { CashierPerformanceReport } from '@/domain/reports/useCashierPerformance';
import type { MarginReport } from '@/domain/reports/useMarginReport';
import type { OverviewReport } from '@/domain/reports/useOverview';
import type { PaymentsSummaryReport } from '@/domain/reports/usePaymentsSummary';
import type { ProductPerformanceReport } from '@/domain/reports/useProductPerformance';
import type { RefundsDiscountsReport } from '@/domain/reports/useRefundsDiscounts';
import type { SalesTrendReport } from '@/domain/reports/useSalesTrend';
import type { ZReport } from '@/domain/reports/useZReport';
import { newId } from '../../engine/ids';
import type { Order, Payment } from '../../records/sales';
import { BRANCHES, RESTAURANT } from '../../seed/businesses';
import { optionId, paymentMethodId, variantId } from '../../seed/catalog';
import { itemId } from '../../seed/inventory';
import { memberId, SAMPLE_PASSWORD } from '../../seed/people';
import { orderAt, payInCash, receive } from '../../seed/staff';
import { SAMPLE_TILL } from '../../seed/tills';
import { type Demo, startDemo } from '../../startDemo';
import { put } from '../../state';
import { placeOnlineOrder } from '../guests';
import { moveOrder } from '../orderBook';
import { balanceOf } from '../pricing';
import { csvOf } from './spreadsheet';

/**
 * Shared by the tests in the order in which they stand. The first one leaves a closed till and
 * another start of the day behind.
 */
let demo: Demo;
beforeAll(async () => {
  // Half past eleven in the evening in Chile, and already the next day in Greenwich.
  demo = await startDemo({ startAt: new Date('2025-03-02T02:30:00Z') });
});
afterAll(() => demo.close());

/**
 * Logs in anew for each call, first without a token and then with the one it was given. Every
 * request is for the center branch.
 */
async function answerTo(path: string, body?: object): Promise<Response> {
  // The content decides the method: even an empty object is truthy and makes a POST, which is why
  // steps without data are called with {}.
  const send = (to: string, content?: object, token = '') =>
    fetch(`${demo.apiUrl}/${to}`, {
      method: content ? 'POST' : 'GET',
      headers: { Authorization: `Bearer ${token}`, 'X-Branch-Id': BRANCHES.center },
      body: content && JSON.stringify(content),
    });
  const login = { email: 'duena@boldo.test', password: SAMPLE_PASSWORD };
  const { accessToken } = await (await send('auth/login', login)).json();
  return send(path, body, accessToken);
}

/**
 * Doesn't look at the status, so an answer that reports an error comes back as a body that a test
 * can match.
 */
const call = async <Answer>(path: string, body?: object): Promise<Answer> =>
  (await answerTo(path, body)).json();

/**
 * The leading 0 lets an empty list come to '0.00'. Two decimals match the way in which the API
 * writes amounts, so that they can be compared as text.
 */
const sum = (amounts: (string | number)[]) => Decimal.sum(0, ...amounts).toFixed(2);

it('every report of a day, and the closing of its till, tell of the same money', async () => {
  // The one sale before midnight, at 23:30 in Chile. The last check of this test depends on it.
  payInCash(demo, orderAt(demo, null, [['Completo italiano', 2]]));
  // The night goes on, and its day with it.
  demo.clock.set(new Date('2025-03-02T03:40:00Z'));
  const table = orderAt(demo, '2', [
    ['Pastel de choclo', 2],
    ['Jugo natural', 3],
  ]);
  // A third off leaves categories that don't divide evenly.
  await call(`pos-orders/${table.id}/adjustments`, {
    type: 'DISCOUNT',
    mode: 'PERCENT',
    value: 33,
  });
  // Part is paid by debit card and the rest in cash, so that one order shows up under two tenders.
  receive(demo, table, 'Débito', '10000.00');
  const [card] = table.payments;
  // The tip is written straight onto the stored payment. It is no part of the sales, but the till
  // has collected it.
  if (card) card.tip = '1500.00';
  receive(demo, table, 'Efectivo');
  moveOrder(demo, table, 'COMPLETED');
  // Money that went back was sold, and is told of apart.
  const wrong = orderAt(demo, null, [['Espresso', 1]]);
  // Paid first, as there must be money to give back. It still counts among the sales below.
  payInCash(demo, wrong);
  await call(`pos-orders/${wrong.id}/payments/refund-order`, {
    strategy: 'SINGLE',
    refundMethodId: paymentMethodId('Efectivo'),
    reason: 'Llegó frío',
  });
  // More taken off than there was to pay.
  const gift = orderAt(demo, null, [['Espresso', 1]]);
  const off = (value: number) => ({ type: 'DISCOUNT', mode: 'PERCENT', value });
  // 80 per cent off the order and 70 off its one item ask for more than the price. This is what
  // makes the sharing out of discounts by reason stop at what was left.
  await call(`pos-orders/${gift.id}/adjustments`, off(80));
  const orderItemId = gift.items[0]?.id;
  await call(`pos-orders/${gift.id}/adjustments`, { ...off(70), orderItemId });
  // Nothing is left to pay, so the order is completed without a payment and counts as a sale of 0.
  moveOrder(demo, gift, 'COMPLETED');
  const web = placeOnlineOrder(demo, {
    items: [{ product: 'Barros Luco' }],
    paymentStatus: 'PAID',
  });
  // Turns the paid web order into a sale of the branch. No cash or card of the house is involved.
  await call(`online-orders/${web.id}/convert`, {});
  // Neither of these is a sale, or not yet.
  const open = orderAt(demo, '4', [['Espresso', 1]]);
  // Cancelled at once, while the other one stays open until the till is to be closed.
  moveOrder(demo, orderAt(demo, null, [['Espresso', 1]]), 'CANCELLED');

  const day = 'dateFrom=2025-03-01&dateTo=2025-03-01';
  const trend = await call<SalesTrendReport>(`reports/sales-trend?${day}`);
  const payments = await call<PaymentsSummaryReport>(`reports/payments-summary?${day}`);
  const till = await call<SessionPaymentBreakdown>(`pos-sessions/${SAMPLE_TILL}/payment-breakdown`);
  const { total = '', orderCount } = trend.totals;
  // The clock already shows March 2, at 00:40, but the business day is still that of March 1.
  expect(await call('home/summary')).toMatchObject({ date: '2025-03-01', salesToday: { total } });
  // The cash sale, the table, the refunded coffee, the gift and the web order. The open and the
  // cancelled one are missing.
  expect(orderCount).toBe(5);
  // Whichever way the sales are split up, no peso may be lost or counted twice, in spite of the 33
  // per cent that leaves uneven parts.
  expect(sum(trend.points.map((point) => point.total))).toBe(total);
  expect(sum(trend.byChannel.map((channel) => channel.total))).toBe(total);
  expect(sum(trend.byCategory.map((category) => category.total))).toBe(total);
  // Money paid equals money sold here because each sale was paid in full on the same day and the
  // refund isn't subtracted.
  expect(payments).toMatchObject({ totalAmount: total, totalTips: '1500.00' });
  expect(sum(payments.methods.map((method) => method.totalAmount))).toBe(total);
  // The till counts the tip along with the sales, while payments-summary keeps the two apart.
  expect(till.totalCollected).toBe(sum([total, payments.totalTips]));
  expect(sum(till.items.map((item) => item.total))).toBe(till.totalCollected);

  const settings = demo.state.branches.get(BRANCHES.center)?.settings ?? {};
  const shares = async (mode: BranchSettings['tipsDistributionMode']) => {
    // Changes the settings that the running demo reads, so the next request already goes by the
    // new mode.
    settings.tipsDistributionMode = mode;
    const { tipsByStaff } = await call<PaymentsSummaryReport>(`reports/payments-summary?${day}`);
    return tipsByStaff.map(({ amount }) => Number(amount));
  };
  expect(await shares('NONE')).toEqual([]);
  // Just one payment had a tip, and shares of 0 are left out, so a single person is listed.
  expect(await shares('INDIVIDUAL')).toEqual([1500]);
  // The waiter, the cashier, the cook, and the owner, who took in the web order.
  expect(await shares('POOLED')).toEqual([375, 375, 375, 375]);

  const refunds = await call<RefundsDiscountsReport>(`reports/refunds-discounts?${day}`);
  // Holds only because the discounts of the gift are cut to what there was to take off.
  expect(sum(refunds.discountsByReason.map(({ amount }) => amount))).toBe(refunds.discountTotal);
  const cashiers = await call<CashierPerformanceReport>(`reports/cashier-performance?${day}`);
  expect(cashiers).toMatchObject({ totalSales: total, totalRefunds: refunds.refundTotal });
  // The sales of the web order must fall to somebody too, or the rows would come to less than the
  // total.
  expect(sum(cashiers.rows.map(({ salesTotal }) => salesTotal))).toBe(total);
  // The owner gave it back, out of the cashier's till.
  expect(cashiers.rows.filter(({ refundTotal }) => Number(refundTotal))).toMatchObject([
    { userId: memberId('duena@boldo.test'), refundTotal: refunds.refundTotal },
  ]);

  // There is no such report while the till is open, so this has to be checked before the closing
  // below.
  expect(await call('reports/z-report?date=2025-03-01')).toMatchObject({ statusCode: 404 });
  moveOrder(demo, open, 'CANCELLED');
  await call(`pos-sessions/${SAMPLE_TILL}/close`, { countedCash: 60000 });
  const closing = await call<ZReport>('reports/z-report?date=2025-03-01');
  expect(closing).toMatchObject({ totalSales: total, orderCount, countedCash: '60000.00' });
  // The closing lists its amounts without the tip, and so they come to the sales alone.
  expect(sum(closing.paymentBreakdown.map(({ amount }) => amount))).toBe(total);

  // Where days begin at midnight, only the first sale was on that day.
  Object.assign(demo.state.branches.get(BRANCHES.center)?.settings ?? {}, {
    businessDayStartHour: 0,
  });
  expect(await call(`reports/sales-trend?${day}`)).toMatchObject({ totals: { orderCount: 1 } });
});

it('a line keeps its price and a payment its day, and no margin comes from an unknown cost', async () => {
  // Undoes the closed till and the day that starts at midnight, both left by the test before.
  demo.reset();
  // Sets the clock by the hour in Chile, given as an offset of three hours, so that tests needn't
  // reckon in UTC.
  const evening = (day: number, hour = 20) =>
    demo.clock.set(new Date(`2025-03-0${day}T${hour}:00:00-03:00`));
  const sellOne = (product: string) => payInCash(demo, orderAt(demo, null, [[product, 1]]));
  // Sold an hour before the time at which the overview is asked for a day later, so it belongs to
  // the comparison.
  evening(4, 19);
  sellOne('Espresso');
  evening(4);
  const order = orderAt(demo, '2', [
    ['Cazuela de vacuno', 1],
    ['Pastel de choclo', 1],
    ['Bebida retornable 1,25 L', 1],
  ]);
  // Set on the stored order itself, to see the delivery as a category of its own in the trend.
  order.deliveryFee = '2000.00';
  await call(`pos-orders/${order.id}/adjustments`, {
    type: 'DISCOUNT',
    mode: 'PERCENT',
    value: 50,
    orderItemId: order.items[0]?.id,
  });
  // The surcharge is asked for first, as it raises the balance. Read before that, the balance
  // would leave the surcharge unpaid. Without a part, the whole of it is paid.
  const payByCredit = async (part?: number) => {
    const paying = { paymentMethodId: paymentMethodId('Crédito') };
    await call(`pos-orders/${order.id}/payment-surcharge`, paying);
    const payments = `pos-orders/${order.id}/payments`;
    const amount = part ?? balanceOf(order).toNumber();
    const { id } = await call<Payment>(payments, { ...paying, amount, offlineId: newId() });
    await call(`${payments}/${id}/complete`, {});
  };
  // Leaves the order owed in part overnight: its payments fall on two days, but its sale on the
  // day of the last one.
  await payByCredit(5000);
  evening(4, 22);
  // Sold at 22 h, after the hour up to which yesterday is compared, so it must not lower the
  // change.
  sellOne('Barros Luco');
  evening(5);
  await payByCredit();

  const on = (day: number) => `dateFrom=2025-03-0${day}&dateTo=2025-03-0${day}`;
  const paidOn = async (day: number) => {
    const { totalAmount, totalSurcharge } = await call<PaymentsSummaryReport>(
      `reports/payments-summary?${on(day)}`,
    );
    return [Number(totalAmount), Number(totalSurcharge)];
  };
  // 5000 of the table, 1990 for the Espresso and 7900 for the Barros Luco, with the first
  // surcharge of 500 inside the 5000.
  expect(await paidOn(4)).toEqual([5000 + 1990 + 7900, 500]);
  // The goods, deposit and delivery come to 19350 and the two surcharges to 1000. Of these 20350,
  // 5000 were paid the day before.
  expect(await paidOn(5)).toEqual([15_350, 500]);

  const { totals, byCategory } = await call<SalesTrendReport>(`reports/sales-trend?${on(5)}`);
  // The whole order counts on the 5th, also the 5000 that came in on the 4th.
  expect(totals).toMatchObject({ total: '20350.00', orderCount: 1 });
  // The halved Cazuela and the full Pastel make up the first group. With drinks, delivery, both
  // surcharges and the deposit, the parts come to 20350 again.
  expect(byCategory.map(({ categoryName, total }) => [categoryName, Number(total)])).toEqual([
    ['Platos de fondo', 4450 + 9900],
    ['Bebidas', 2500],
    ['Envíos', 2000],
    ['Recargos', 1000],
    ['Depósito envases', 500],
  ]);
  const { top } = await call<ProductPerformanceReport>(`reports/product-performance?${on(5)}`);
  expect(top).toContainEqual(
    expect.objectContaining({ productName: 'Cazuela de vacuno', revenue: '4450.00' }),
  );
  // The file has every product, also those that nobody bought.
  const file = await (
    await answerTo(`reports/product-performance/export?${on(5)}&format=csv`)
  ).text();
  // Cuts off the heading and the empty piece that the line break at the end leaves behind.
  const rows = file.split('\r\n').slice(1, -1);
  expect(rows[0]).toMatch(/^Pastel de choclo;1;9900;/);
  // Far beyond the 10 that the report shows by default, so the file isn't cut to that limit.
  expect(rows.length).toBeGreaterThan(30);

  // Both look back to yesterday at eight.
  const { salesToday } = await call<HomeSummary>('home/summary');
  const { kpis } = await call<OverviewReport>(`reports/overview?${on(5)}`);
  expect(kpis[0]?.deltaPct).toBe(String(salesToday?.deltaVsYesterdayPct));
  // From 1990 to 20350 is 18360 more, or 922.6 per cent. With the 7900 of 22 h counted in, it
  // would be about 105.8.
  expect(salesToday?.deltaVsYesterdayPct).toBe(922.6);

  const marginOn = (day: number) =>
    call<MarginReport>(`reports/margin?${on(day)}&groupBy=category`);
  const { totals: earned, coverage, rows: categories } = await marginOn(5);
  // Of the three goods, the Pastel alone has a known cost, so nothing but its 9900 counts as
  // revenue here.
  expect(earned).toMatchObject({ revenue: '9900.00' });
  // The goods came to 4450 + 9900 + 2500 = 16850, of which 9900 is 58.8 per cent. Delivery,
  // surcharges and deposit don't enter into it.
  expect(coverage).toEqual({ linesMissingCost: 2, costCoveragePct: '58.8' });
  // One category can hold both kinds: the Pastel makes its margin, while the halved Cazuela is
  // told of as revenue of unknown cost.
  expect(categories[0]).toMatchObject({ name: 'Platos de fondo', revenueMissingCost: '4450.00' });
  // Given back whole, it was never earned, and neither is its cost.
  const giveBack = ({ id }: Pick<Order, 'id'>) =>
    call(`pos-orders/${id}/payments/refund-order`, { strategy: 'MIRROR', reason: 'Llegó frío' });
  await giveBack(order);
  // Sale and refund fall on the same day here, so they cancel each other out in revenue and in
  // cost.
  expect((await marginOn(5)).totals).toMatchObject({ revenue: '0.00', cogs: '0.00' });
  // On a day on which more goes back than comes in, a loss is no gain in per cent.
  const pie = orderAt(demo, null, [['Pastel de choclo', 1]]);
  // Paid on the 5th and given back on the 6th, so that the 6th has a refund without a sale.
  payInCash(demo, pie);
  evening(6);
  await giveBack(pie);
  // The margin is negative as well as the revenue, and dividing one by the other would give a
  // positive share.
  expect((await marginOn(6)).totals).toMatchObject({ revenue: '-9900.00', marginPct: null });
  evening(7);
  // The only sale of that day has no known cost, so the margin is unknown and not 0.
  sellOne('Cazuela de vacuno');
  const { kpis: figures } = await call<OverviewReport>(`reports/overview?${on(7)}`);
  expect(figures.find(({ key }) => key === 'margin')?.value).toBe('—');
});

/**
 * Asks for March 1, the business day on which the demo starts. The tests that use it sell after a
 * reset and don't move the clock.
 */
async function cogsOf() {
  const { totals } = await call<MarginReport>(
    'reports/margin?dateFrom=2025-03-01&dateTo=2025-03-01',
  );
  return Number(totals.cogs);
}

it('a combo costs what its parts do, and the bag that it comes in', async () => {
  demo.reset();
  const { state } = demo;
  // Nothing but the salad.
  for (const group of state.bundleItemGroups.values()) group.minSelect = 0;
  // Gives the salad a round cost, so that the combo's cost can be told at a glance.
  Object.assign(state.variants.get(variantId('Ensalada chilena')) ?? {}, { cost: '500.00' });
  payInCash(demo, orderAt(demo, null, [['Colación', 2]]));
  // Two combos with one salad each: 2 × 500.
  expect(await cogsOf()).toBe(1000);
  // Puts one bread roll into the recipe of the combo's own variant, beside what its parts cost. No
  // waste is added, so each combo takes exactly one.
  put(state.recipeLines, {
    id: newId(),
    tenantId: RESTAURANT,
    variantId: variantId('Colación'),
    inventoryItemId: itemId('Pan frica'),
    quantityRequired: '1',
    wasteFactor: '0',
  });
  // Comes to 1560 for the order that was already paid: the cost follows the recipes as they are
  // when the report is read.
  expect(await cogsOf()).toBe(1000 + 2 * 280);
});

it('what extras take from the stock lowers the margin', async () => {
  demo.reset();
  const { state } = demo;
  const modifierOptionId = optionId('Agregados', 'Palta');
  payInCash(demo, orderAt(demo, null, [['Barros Luco', 2, ['Agregados', 'Palta']]]));
  // Taken before the extra has a recipe, so it holds the cost of the two sandwiches alone and no
  // price needs to be written down here.
  const plain = await cogsOf();
  const avocado = [...state.inventoryItems.values()].find(({ name }) => name === 'Palta');
  const portion = { id: newId(), tenantId: RESTAURANT, modifierOptionId, quantityRequired: '0.1' };
  state.optionRecipes.set(portion.id, { ...portion, inventoryItemId: avocado?.id ?? '' });
  // A tenth of a unit of avocado costs 490, once for each of the two sandwiches.
  expect(await cogsOf()).toBe(plain + 2 * 490);
  Object.assign(avocado ?? {}, { unitCost: null });
  // One ingredient of unknown cost makes that of the whole line unknown. The line then drops out
  // entirely, and the known part isn't counted either.
  expect(await cogsOf()).toBe(0);
});

it('no branch is told to sell more of what only others offer', async () => {
  demo.reset();
  // Asks for both directions, as neverSold is empty otherwise. Nothing is sold in this test, so
  // products on sale are expected in the list.
  const readUnsold = async () => {
    const day = 'dateFrom=2025-03-01&dateTo=2025-03-01';
    const { neverSold } = await call<ProductPerformanceReport>(
      `reports/product-performance?${day}&direction=both`,
    );
    return neverSold.map(({ productName }) => productName);
  };
  // Takes the product off at the beach branch. The requests are for the center, whose list must
  // not change by it.
  const price = put(demo.state.branchPrices, {
    id: newId(),
    tenantId: RESTAURANT,
    variantId: variantId('Barros Luco'),
    locationId: BRANCHES.beach,
    price: '6900.00',
    isAvailable: false,
  });
  const unsold = await readUnsold();
  expect(unsold).toContain('Barros Luco');
  // A new id adds a second row for the center instead of replacing the one of the beach.
  put(demo.state.branchPrices, { ...price, id: newId(), locationId: BRANCHES.center });
  // Compares the whole list, so that the one product goes and the others stay in their order.
  expect(await readUnsold()).toEqual(unsold.filter((name) => name !== 'Barros Luco'));
});

// Text that starts like a formula gets an apostrophe in front, and a cell with quotes or a
// semicolon is put in quotes, with inner ones doubled. A negative number stays a number and takes
// a decimal comma, while the text '-5 grados' gets the apostrophe.
it.each([
  ['=HYPERLINK("http://x")', `"'=HYPERLINK(""http://x"")"`],
  ['-5 grados', "'-5 grados"],
  ['Café; con leche', '"Café; con leche"'],
  [-1.5, '-1,5'],
])('a spreadsheet shows %s, and runs none of it', (cell, written) => {
  // The mark at the start tells spreadsheets that the file is UTF-8, and even the last row ends in
  // a line break.
  expect(csvOf([[cell]])).toBe(`\uFEFF${written}\r\n`);
});

// Reports without a file give an empty list, which flatMap leaves out, so no test is made for
// them.
it.each(reportRows.flatMap(({ file }) => file?.path ?? []))('builds a file of %s', async (path) => {
  const answer = await answerTo(
    `reports/${path}/export?dateFrom=2025-03-01&dateTo=2025-03-01&format=csv`,
  );
  // Checks that a file can be built at all; what is in it is left to the tests above.
  expect(answer.status).toBe(200);
});
