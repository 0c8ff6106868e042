/*
 * Runs the saving of pickups and deliveries for the screen and holds the error that it shows. Both
 * assemble the order, create it and then pass through `finish`, which applies the discount,
 * finishes the checkout and calls `onSaved`. A delivery is created directly, while a pickup goes
 * through the approval flow and may stop there until a PIN is entered; the PIN step then rejoins
 * the same path. Creation and finishing run inside `exclusively`, so that they share one lock with
 * the rest of the checkout.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { availabilityKeys, orderKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import {
  actionErrorText,
  approvalPinErrorText,
  isApprovalRequiredError,
} from '@/core/errors/approvalErrors';
import { busyText } from '@/core/errors/busyText';
import { extractErrorCode, isUncertain } from '@/core/errors/errorMessage';
import { leaveOpen } from '@/core/errors/failedWrite';
import { hapticError, hapticSuccess } from '@/core/haptics/haptics';
import { formatCLP } from '@/core/money/money';
import type { PosOrder } from '@/domain/orders/types';
import { priceText } from '@/domain/sales/approvals/approvedTexts';
import { useApprovalFlow } from '@/domain/sales/approvals/useApprovalFlow';
import { usePinStep } from '@/domain/sales/approvals/usePinStep';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { refusalOfLine } from '@/domain/sales/checkout/line-problems/refusalOfLine';
import { checkoutApproval, exclusively } from '@/domain/sales/checkout/on-screen/checkoutStore';
import type { Delivery } from '@/domain/sales/checkout/order/cartOrderDto';
import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { SaleProblem } from '@/domain/sales/SaleProblem';
import { assembleAwaitedOrder } from './assembleAwaitedOrder';
import { createAwaitedOrder } from './createAwaitedOrder';
import { discountAwaitedOrder } from './discountAwaitedOrder';

type OnSaved = (order: PosOrder) => unknown;

/** Pickups and deliveries: the ways of saving that need a connection. */
export function useSaveOrderModes(
  { finishCheckout }: Pick<PosCheckout, 'finishCheckout'>,
  onPickup: OnSaved,
) {
  const client = useQueryClient();
  const [error, setError] = useState<string | null>(null);
  const [isUnheard, setUnheard] = useState(false);
  const [isApproving, setApproving] = useState(false);
  const flow = useApprovalFlow({
    action: 'ONLINE_ORDER_APPROVE',
    mutationFn: createAwaitedOrder,
    describe: pickupText,
    buildContext: () => ({ scope: 'encargo' }),
  });

  /** `create` answers nothing when the order has to wait for a manager. */
  const save = (create: () => Promise<PosOrder | undefined>, onSaved: OnSaved) =>
    exclusively(async () => {
      const order = await create();
      return order ? finish(order, onSaved) : false;
    });

  /** The order is there. What is missing is its discount, which may need a manager. */
  async function finish(created: PosOrder, onSaved: OnSaved): Promise<boolean> {
    // Failures of the discount are handled here and don't reach `attempt`. The order exists by
    // now, but the checkout isn't finished and `onSaved` isn't called until the discount is
    // through.
    const order = await discountAwaitedOrder(created).catch((failure: unknown) => {
      if (isApprovalRequiredError(failure)) {
        // Resuming goes on with the order already created, so an approval doesn't create a second
        // one.
        checkoutApproval.request({ asker: 'save', resume: () => goOn(created, onSaved) });
      } else {
        // Saved again, the server knows both by their ids.
        fail(
          leaveOpen(failure),
          'No se pudo aplicar el descuento. Revisá la conexión y reintentá.',
        );
      }
      return null;
    });
    if (!order) return false;
    const kind = order.diningMode === 'DELIVERY' ? 'delivery' : 'encargo';
    // Comes before `onSaved`, which may print, dispatch or close the sheet and should find the
    // checkout finished.
    await finishCheckout({ orderId: order.id, kind });
    refresh(client, orderKeys.lists(), availabilityKeys.all);
    hapticSuccess();
    await onSaved(order);
    return true;
  }

  /** False: `onSaved` shows what comes next, not the sheet that asked for the PIN. */
  async function goOn(created: PosOrder, onSaved: OnSaved) {
    setError(null);
    // The save that asked for the approval has ended by the time this runs, so the lock is taken
    // anew.
    await exclusively(() => finish(created, onSaved));
    return false;
  }

  function fail(failure: unknown, fallback: string) {
    hapticError();
    // Set with each failure, so that the flag describes the error on screen and not an earlier
    // one.
    setUnheard(isUncertain(failure));
    setError(
      textOf(failure, (other) =>
        refusalOfLine(other, actionErrorText(other, busyText(other) ?? fallback)),
      ),
    );
  }

  async function attempt(saving: () => Promise<boolean>, fallback: string) {
    setError(null);
    try {
      // The answer isn't needed: false means that a manager is awaited or that `finish` has
      // already shown what went wrong.
      await saving();
    } catch (failure) {
      fail(failure, fallback);
    }
  }

  // Sends the approved order through `save` like any other, so that it gets its discount and
  // finishes the checkout. A failure isn't caught here but goes on to the PIN step, which explains
  // it; `finally` ends the verifying state either way.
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
    {
      explain: (failure) => textOf(failure, approvalPinErrorText),
      showUnheard: (failure) => fail(failure, PICKUP_FAILED),
    },
  );

  return {
    error,
    /** What failed may be saved. */
    isUnheard: error !== null && isUnheard,
    clearError: () => setError(null),
    // The cart is assembled inside the callback, hence under the lock, and not when the button is
    // pressed.
    createPickup: () =>
      attempt(
        () => save(async () => flow.run(await assembleAwaitedOrder()), onPickup),
        PICKUP_FAILED,
      ),
    // Doesn't go through the approval flow: an approval that is missing for the creation ends as
    // an error text.
    createDelivery: (delivery: Delivery, onSaved: OnSaved) =>
      attempt(
        () => save(async () => createAwaitedOrder(await assembleAwaitedOrder(delivery)), onSaved),
        'No se pudo crear el delivery. Revisá la conexión y reintentá.',
      ),
    pickupPin,
  };
}

/** Whoever approves a pickup vouches for its typed prices, too. */
function pickupText() {
  // Read when called, so the text shows the cart as it is then. Two lines with typed prices give
  // three parts: the total and one for each of them.
  const { items, grandTotal } = useActiveOrderStore.getState();
  const typed = items.filter(({ isOpenPrice }) => isOpenPrice);
  return [
    `Encargo de ${formatCLP(grandTotal())}`,
    ...typed.map(({ name, unitPrice }) => priceText(name, unitPrice)),
  ].join(' · ');
}

const PICKUP_FAILED = 'No se pudo crear el encargo. Revisá la conexión y reintentá.';

/** For whoever has the customer in front of them, and no say in the branch's settings. */
const NO_PICKUPS =
  'Esta sucursal ya no acepta encargos. Guardalo como cuenta o delivery, o cobralo ahora.';

/**
 * The code for disabled pickups goes first, whatever kind of failure carries it. A SaleProblem
 * already has a text for the user; only the rest is left to `explain`.
 */
function textOf(failure: unknown, explain: (failure: unknown) => string) {
  if (extractErrorCode(failure) === 'PICKUP_ORDERS_DISABLED') return NO_PICKUPS;
  return failure instanceof SaleProblem ? failure.message : explain(failure);
}
