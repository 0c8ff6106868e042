import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { BranchSettings } from '@/domain/branches/types';
import type { PosOrder } from '@/domain/orders/types';
import { isAccountAt, knownSeat, notesAtTable, seatNow } from '@/domain/room/tables/knownSeat';
import { ALL_ZONE } from '@/domain/room/tables/tableZones';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { wasCartSent } from '@/domain/sales/checkout/sale-record/wasCartSent';
import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { isOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { addCartTo, tellOfNamesakes } from './namesakes';
import type { PrintSavedOrder } from './printSavedOrder';
import { offeredSaveModes, type SaveMode } from './saveModes';
import { useCartNamesakes } from './useCartNamesakes';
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
  /** Back to the cart. */
  onClose: () => void;
};

type SaveOrderOptions = CartToSave & {
  settings: BranchSettings | undefined;
  onPickup: (order: PosOrder) => void;
};

/** What is chosen and typed on the save sheet, and what its buttons do with it. */
export function useSaveOrder({
  checkout,
  settings,
  print,
  onPickup,
  onDone,
  onClose,
}: SaveOrderOptions) {
  const diningMode = useActiveOrderStore((cart) => cart.diningMode);
  const client = useQueryClient();
  const [mode, setMode] = useState<SaveMode>(diningMode === 'DELIVERY' ? 'delivery' : 'cuenta');
  const [zone, setZone] = useState(ALL_ZONE);
  const delivery = useDeliveryDraft(settings?.autoPublishDeliveryToPool);
  const dispatch = useDeliveryDispatch();
  // The checkout's last error may be from the charge sheet.
  const [hasTriedTab, setTriedTab] = useState(false);
  const namesakes = useCartNamesakes();
  const orderName = useActiveOrderStore((cart) => cart.orderName);
  const [askedName, setAskedName] = useState<string | null>(null);
  const isAskingWhose = orderName === askedName && namesakes.asked.length > 0;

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
    /** The accounts that the cart may belong to, once somebody saves it under their name. */
    namesakes: isAskingWhose ? namesakes.asked : [],
    /** Asks first whose it is where an account has that name. Pressed again, it makes another one. */
    async saveTab(options?: { joinExisting: true }) {
      clearError();
      const { asked, open, closed, unsent } = namesakes;
      // After an attempt without an answer, the cart's own account may be among them.
      const wasSent = wasCartSent();
      const mayAsk = !isAskingWhose && !options && !wasSent && isOnline();
      if (mayAsk && asked.length > 0) return setAskedName(orderName);
      setAskedName(null);
      setTriedTab(true);
      const { place, addGuestNote } = useActiveOrderStore.getState();
      const { tableId, accountId } = place;
      const joinExisting = options?.joinExisting ?? isAccountAt(client, tableId, accountId);
      if (joinExisting) {
        const notes = await notesAtTable(client, tableId);
        // The first of two quick taps has saved it, or it goes elsewhere by now.
        const cart = useActiveOrderStore.getState();
        if (cart.items.length === 0 || cart.place.tableId !== tableId) return;
        notes.forEach(addGuestNote);
      }
      const seat = knownSeat(client, tableId);
      const readSeat = () => seatNow(client, tableId);
      if (!(await checkout.openTab({ joinExisting, seat, readSeat }))) return;
      if (!isAskingWhose) tellOfNamesakes(wasSent ? closed : [...open, ...closed], unsent);
      onDone();
    },
    async joinAccount(account: PosOrder) {
      const isJoined = await addCartTo(account, checkout.confirmRound);
      // The cart has the round to send again.
      if (isJoined !== null) (isJoined ? onDone : onClose)();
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
