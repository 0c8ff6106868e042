import { useState } from 'react';
import { approvalPinErrorText } from '@/core/errors/approvalErrors';
import { useCan } from '@/core/permissions/grants';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { requestApprovalToken } from '@/domain/sales/approvals/approvalQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';

/**
 * Lets through a price that the cashier has typed. Who may not set prices needs a manager's PIN once for each cart, whose
 * order is then sent with that approval, and again to lower one: `before` is the price of a line that is edited.
 */
export function usePriceApproval(amount: number | null, before = 0) {
  const [pinPhase, setPinPhase] = useState<'idle' | 'awaiting-pin' | 'verifying'>('idle');
  const [pinError, setPinError] = useState<string | null>(null);
  const maySetPrices = useCan('POS_OVERRIDE_PRICE');
  const isApproved = useActiveOrderStore((cart) => cart.overridePriceApprovalToken !== null);
  const isMounted = useIsMounted();

  // Whoever approved a price hasn't agreed to less for the same thing.
  const isLowered = amount !== null && amount < before;
  const canOverride = maySetPrices || (isApproved && !isLowered);
  const needsApproval = amount !== null && !canOverride;

  function whenApproved(goOn: () => void) {
    if (!needsApproval) return goOn();
    setPinError(null);
    setPinPhase('awaiting-pin');
  }

  async function submitPin(pin: string, approverUserId: string | undefined, goOn: () => void) {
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
      goOn();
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

  return { amount, needsApproval, pinPhase, pinError, whenApproved, submitPin, cancelPin };
}

export type PriceApproval = ReturnType<typeof usePriceApproval>;
