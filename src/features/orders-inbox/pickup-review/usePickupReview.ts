/*
 * Holds the state of the sheets at the pickup counter and carries out the one main button. Opening
 * an order fixes the action for it; pressing the button then delivers it, passes it on to be paid
 * beforehand, or leaves for its detail page. Delivering first makes the order a sale if it has
 * none, then treats that sale as if its code had been scanned. Failures on this path end as a
 * toast and leave the order under review.
 */
import { useQueryClient } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { onlineOrderLabel } from '@/domain/orders/online/onlineOrderLabel';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { useChargedByOthers } from '@/domain/sales/payments/useChargedByOthers';
import { isRefusedHere } from '@/domain/sales/scanning/isRefusedHere';
import { useActOnScannedOrder } from '@/domain/sales/scanning/useActOnScannedOrder';
import { type PickupAction, pickupPrimaryAction } from './pickupPrimaryAction';
import { pickupRefusal, useAcceptForPickup } from './useAcceptForPickup';

export type PickupReview = ReturnType<typeof usePickupReview>;

/** Goes through an order with the customer who has come for it. `onDelivered` follows every delivery. */
export function usePickupReview(onDelivered: () => void) {
  const client = useQueryClient();
  const [order, setOrder] = useState<OnlineOrder | null>(null);
  /** As the button says, even if the order's time comes meanwhile. */
  const [action, setAction] = useState<PickupAction>('go-to-detail');
  // Apart from `order`, because the review closes at the moment the payment begins.
  const [prepayOrder, setPrepayOrder] = useState<OnlineOrder | null>(null);
  const others = useChargedByOthers();
  const { run, isRunning } = useOneAtATime();
  const { accept, acceptance } = useAcceptForPickup();
  const { actOnScannedOrder, scannedOrder, ...scanned } = useActOnScannedOrder({
    deliverAction: 'deliver',
  });

  async function deliver({ id, convertedToPosOrderId }: OnlineOrder) {
    // An order that already names its sale is not accepted again.
    const saleId = convertedToPosOrderId ?? (await accept(id));
    await actOnScannedOrder(await fetchOrderById(saleId), { isShownByCustomer: true });
    // Comes after both awaits, so when one of them throws the review stays open and onDelivered
    // isn't called.
    setOrder(null);
    onDelivered();
  }

  async function takeStep(reviewed: OnlineOrder) {
    // Goes by the stored action and not by a new look at the order, so the button does what it
    // said.
    switch (action) {
      case 'deliver':
        return deliver(reviewed);
      case 'collect-prepay':
        setOrder(null);
        return setPrepayOrder(reviewed);
      case 'go-to-detail':
        setOrder(null);
        router.navigate({ pathname: '/pos-online-orders/[id]', params: { id: reviewed.id } });
    }
  }

  async function act() {
    if (!order) return;
    try {
      // The await keeps a rejection inside this try; returning the promise would let it pass the
      // catch.
      await takeStep(order);
    } catch (error) {
      const refusal = pickupRefusal(error);
      // Null means that the approval has already told the user what happened.
      if (refusal) addToast(refusal);
    }
  }

  return {
    /** Under review. */
    order,
    action,
    open(found: OnlineOrder) {
      if (isRefusedHere(client, `El pedido ${onlineOrderLabel(found)}`, found.branchId)) return;
      const wanted = pickupPrimaryAction(found);
      // Where others do the charging, an order to be paid beforehand is only looked at:
      // 'collect-prepay' becomes 'go-to-detail', and the other actions stay.
      setAction(others && wanted === 'collect-prepay' ? 'go-to-detail' : wanted);
      setOrder(found);
    },
    close: () => setOrder(null),
    isProcessing: isRunning,
    primaryAction: () => run(act),
    acceptance,
    /** Its sale has a balance to charge. */
    scannedOrder,
    dismissScannedOrder: () => scanned.setScannedOrder(null),
    finishScannedOrder: scanned.finishScannedOrder,
    /** For what was ordered at the till: nothing is left to review. */
    handOverSale: (sale: PosOrder) => void actOnScannedOrder(sale).then(onDelivered),
    /** Is paid before it is made. */
    prepayOrder,
    dismissPrepay: () => setPrepayOrder(null),
  };
}
