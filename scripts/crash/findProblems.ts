import { balanceOf } from '#demo/flows/pricing';
import type { Order } from '#demo/records/sales';
import type { Demo } from '#demo/startDemo';
import type { State } from '#demo/state';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { expectedPayments, type SampleSale } from './sampleSales';

const sum = (amounts: readonly number[]) => amounts.reduce((total, amount) => total + amount, 0);

/** A till knows no centavos, and the service may ask for them. */
const inPesos = (booked: number, paid: readonly number[]) =>
  paid.find((one) => Math.abs(one - booked) < 1) ?? booked;

/** What is wrong on the server once these sales should have arrived: nothing, if all is well. */
export function findProblems({ orders }: State, sales: readonly SampleSale[]): string[] {
  const received = [...orders.values()].filter(({ status }) => status !== 'CANCELLED');
  const problems = sales.flatMap((sale) => problemsOf(sale, received));
  if (received.length !== sales.length) {
    problems.push(`${received.length} orders for ${sales.length} sales`);
  }
  const expected = sum(sales.flatMap(expectedPayments));
  const paid = sum(received.flatMap((order) => order.payments.map(({ amount }) => Number(amount))));
  // Each sale may come to some centavos more or less.
  if (Math.abs(paid - expected) >= sales.length) {
    problems.push(`$${paid} paid instead of $${expected}`);
  }
  return problems;
}

function problemsOf(sale: SampleSale, received: readonly Order[]): string[] {
  const { offlineId, discount } = sale.input;
  const copies = received.filter((order) => order.offlineId === offlineId);
  const [order] = copies;
  if (!order || copies.length > 1) return [`${offlineId}: ${copies.length} orders`];

  const amounts = expectedPayments(sale);
  const payments = order.payments.map(
    ({ status, amount }) => `${status} ${inPesos(Number(amount), amounts)}`,
  );
  const expected = amounts.map((amount) => `COMPLETED ${amount}`);
  const surcharges = sale.kind === 'cash' && sale.input.surcharge ? 1 : 0;
  const adjustments = (discount ? 1 : 0) + surcharges;
  return [
    payments.sort().join() !== expected.sort().join() &&
      `paid [${payments}] instead of [${expected}]`,
    order.adjustments.length !== adjustments &&
      `${order.adjustments.length} adjustments instead of ${adjustments}`,
    sale.kind !== 'tab' && !balanceOf(order).isZero() && `a balance of ${balanceOf(order)}`,
  ]
    .filter((problem) => problem !== false)
    .map((problem) => `${offlineId} (${sale.kind}): ${problem}`);
}

/** Whether exactly these sales are shown as failed, each with its reason and all of its money. */
export function findUntold(shown: readonly OfflineSale[], unpaid: readonly SampleSale[]): string[] {
  const sums = unpaid.map((sale) => sum(expectedPayments(sale)));
  const expected = unpaid.map((sale, index) => `${sale.input.offlineId} failed ${sums[index]}`);
  const told = new Map(
    shown.map(({ key, status, error, total }) => [
      `${key} ${error && status} ${inPesos(total, sums)}`,
      error,
    ]),
  );
  return [
    ...expected.filter((sale) => !told.has(sale)).map((sale) => `not shown: ${sale}`),
    ...[...told]
      .filter(([sale]) => !expected.includes(sale))
      .map(([sale, reason]) => `shown: ${sale} (${reason})`),
  ];
}

/** What was sent in the name of another branch than the one that sold, or of none. */
export function findStrayCalls({ state, switches }: Demo): string[] {
  return switches.received
    .filter(({ method, path }) => method === 'POST' && path.startsWith('pos-orders'))
    .filter(({ path, headers, body }) => {
      const order = state.orders.get(path.split('/')[1] ?? '') ?? (body as Partial<Order>);
      return headers['x-branch-id'] !== order.locationId;
    })
    .map(({ path, headers }) => `${path} was sent to branch ${headers['x-branch-id']}`);
}
