import { computeReceivedAndChange } from './cashReceived';
import { isTipSatisfied } from './tips';

type ChargeGate = {
  itemCount: number;
  isProcessing: boolean;
  /** That of the payment method that will be used. */
  methodName: string | null;
  isCashMethod: boolean;
  isGiftCardMethod: boolean;
  amountReceived: string;
  grandTotal: number;
  giftCardCode: string;
  tipMandatory: boolean;
  tip: number;
};

export function canChargeNow(sale: ChargeGate): boolean {
  if (sale.itemCount <= 0 || sale.isProcessing || !sale.methodName) return false;
  const { receivedEnough } = computeReceivedAndChange(sale.amountReceived, sale.grandTotal);
  if (sale.isCashMethod && !receivedEnough) return false;
  if (sale.isGiftCardMethod && !sale.giftCardCode.trim()) return false;
  return isTipSatisfied(sale.tipMandatory, sale.tip);
}
