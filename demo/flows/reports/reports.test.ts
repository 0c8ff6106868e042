import { Decimal } from 'decimal.js';
import type {
  CashierPerformanceReport,
  PaymentsSummaryReport,
  RefundsDiscountsReport,
  SalesTrendReport,
  ZReport,
} from '@/domain/reports/types';
import type { SessionPaymentBreakdown } from '@/domain/till/types';
import { BRANCHES } from '../../seed/businesses';
import { paymentMethodId } from '../../seed/catalog';
import { SAMPLE_PASSWORD } from '../../seed/people';
import { orderAt, payInCash, receive } from '../../seed/staff';
import { SAMPLE_TILL } from '../../seed/tills';
import { type Demo, startDemo } from '../../startDemo';
import { placeOnlineOrder } from '../guests';
import { moveOrder } from '../orderBook';
import { csvOf } from './spreadsheet';

let demo: Demo;
beforeAll(async () => {
  // Half past eleven in the evening in Chile, and already the next day in Greenwich.
  demo = await startDemo({ startAt: new Date('2025-03-02T02:30:00Z') });
});
afterAll(() => demo.close());

async function call<Answer>(path: string, body?: object): Promise<Answer> {
  const send = (to: string, content?: object, token = '') =>
    fetch(`${demo.apiUrl}/${to}`, {
      method: content ? 'POST' : 'GET',
      headers: { Authorization: `Bearer ${token}`, 'X-Branch-Id': BRANCHES.center },
      body: content && JSON.stringify(content),
    });
  const login = { email: 'duena@boldo.test', password: SAMPLE_PASSWORD };
  const { accessToken } = await (await send('auth/login', login)).json();
  return (await send(path, body, accessToken)).json();
}

const sum = (amounts: (string | number)[]) => Decimal.sum(0, ...amounts).toFixed(2);

it('every report of a day, and the closing of its till, tell of the same money', async () => {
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
  receive(demo, table, 'Débito', '10000.00');
  const [card] = table.payments;
  if (card) card.tip = '1500.00';
  receive(demo, table, 'Efectivo');
  moveOrder(demo, table, 'COMPLETED');
  // Money that went back was sold, and is told of apart.
  const wrong = orderAt(demo, null, [['Espresso', 1]]);
  payInCash(demo, wrong);
  await call(`pos-orders/${wrong.id}/payments/refund-order`, {
    strategy: 'SINGLE',
    refundMethodId: paymentMethodId('Efectivo'),
    reason: 'Llegó frío',
  });
  // More taken off than there was to pay.
  const gift = orderAt(demo, null, [['Espresso', 1]]);
  await call(`pos-orders/${gift.id}/adjustments`, { type: 'DISCOUNT', mode: 'PERCENT', value: 80 });
  await call(`pos-orders/${gift.id}/adjustments`, { type: 'DISCOUNT', mode: 'PERCENT', value: 70 });
  moveOrder(demo, gift, 'COMPLETED');
  const web = placeOnlineOrder(demo, {
    items: [{ product: 'Barros Luco' }],
    paymentStatus: 'PAID',
  });
  await call(`online-orders/${web.id}/convert`, {});
  // Neither of these is a sale, or not yet.
  const open = orderAt(demo, '4', [['Espresso', 1]]);
  moveOrder(demo, orderAt(demo, null, [['Espresso', 1]]), 'CANCELLED');

  const day = 'dateFrom=2025-03-01&dateTo=2025-03-01';
  const trend = await call<SalesTrendReport>(`reports/sales-trend?${day}`);
  const payments = await call<PaymentsSummaryReport>(`reports/payments-summary?${day}`);
  const till = await call<SessionPaymentBreakdown>(`pos-sessions/${SAMPLE_TILL}/payment-breakdown`);
  const { total = '', orderCount } = trend.totals;
  expect(await call('home/summary')).toMatchObject({ date: '2025-03-01', salesToday: { total } });
  expect(orderCount).toBe(5);
  expect(sum(trend.points.map((point) => point.total))).toBe(total);
  expect(sum(trend.byChannel.map((channel) => channel.total))).toBe(total);
  expect(sum(trend.byCategory.map((category) => category.total))).toBe(total);
  expect(payments).toMatchObject({ totalAmount: total, totalTips: '1500.00' });
  expect(sum(payments.methods.map((method) => method.totalAmount))).toBe(total);
  expect(till.totalCollected).toBe(sum([total, payments.totalTips]));
  expect(sum(till.items.map((item) => item.total))).toBe(till.totalCollected);

  const refunds = await call<RefundsDiscountsReport>(`reports/refunds-discounts?${day}`);
  expect(sum(refunds.discountsByReason.map(({ amount }) => amount))).toBe(refunds.discountTotal);
  const cashiers = await call<CashierPerformanceReport>(`reports/cashier-performance?${day}`);
  expect(cashiers).toMatchObject({ totalSales: total, totalRefunds: refunds.refundTotal });
  expect(sum(cashiers.rows.map(({ salesTotal }) => salesTotal))).toBe(total);
  expect(sum(cashiers.rows.map(({ refundTotal }) => refundTotal))).toBe(refunds.refundTotal);

  expect(await call('reports/z-report?date=2025-03-01')).toMatchObject({ statusCode: 404 });
  moveOrder(demo, open, 'CANCELLED');
  await call(`pos-sessions/${SAMPLE_TILL}/close`, { countedCash: 60000 });
  const closing = await call<ZReport>('reports/z-report?date=2025-03-01');
  expect(closing).toMatchObject({ totalSales: total, orderCount, countedCash: '60000.00' });
  expect(sum(closing.paymentBreakdown.map(({ amount }) => amount))).toBe(total);

  const nextDay = 'dateFrom=2025-03-02&dateTo=2025-03-02&compare=true';
  const next = await call<SalesTrendReport>(`reports/sales-trend?${nextDay}`);
  expect(next.totals.orderCount).toBe(0);
  expect(next.comparison?.metrics?.total?.deltaPct).toBe('-100');
  // Where days begin at midnight, only the first sale was on that day.
  Object.assign(demo.state.branches.get(BRANCHES.center)?.settings ?? {}, {
    businessDayStartHour: 0,
  });
  expect(await call(`reports/sales-trend?${day}`)).toMatchObject({ totals: { orderCount: 1 } });
});

it.each([
  ['=HYPERLINK("http://x")', `"'=HYPERLINK(""http://x"")"`],
  ['-5 grados', "'-5 grados"],
  ['Café; con leche', '"Café; con leche"'],
  [-1.5, '-1,5'],
])('a spreadsheet shows %s, and runs none of it', (cell, written) => {
  expect(csvOf([[cell]])).toBe(`\uFEFF${written}\r\n`);
});
