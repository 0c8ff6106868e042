import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { BranchSettings } from '@/domain/branches/types';
import type { PosOrder } from '@/domain/orders/types';
import { knownSeat } from '@/domain/room/tables/knownSeat';
import { ALL_ZONE } from '@/domain/room/tables/tableZones';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import type { PrintSavedOrder } from './printSavedOrder';
import { offeredSaveModes, type SaveMode } from './saveModes';
import { useDeliveryDispatch } from './useDeliveryDispatch';
import { useDeliveryDraft } from './useDeliveryDraft';
import { useSaveOrderModes } from './useSaveOrderModes';

export type CartToSave = {
  /** The terminal's engine, whose lock holds for every way of saving. */
  checkout: PosCheckout;
  /** Without it nothing is printed, and nothing offers to. */
  print?: PrintSavedOrder;
  /** The order is saved, and the cart is empty. */
  onDone: () => void;
};

type SaveOrderOptions = CartToSave & {
  settings: BranchSettings | undefined;
  onPickup: (order: PosOrder) => void;
};

/** What is chosen and typed on the save sheet, and what its buttons do with it. */
export function useSaveOrder({ checkout, settings, print, onPickup, onDone }: SaveOrderOptions) {
  const diningMode = useActiveOrderStore((cart) => cart.diningMode);
  const client = useQueryClient();
  const [mode, setMode] = useState<SaveMode>(diningMode === 'DELIVERY' ? 'delivery' : 'cuenta');
  const [zone, setZone] = useState(ALL_ZONE);
  const delivery = useDeliveryDraft(settings?.autoPublishDeliveryToPool);
  const dispatch = useDeliveryDispatch();
  // The checkout's last error may be from the charge sheet.
  const [hasTriedTab, setTriedTab] = useState(false);

  const printForKitchen = ({ id }: PosOrder, savedAs: 'encargo' | 'delivery') =>
    void print?.(id, { kind: 'first-ticket', savedAs });
  const { createDelivery, clearError, ...modes } = useSaveOrderModes(checkout, (order) => {
    printForKitchen(order, 'encargo');
    onPickup(order);
  });

  return {
    ...modes,
    error: modes.error ?? (hasTriedTab ? checkout.error : null),
    offered: offeredSaveModes(settings?.allowPickupOrders === true),
    mode,
    setMode,
    /** Of the tables to choose from. */
    zone,
    setZone,
    delivery,
    async saveTab(options?: { joinExisting: true }) {
      clearError();
      setTriedTab(true);
      const { tableId } = useActiveOrderStore.getState().place;
      if (await checkout.openTab({ ...options, seat: knownSeat(client, tableId) })) onDone();
    },
    saveDelivery: () =>
      createDelivery({ address: delivery.address, fee: Number(delivery.fee) }, async (order) => {
        printForKitchen(order, 'delivery');
        await dispatch(order.id, delivery.mode, delivery.courierId);
        onDone();
      }),
  };
}

export type SaveOrder = ReturnType<typeof useSaveOrder>;
