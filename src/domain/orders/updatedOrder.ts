import { laidOver } from '@/core/cache/tells';
import { withWebPayment } from './online/paidOnWeb';
import type { PosOrder } from './types';

/** An order as the service has just told it, with what was known before. */
export function updatedOrder(known: PosOrder | undefined, told: PosOrder): PosOrder {
  if (!known) return withWebPayment(told);
  // The service doesn't tell this one, and its null says nothing of how the service writes. It is a part of `amountPaid`.
  const { paidOnWeb: before, ...knownFields } = known;
  const { paidOnWeb, ...toldFields } = told;
  const now = {
    ...laidOver<Omit<PosOrder, 'paidOnWeb'>>(knownFields, toldFields),
    // `isWholeOrder` has seen to it that this is told, if only by leaving it out.
    tableId: told.tableId,
  };
  if (told.amountPaid !== undefined) return withWebPayment({ ...now, paidOnWeb });
  // It is never empty: where it is missing, the service doesn't tell it.
  return withWebPayment({ ...now, amountPaid: known.amountPaid, paidOnWeb: before || paidOnWeb });
}
