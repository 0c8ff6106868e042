import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { availabilityKeys, orderKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { hapticError, hapticSuccess } from '@/core/haptics/haptics';
import type { PosOrder } from '@/domain/orders/types';
import { actionErrorText, approvalPinErrorText } from '@/domain/sales/approvals/approvalErrors';
import { useApprovalFlow } from '@/domain/sales/approvals/useApprovalFlow';
import { usePinStep } from '@/domain/sales/approvals/usePinStep';
import type { PosCheckout } from '@/domain/sales/checkout/PosCheckout';
import { SaleProblem } from '@/domain/sales/checkout/SaleProblem';
import { assembleSavedOrder, createSavedOrder, type Delivery } from './savedOrder';

type Checkout = Pick<PosCheckout, 'exclusively' | 'finishCheckout'>;

type OnSaved = (order: PosOrder) => unknown;

/** Pickups and deliveries: the ways of saving that need a connection. */
export function useSaveOrderModes(checkout: Checkout, onPickup: OnSaved) {
  const client = useQueryClient();
  const [error, setError] = useState<string | null>(null);
  const [isApproving, setApproving] = useState(false);
  const flow = useApprovalFlow({
    action: 'ONLINE_ORDER_APPROVE',
    mutationFn: createSavedOrder,
    buildContext: () => ({ scope: 'encargo' }),
  });

  /** `create` answers nothing when the order has to wait for a manager. */
  const save = (create: () => Promise<PosOrder | undefined>, onSaved: OnSaved) =>
    checkout.exclusively(async () => {
      const order = await create();
      if (!order) return false;
      await checkout.finishCheckout();
      refresh(client, orderKeys.lists(), availabilityKeys.all);
      hapticSuccess();
      await onSaved(order);
      return true;
    });

  async function attempt(saving: () => Promise<boolean>, fallback: string) {
    setError(null);
    try {
      await saving();
    } catch (failure) {
      hapticError();
      setError(textOf(failure, (other) => actionErrorText(other, fallback)));
    }
  }

  const submitPin = async (pin: string, approverUserId?: string) => {
    setApproving(true);
    await save(() => flow.submitPin(pin, approverUserId), onPickup).finally(() =>
      setApproving(false),
    );
    return undefined;
  };
  const pickupPin = usePinStep(
    // The keypad stays until the approved order is made.
    { ...flow, submitPin, state: isApproving ? 'verifying' : flow.state },
    { explain: (failure) => textOf(failure, approvalPinErrorText) },
  );

  return {
    error,
    clearError: () => setError(null),
    createPickup: () =>
      attempt(
        () => save(async () => flow.run(assembleSavedOrder()), onPickup),
        'No se pudo crear el encargo. Revisá la conexión y reintentá.',
      ),
    createDelivery: (delivery: Delivery, onSaved: OnSaved) =>
      attempt(
        () => save(async () => createSavedOrder(assembleSavedOrder(delivery)), onSaved),
        'No se pudo crear el delivery. Revisá la conexión y reintentá.',
      ),
    pickupPin,
  };
}

const textOf = (failure: unknown, explain: (failure: unknown) => string) =>
  failure instanceof SaleProblem ? failure.message : explain(failure);
