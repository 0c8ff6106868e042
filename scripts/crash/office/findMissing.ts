import { balanceOf, isReceived } from '#demo/flows/pricing';
import { memberId } from '#demo/seed/people';
import type { State } from '#demo/state';
import type { SampleSale } from '../sampleSales';
import { addUp, type Money } from '../sweep/books';

/** Where the books hold something else than the drawers and the vouchers. */
export function findMissing(
  state: State,
  sale: SampleSale,
  ordersBefore: ReadonlySet<string>,
  /** Whoever has its money. */
  holder: string,
): string[] {
  const orders = [...state.orders.values()].filter(
    ({ id, status }) => !ordersBefore.has(id) && status !== 'CANCELLED',
  );
  const [order] = orders;
  // Of what is paid later, a dish that is refused follows the others to their table.
  const isOneAccount =
    sale.kind === 'tab' && orders.every(({ tableId }) => tableId && tableId === order?.tableId);
  if (!order || (orders.length > 1 && !isOneAccount)) {
    return [`${orders.length} orders instead of one`];
  }
  const dishes = orders.flatMap(({ items }) => items);

  const ownerOf = (tillId: string) => state.tills.get(tillId)?.userId;
  // What a colleague has charged was paid beside it.
  const payments = order.payments.filter((payment) => isReceived(payment) && payment.chargedBy);
  const booked = addUp(
    ...payments.map(({ sessionId, paymentMethodId, amount, tip }) => {
      const isCash = state.paymentMethods.get(paymentMethodId)?.type === 'CASH';
      const place = `${ownerOf(sessionId)} ${isCash ? 'cash' : 'vouchers'}`;
      return { [place]: Number(amount) + Number(tip) };
    }),
    ...[...state.cashMovements.values()].map(({ sessionId, amount }) => ({
      [`${ownerOf(sessionId)} cash`]: Number(amount),
    })),
  );
  const paid = addUp(
    ...paymentsOf(sale).map(({ isCash, amount, tip = 0 }) => ({
      [`${memberId(holder)} ${isCash ? 'cash' : 'vouchers'}`]: amount + tip,
    })),
  );
  const owed = balanceOf(order);
  // What is off the menu by now stands in the dish's note.
  const told = JSON.stringify(dishes);
  const untold = partsOf(sale).filter((name) => !told.includes(name));
  const sizes = sale.input.createDto.items.flatMap(({ variantId = '' }) =>
    state.variants.has(variantId) ? [variantId] : [],
  );
  const isOtherSize = sizes.some((size) => dishes.every(({ variantId }) => variantId !== size));
  return [
    textOf(booked) !== textOf(paid) &&
      `people paid ${textOf(paid)}, and ${textOf(booked)} is booked`,
    dishes.length !== sale.input.createDto.items.length && `${dishes.length} dishes`,
    sale.kind !== 'tab' && !owed.isZero() && `$${owed} left to pay`,
    isOtherSize && 'another size than what was sold',
    untold.length > 0 && `nobody reads that it was sold with ${untold.join(', ')}`,
  ].filter((problem) => problem !== false);
}

const paymentsOf = (sale: SampleSale) => {
  if (sale.kind === 'tab') return [];
  return sale.kind === 'split' ? sale.input.payments : [sale.input];
};

/** By the names that people chose: options, and parts of combos. */
const partsOf = ({ input }: SampleSale) =>
  (input.shown?.lines ?? []).flatMap(({ options = [], parts }) => [
    ...options,
    ...(parts?.split(', ') ?? []),
  ]);

const textOf = (money: Money) => JSON.stringify(Object.entries(money).sort());
