/*
 * Keeps the draft of the cart's discount and decides whether it can be applied and whether a PIN
 * is needed first. The draft starts from the discount in the store and is previewed again at each
 * render. Applying and removing both end in `finish`, which writes to the cart and then calls
 * `onDone`.
 */
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { typedQuantity } from '@/core/text/inventory';
import { usePinApproval } from '@/domain/approvals/usePinApproval';
import { useActiveOrderStore } from '@/domain/cart/activeOrderStore';
import type { CartDiscount } from '@/domain/cart/types';
import { previewDiscount } from '@/domain/discounts/previewDiscount';
import { useLargeDiscountPolicy } from '@/domain/discounts/useLargeDiscountPolicy';

const SHORTEST_REASON = 3;

/** The discount of the whole cart. `subtotal` is that of its lines. */
export function useDiscountForm(subtotal: number, onDone: () => void) {
  const current = useActiveOrderStore((cart) => cart.discount);
  const setDiscount = useActiveOrderStore((cart) => cart.setDiscount);
  const policy = useLargeDiscountPolicy();
  const canApplyLarge = useCan('POS_APPLY_LARGE_DISCOUNT');
  const approval = usePinApproval('POS_APPLY_LARGE_DISCOUNT');
  const [mode, setMode] = useState(current?.mode ?? 'FIXED');
  // Kept as text, so that an empty field and a half-typed number can stand; `apply` makes the
  // number.
  const [value, setValue] = useState(String(current?.value ?? ''));
  const [reason, setReason] = useState(current?.reason ?? '');

  const preview = previewDiscount(mode, value, subtotal, policy);
  // Spaces don't count towards the length: ' ab ' trims to 2 characters and is too short.
  const isReasonMissing = preview.isLarge && reason.trim().length < SHORTEST_REASON;
  const canApply = preview.isValid && !isReasonMissing;
  const needsApproval = preview.isLarge && !canApplyLarge;

  function finish(discount: CartDiscount | null) {
    setDiscount(discount);
    onDone();
  }

  return {
    mode,
    // Going to pesos turns '12.5' into '12'. Going to percent leaves the text as it is.
    changeMode(next: CartDiscount['mode']) {
      setMode(next);
      // Pesos have no decimals to show.
      if (next === 'FIXED') setValue(value.replace(/\..*/, ''));
    },
    value,
    changeValue: (text: string) => setValue(typedQuantity(text)),
    reason,
    setReason,
    preview,
    needsApproval,
    canApply,
    approval,
    hasDiscount: current !== null,
    remove: () => finish(null),
    apply() {
      // The keyboard's submit arrives here even while the button is disabled.
      if (!canApply) return;
      const typed = { mode, value: Number(value) };
      const discount = { ...typed, reason: reason.trim() || null };
      if (!needsApproval) return finish(discount);
      approval.ask({
        context: typed,
        // Until this runs the cart is unchanged. The token is stored along with the discount that
        // was approved.
        onApproved: (approvalToken) => finish({ ...discount, approvalToken }),
      });
    },
  };
}
