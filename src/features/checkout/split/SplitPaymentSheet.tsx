import type { ReactNode } from 'react';
import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { CheckoutProblem } from '../CheckoutProblem';
import { DiscountApprovalSheet } from '../DiscountApprovalSheet';
import { OtherSumNote } from '../OtherSumNote';
import { SplitSheet } from './SplitSheet';
import { useSplitPaymentFlow } from './useSplitPaymentFlow';

type SplitPaymentSheetProps = {
  checkout: PosCheckout;
  /** What there is to share out, without surcharges and tip. */
  total: number;
  /** What has become of that sum. */
  note: ReactNode;
  onClose: () => void;
  /** The sale is made. */
  onDone: () => void;
};

/** The cart, paid with several tenders. */
export function SplitPaymentSheet({
  checkout,
  total,
  note,
  onClose,
  onDone,
}: SplitPaymentSheetProps) {
  const flow = useSplitPaymentFlow({ checkout, total, onDone });
  // The last part falls along with the sum, and its cash may be counted.
  const otherSum =
    flow.error || checkout.error ? null : (
      <OtherSumNote accounts={[{ id: 'cart', due: total, paid: 0 }]} pressed={flow.sharedBefore} />
    );
  return (
    <SplitSheet
      form={flow}
      tender={checkout}
      total={total}
      isProcessing={checkout.isProcessing}
      problem={
        <>
          {note}
          {otherSum}
          <CheckoutProblem checkout={checkout} ownError={flow.error} />
        </>
      }
      sheets={checkout.approvalAsker === 'split' && <DiscountApprovalSheet checkout={checkout} />}
      onClose={onClose}
    />
  );
}
