import type { QueryClient } from '@tanstack/react-query';
import { formatShortDateTime } from '@/core/dates/dates';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import {
  discardOfflineSale,
  getOfflineSales,
} from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import { findBooked, type NewCashMovement } from './useCreateCashMovement';

/**
 * What the cash of a bill that was paid twice becomes. By the time of the sale, the movement is known again
 * when its answer was lost.
 */
export const repeatedCash = ({
  customer,
  soldBy,
  createdAt,
  drawer,
}: OfflineSale): NewCashMovement => ({
  type: 'CASH_IN',
  amount: Math.round(drawer?.cash ?? 0),
  reason: `Cobro repetido de ${customer ?? soldBy?.name ?? 'una orden'}, ${formatShortDateTime(createdAt)}`,
});

/** Ends what people have begun and had no answer for: that cash would be expected in the drawer twice. */
export async function forgetBookedCash(client: QueryClient) {
  for (const sale of getOfflineSales()) {
    const { cashInTills = [] } = sale;
    if (await findBooked(client, cashInTills, repeatedCash(sale))) await discardOfflineSale(sale);
  }
}
