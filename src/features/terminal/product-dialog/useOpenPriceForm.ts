import { useState } from 'react';
import { approvalPinErrorText } from '@/core/errors/approvalErrors';
import { useCan } from '@/core/permissions/grants';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { requestApprovalToken } from '@/domain/sales/approvals/approvalQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';

const MOST = 99_999_999;

/**
 * A price typed by the cashier. Who may not set prices needs a manager's PIN once for each cart, whose
 * order is then sent with that approval, and again to lower one. `initialText` is the price of a line that
 * is edited.
 */
export function useOpenPriceForm(onValid: (amount: number) => void, initialText = '') {
  const [text, setText] = useState(initialText);
  const [pinPhase, setPinPhase] = useState<'idle' | 'awaiting-pin' | 'verifying'>('idle');
  const [pinError, setPinError] = useState<string | null>(null);
  const maySetPrices = useCan('POS_OVERRIDE_PRICE');
  const isApproved = useActiveOrderStore((cart) => cart.overridePriceApprovalToken !== null);
  const isMounted = useIsMounted();

  const amount = Number(text);
  const valid = amount > 0 && amount <= MOST;
  // Whoever approved a price hasn't agreed to less for the same thing.
  const isLowered = amount < Number(initialText);
  const canOverride = maySetPrices || (isApproved && !isLowered);

  function handleAdd() {
    if (!valid) return;
    if (canOverride) return onValid(amount);
    setPinError(null);
    setPinPhase('awaiting-pin');
  }

  async function submitPin(pin: string, approverUserId?: string) {
    setPinPhase('verifying');
    setPinError(null);
    try {
      const { approvalToken } = await requestApprovalToken({
        action: 'POS_OVERRIDE_PRICE',
        pin,
        approverUserId,
        context: {},
      });
      // It was given for what is being added here, and not for whatever comes after it.
      if (!isMounted()) return;
      useActiveOrderStore.getState().setOverridePriceApprovalToken(approvalToken);
      setPinPhase('idle');
      onValid(amount);
    } catch (error) {
      if (!isMounted()) return;
      setPinPhase('awaiting-pin');
      setPinError(approvalPinErrorText(error));
    }
  }

  function cancelPin() {
    setPinPhase('idle');
    setPinError(null);
  }

  return {
    text,
    setText,
    amount,
    valid,
    needsApproval: valid && !canOverride,
    pinPhase,
    pinError,
    handleAdd,
    submitPin,
    cancelPin,
  };
}
