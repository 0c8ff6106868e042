/*
 * Pins down the rules that decide what may be done with an order, as plain functions without a
 * service or a screen. Some go by status alone, some by the amounts alone and some by both, so the
 * large table runs one order through six of them at once. Statuses that the app doesn't know must
 * lead to no offer rather than to an error.
 */
import { ALREADY_SERVED, nextStepOf } from './alreadyServed';
import { withOfflineMark } from './offlineMark';
import {
  balanceDue,
  canAddItems,
  cancelNeedsVoidPermission,
  isCancellable,
  isChargeable,
  isCompletable,
  isRefundable,
  isVoidable,
} from './orderActions';
import { orderLabel, orderStatusLabel, orderStatusMeta } from './orderLabels';
import {
  canCancel,
  canComplete,
  canTransition,
  canVoid,
  getAvailableTransitions,
  isFinalStatus,
} from './orderStatus';
import type { PosOrderItem } from './types';

it('goes back to the kitchen, but not behind the table', () => {
  expect(canTransition('READY', 'PREPARING')).toBe(true);
  expect(canTransition('DELIVERED', 'READY')).toBe(false);
  expect(getAvailableTransitions('DELIVERED')).toEqual(['COMPLETED', 'VOIDED']);
  // COMPLETED isn't final, because it can still become REFUNDED. Final means that the status is
  // known and has no way on.
  expect([isFinalStatus('VOIDED'), isFinalStatus('COMPLETED')]).toEqual([true, false]);
});

it('sends nothing to the kitchen that was served before the service heard of it', () => {
  // Wraps a note in the mark of an offline sale, so that the served mark has to be recognised
  // inside a longer text, too.
  const late = (notes: string | null) =>
    withOfflineMark(notes, { soldAt: new Date().toISOString(), isOnPaper: false });
  const served = [ALREADY_SERVED, late(`${ALREADY_SERVED} · Sin sal`)];
  // Only the notes of an item matter here, hence the cast from an object that has nothing else.
  const stepOf = (...notes: (string | null)[]) =>
    nextStepOf({ status: 'PENDING', items: notes.map((note) => ({ notes: note }) as PosOrderItem) })
      ?.action;
  expect(stepOf(...served)).toBeUndefined();
  // A single line that wasn't served is enough to send the order to the kitchen.
  expect(stepOf(...served, null)).toBe('prepare');
  expect(stepOf(late(null))).toBe('prepare');
  // A party that has checked in hasn't ordered yet.
  expect(stepOf()).toBe('prepare');
});

// SHIPPED has a badge but no entry among the transitions, so it behaves like a missing status.
// Being unknown must not make it final either.
it.each([undefined, null, '', 'SHIPPED'])('offers nothing for the status %p', (status) => {
  expect(getAvailableTransitions(status)).toEqual([]);
  expect([isFinalStatus, canVoid, canCancel, canComplete].map((rule) => rule(status))).toEqual([
    false,
    false,
    false,
    false,
  ]);
  expect(orderStatusLabel(status)).toBeNull();
});

// A payment of just 0.01 swaps void and cancel for refund. An unknown total gives NaN, which
// allows neither charging nor completing. 0.3 less 0.1 has to be exactly 0.2, though plain
// floating point gives 0.19999999999999998. 6000 paid on 5000 leaves 0 due, not minus 1000.
it.each([
  // status, total, paid → due, then what is offered
  ['PENDING', '5000.00', null, 5000, 'add charge void cancel'],
  ['PENDING', '5000.00', '0.01', 4999.99, 'add charge refund'],
  ['PENDING', '5000.00', '5000.00', 0, 'add complete refund'],
  ['PENDING', '0.00', null, 0, 'add complete void cancel'],
  ['PENDING', undefined, '0.00', Number.NaN, 'add void cancel'],
  ['PENDING', '0.3', '0.1', 0.2, 'add charge refund'],
  ['READY', '5000.00', '0.00', 5000, 'add charge void cancel'],
  ['DELIVERED', '5000.00', '0.00', 5000, 'charge void'],
  ['AWAITING_PICKUP', '5000.00', '0.00', 5000, 'add charge cancel'],
  ['COMPLETED', '5000.00', null, 5000, ''],
  ['CANCELLED', '5000.00', '1000.00', 4000, ''],
  ['REFUNDED', '5000.00', '1000.00', 4000, ''],
  ['COMPLETED', '5000.00', '6000.00', 0, 'complete refund'],
  ['VOIDED', '1500.00', '1500.00', 0, 'complete'],
])('%s, total %s, paid %s: %s due, offers "%s"', (status, total, paid, due, offered) => {
  // The order of these keys is the order of the words in the last column. isCompletable gets no
  // status, which is why a VOIDED order with nothing due still lists complete.
  const actions = {
    add: canAddItems(status),
    charge: isChargeable(status, total, paid),
    complete: isCompletable(total, paid),
    void: isVoidable(status, paid),
    cancel: isCancellable(status, paid),
    refund: isRefundable(status, paid),
  };
  // toBe treats NaN as equal to itself, so the row without a total can be compared like the
  // others.
  expect(balanceDue(total, paid)).toBe(due);
  expect(
    Object.entries(actions)
      .filter(([, isOffered]) => isOffered)
      .map(([action]) => action)
      .join(' '),
  ).toBe(offered);
});

it('asks for the right to void once the kitchen has the order', () => {
  const statuses = ['PENDING', 'PREPARING', 'READY', 'DELIVERED'];
  // Everything but PENDING needs the right.
  expect(statuses.filter(cancelNeedsVoidPermission)).toEqual(statuses.slice(1));
});

it('names orders and statuses', () => {
  expect(orderLabel({ orderNumber: 42, id: '3fa9c0d2' })).toBe('#42');
  // Without a number, the first six characters of the id stand in, in capitals.
  expect(orderLabel({ orderNumber: null, id: '3fa9c0d2-11' })).toBe('#3FA9C0');
  expect(orderStatusLabel('PENDING')).toBe('Abierto');
  expect(orderStatusLabel('PENDING', { fromOnline: true })).toBe('Aceptado');
  expect(orderStatusMeta('PAID')).toEqual({ tone: 'money', icon: 'CheckCircle2' });
  expect(orderStatusMeta('LOST')).toEqual({ tone: 'unknown', icon: 'CircleHelp' });
});
