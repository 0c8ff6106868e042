/*
 * Gathers the state of the selling page into one object: the open sheet, the open tool, a scanned
 * gift card, and the hooks for catalog, adding, printing, checkout and scanning. Printing is set
 * up before checkout and orders, since both are handed its functions. A scanned code takes one of
 * three ways: an order's token goes to the order handler, a gift card's code into state, and a
 * table's code to a warning.
 */
import { router, useIsFocused } from 'expo-router';
import { useState } from 'react';
import { addToast } from '@/core/notices/addToast';
import { emptyCart } from '@/domain/sales/checkout/given-up/giveUpCart';
import { useMaySaveRound } from '@/domain/sales/checkout/rounds/useMaySaveRound';
import { usePosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { useActOnScannedOrder } from '@/domain/sales/scanning/useActOnScannedOrder';
import { shellStore } from '@/shell/shellStore';
import { useProductAddFlow } from './add/useProductAddFlow';
import { offerNewAccount } from './cart/offerNewAccount';
import type { OrderSheet } from './cart/TerminalOrderSheets';
import { useCartFollowsTable } from './cart/useCartFollowsTable';
import { useRecoverOrder } from './scan/useRecoverOrder';
import { useTerminalScan } from './scan/useTerminalScan';
import { useTerminalCatalog } from './screen/useTerminalCatalog';
import { useTerminalPrinting } from './screen/useTerminalPrinting';
import { useTerminalQuickActions } from './screen/useTerminalQuickActions';
import type { TerminalTool } from './types';

export type TerminalPageState = ReturnType<typeof useTerminalPageState>;

type Opening = { recoverOrderId: string | undefined; opensCart: boolean };

export function useTerminalPageState({ recoverOrderId, opensCart }: Opening) {
  // Only the first render looks at opensCart; a later change of it neither opens nor closes the
  // sheet.
  const [orderSheet, setOrderSheet] = useState<OrderSheet>(opensCart ? 'cart' : null);
  const [tool, openTool] = useState<TerminalTool | null>(null);
  const [giftCardCode, setGiftCardCode] = useState<string | null>(null);

  const catalog = useTerminalCatalog();
  const addFlow = useProductAddFlow();
  const printing = useTerminalPrinting();
  const checkout = usePosCheckout({
    ...printing.reactions,
    onAccountClosed: () => void offerNewAccount(),
  });
  const orders = useActOnScannedOrder({
    onReprint: ({ id }) => printing.reprint(id),
  });
  const codes = {
    onOrderToken: orders.handleScanOrderToken,
    onGiftCard: setGiftCardCode,
    onQrPoint: warnOfTableCode,
  };
  const isInFront = useIsFocused();
  // The last argument is true while another screen has the focus or the charge sheet is open.
  const scan = useTerminalScan(addFlow, codes, !isInFront || orderSheet === 'charge');

  const maySaveRound = useMaySaveRound();
  useCartFollowsTable();
  useRecoverOrder(recoverOrderId, orders.showOrder, forgetRecovery);
  useTerminalQuickActions({
    browsing: catalog.browsing,
    printing,
    lastSale: checkout.lastSale,
    open: openTool,
  });

  return {
    catalog,
    addFlow,
    printing,
    checkout,
    scan,
    orders,
    orderSheet,
    setOrderSheet,
    tool,
    openTool,
    giftCardCode,
    closeGiftCard: () => setGiftCardCode(null),
    async confirmRound() {
      const send = maySaveRound ? checkout.saveRound : checkout.confirmRound;
      // A falsy answer leaves the search and the sheet as they are, so the round can be sent
      // again.
      if (!(await send())) return;
      shellStore.getState().closeSearch();
      setOrderSheet(null);
    },
    cancelRound() {
      emptyCart();
      setOrderSheet(null);
    },
  };
}

/**
 * Takes the id out of the route, where it would outlast the recovery. The hook above may use this
 * constant because it runs only after the module has loaded.
 */
const forgetRecovery = () => router.setParams({ recoverOrderId: undefined });

const warnOfTableCode = () =>
  addToast({
    title: 'Ese es el QR de autoservicio de una mesa',
    description: 'Lo escanea el cliente para pedir. Para operar la mesa, entrá a Mesas y Salón.',
    color: 'warning',
  });
