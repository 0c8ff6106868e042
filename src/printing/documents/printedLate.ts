import { formatDateTime } from '@/core/dates/dates';
import { serviceNow } from '@/core/dates/serviceClock';
import type { ReceiptModel } from './formatReceipt';

/** By then the guest has theirs, and the next one may stand there. */
const GIVEN_OUT_MS = 60_000;

/**
 * When this receipt comes out, where that is well after the payment. One that is printed again could pass for that
 * of a later sale which nobody has entered.
 */
export const printedLate = (
  { paidAt }: Pick<ReceiptModel, 'paidAt'>,
  now = serviceNow(),
): string | null =>
  paidAt && now - Date.parse(paidAt) > GIVEN_OUT_MS
    ? formatDateTime(new Date(now).toISOString())
    : null;
