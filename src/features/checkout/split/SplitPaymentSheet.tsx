import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { CheckoutProblem } from '../CheckoutProblem';
import { DiscountApprovalSheet } from '../DiscountApprovalSheet';
import { SplitSheet } from './SplitSheet';
import { useSplitPaymentFlow } from './useSplitPaymentFlow';

type SplitPaymentSheetProps = {
  checkout: PosCheckout;
  /** What there is to share out, without surcharges and tip. */
  total: number;
  onClose: () => void;
  /** The sale is made. */
  onDone: () => void;
};

/** The cart, paid with several tenders. */
export function SplitPaymentSheet({ checkout, total, onClose, onDone }: SplitPaymentSheetProps) {
  const flow = useSplitPaymentFlow({ checkout, total, onDone });
  return (
    <SplitSheet
      form={flow}
      tender={checkout}
      total={total}
      isProcessing={checkout.isProcessing}
      problem={<CheckoutProblem checkout={checkout} ownError={flow.error} />}
      sheets={checkout.approvalAsker === 'split' && <DiscountApprovalSheet checkout={checkout} />}
      onClose={onClose}
    />
  );
}
