/*
 * Turns what is typed about a discount into the one the cart keeps. The fields give a preview, and
 * from it follow whether a reason is required, whether `apply` does anything and whether a PIN
 * approval has to come first. Applying and removing both end in `finish`, which writes to the
 * order store before it calls `onDone`.
 */
import { toDecimal } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import { discountText } from '../approvals/approvedTexts';
import { usePinApproval } from '../approvals/usePinApproval';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import { sentDiscount } from '../cart/sentDiscount';
import type { CartDiscount } from '../cart/types';
import { typedDiscount } from './previewDiscount';
import { useDiscountFields } from './useDiscountFields';

const SHORTEST_REASON = 3;

/** The discount of the whole cart. `subtotal` is that of its lines. */
export function useDiscountForm(subtotal: number, onDone: () => void) {
  const current = useActiveOrderStore((cart) => cart.discount);
  const setDiscount = useActiveOrderStore((cart) => cart.setDiscount);
  const canApplyLarge = useCan('POS_APPLY_LARGE_DISCOUNT');
  const approval = usePinApproval('POS_APPLY_LARGE_DISCOUNT');
  const fields = useDiscountFields(subtotal, current);

  const { mode, value, preview } = fields;
  const reason = fields.reason.trim();
  // Only a large discount needs a reason, and spaces around it don't count: "ok " has two
  // characters and holds it back.
  const isReasonMissing = preview.isLarge && reason.length < SHORTEST_REASON;
  const canApply = preview.isValid && !isReasonMissing;
  const needsApproval = preview.isLarge && !canApplyLarge;

  function finish(discount: CartDiscount | null) {
    setDiscount(discount);
    onDone();
  }

  return {
    fields,
    needsApproval,
    canApply,
    approval,
    hasDiscount: current !== null,
    remove: () => finish(null),
    apply() {
      if (!canApply) return;
      const typed = typedDiscount(mode, value);
      const discount = { ...typed, reason: reason || null };
      if (!needsApproval) return finish(discount);
      approval.ask({
        context: sentDiscount(typed, toDecimal(subtotal)),
        subject: discountText({ amount: preview.amount, base: subtotal }),
        // The cart changes only here when approval is needed, so that the discount never gets in
        // without its token.
        onApproved: (approvalToken) => finish({ ...discount, approvalToken }),
      });
    },
  };
}
