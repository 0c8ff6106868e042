import { toDecimal } from '@/core/money/money';
import type { PosSession, SessionExpectedCash } from '@/domain/open-till/types';
import type { ServerAmount } from '@/domain/orders/types';

type Amount = ServerAmount | null | undefined;

/** Amounts that the user must not know come as empty texts. */
const firstKnown = (...amounts: Amount[]): ServerAmount =>
  amounts.find((amount) => amount != null && amount !== '') ?? 0;

/** What lies in a drawer of which the server knows `booked`; null where that is secret or not known. */
export const inDrawer = (booked: Amount, unsentCash: number) =>
  booked == null || booked === '' ? null : toDecimal(booked).plus(unsentCash);

/** Instead of what was taken, while a drawer is counted blind. */
export const CASH_IS_SECRET = 'Conteo a ciegas: lo cobrado en efectivo no se muestra.';

/**
 * What should be in the drawer, or null where it is counted blind: whoever sees the figure counts
 * until it fits. `figures` are missing while they load or when they could not be read.
 */
export function expectedCashOf(
  { expectedCash, openingFloat }: PosSession,
  figures: SessionExpectedCash | undefined,
): ServerAmount | null {
  const isBlind = figures ? figures.blind : expectedCash === '';
  return isBlind ? null : firstKnown(figures?.expectedCash, expectedCash, openingFloat);
}
