/*
 * Decides whether the charge button may act: items, no charge under way, and whatever
 * `isTenderComplete` demands of the remaining fields.
 */
import { isTenderComplete } from './tender/isTenderComplete';

type ChargeGate = Parameters<typeof isTenderComplete>[0] & {
  itemCount: number;
  isProcessing: boolean;
  grandTotal: number;
};

export const canChargeNow = ({ itemCount, isProcessing, grandTotal, ...tender }: ChargeGate) =>
  itemCount > 0 && !isProcessing && isTenderComplete(tender, grandTotal);
