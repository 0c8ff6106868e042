import { useEffect } from 'react';
import { ApprovalPinSheet } from '@/domain/sales/approvals/ApprovalPinSheet';
import { discountText } from '@/domain/sales/approvals/approvedTexts';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { cartDiscountAmount } from '@/domain/sales/cart/cartTotals';
import { useOrderBaseTotals } from '@/domain/sales/cart/useOrderBaseTotals';
import { checkoutApproval } from '@/domain/sales/checkout/on-screen/checkoutStore';
import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';

type DiscountApprovalSheetProps = {
  checkout: PosCheckout;
  subtitle?: string;
  /** What waited for the approval has been done, with it or without. */
  onResumed?: () => void;
};

/** A manager's PIN for the cart's discount. It belongs on the sheet whose operation asked for it. */
export function DiscountApprovalSheet({
  checkout,
  subtitle = 'El descuento aplicado necesita el PIN de un gerente para cobrarse.',
  onResumed,
}: DiscountApprovalSheetProps) {
  const { subtotalGross } = useOrderBaseTotals();
  const discount = useActiveOrderStore((cart) => cart.discount);
  const amount = cartDiscountAmount(discount, subtotalGross);
  // Left with the system's back button, the next sale must not ask for this one's PIN.
  useEffect(() => () => void checkoutApproval.cancel(), []);

  async function submit(pin: string, approverUserId?: string) {
    if (await checkoutApproval.submitPin(pin, approverUserId)) onResumed?.();
  }
  async function cancel() {
    if (await checkoutApproval.cancel()) onResumed?.();
  }
  return (
    <ApprovalPinSheet
      action="POS_APPLY_LARGE_DISCOUNT"
      subtitle={subtitle}
      subject={discountText({ amount, base: subtotalGross })}
      isVerifying={checkout.approvalVerifying}
      error={checkout.approvalError}
      onSubmit={(pin, approverUserId) => void submit(pin, approverUserId)}
      onCancel={() => void cancel()}
    />
  );
}
