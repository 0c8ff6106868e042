import { balanceOf } from '../../demo/flows/pricing';
import type { Order } from '../../demo/records/sales';
import type { State } from '../../demo/state';
import { expectedPayments, type SampleSale } from './sampleSales';

const sum = (amounts: readonly number[]) => amounts.reduce((total, amount) => total + amount, 0);

/** What is wrong on the server once every sale should have arrived: nothing, if all is well. */
export function findProblems({ orders }: State, sales: readonly SampleSale[]): string[] {
  const received = [...orders.values()];
  const problems = sales.flatMap((sale) => problemsOf(sale, received));
  if (received.length !== sales.length) {
    problems.push(`${received.length} orders for ${sales.length} sales`);
  }
  const expected = sum(sales.flatMap(expectedPayments));
  const paid = sum(received.flatMap((order) => order.payments.map(({ amount }) => Number(amount))));
  if (paid !== expected) problems.push(`$${paid} paid instead of $${expected}`);
  return problems;
}

function problemsOf(sale: SampleSale, received: readonly Order[]): string[] {
  const { offlineId, discount } = sale.input;
  const copies = received.filter((order) => order.offlineId === offlineId);
  const [order] = copies;
  if (!order || copies.length > 1) return [`${offlineId}: ${copies.length} orders`];

  const payments = order.payments.map(({ status, amount }) => `${status} ${Number(amount)}`);
  const expected = expectedPayments(sale).map((amount) => `COMPLETED ${amount}`);
  const surcharges = sale.kind === 'cash' && sale.input.surcharge ? 1 : 0;
  const adjustments = (discount ? 1 : 0) + surcharges;
  return [
    payments.join() !== expected.join() && `paid [${payments}] instead of [${expected}]`,
    order.adjustments.length !== adjustments &&
      `${order.adjustments.length} adjustments instead of ${adjustments}`,
    sale.kind !== 'tab' && !balanceOf(order).isZero() && `a balance of ${balanceOf(order)}`,
  ]
    .filter((problem) => problem !== false)
    .map((problem) => `${offlineId} (${sale.kind}): ${problem}`);
}
