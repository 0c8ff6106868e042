/*
 * Gathers the ways the terminal prints into one object. The reactions run by themselves on
 * checkout events and come from useTerminalAutoPrint; the others answer to a person's action.
 * Receipts and kitchen tickets are printed by order id, while a sale without one falls back on the
 * order it carries.
 */
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { type LastSale, orderOfSale } from '@/domain/sales/checkout/end/lastSale';
import type { CheckoutCallbacks } from '@/domain/sales/checkout/on-screen/finishSale';
import type { PrintSavedOrder } from '@/features/checkout/save/printSavedOrder';
import { bringNewTicket } from '@/printing/kitchen-tickets/bringTicket';
import { usePrintByHand } from '@/printing/kitchen-tickets/usePrintByHand';
import { usePrintThermal } from '@/printing/paired-printers/usePrintThermal';
import { warmThermalPrinters } from '@/printing/paired-printers/warmThermalPrinters';
import { readHouse } from '@/printing/places/readHouse';
import { usePrintReceipt } from '@/printing/receipts/usePrintReceipt';
import { useTerminalAutoPrint } from '../printing/useTerminalAutoPrint';

type TerminalPrinting = {
  /** What prints by itself once an order is made. */
  reactions: CheckoutCallbacks;
  /**
   * The kind of paper decides the route: a receipt takes its footer along, a kitchen ticket is
   * printed by hand, and anything else is brought as a new ticket of the kind it was saved as.
   */
  printSaved: PrintSavedOrder;
  /** Connects the printers ahead of a sale, and reads where its papers belong, so that they don't wait. */
  warmPrinters: () => void;
  /** Missing on a device that can't. */
  openDrawer?: () => void;
  reprint: (orderId: string) => void;
  /** Also of a sale that still waits for the network. */
  reprintSale: (sale: LastSale) => void;
};

export function useTerminalPrinting(): TerminalPrinting {
  // The drawer function exists only while available is true, so callers can hide their button by
  // its absence.
  const { available, printer, kitchenPrinter, kickDrawer } = usePrintThermal();
  const { print: printReceipt } = usePrintReceipt();
  const { print: printTicket } = usePrintByHand();
  const auto = useTerminalAutoPrint();
  return {
    reactions: {
      keepTicket: auto.keepTicket,
      onSale: auto.printOnSale,
      onOfflineSale: auto.printOnOfflineSale,
      onOfflineTab: auto.printOnOfflineTab,
      onOpenTab: auto.printOnOpenTab,
      onRoundDelta: auto.printRoundDelta,
    },
    async printSaved(orderId, paper) {
      if (paper.kind === 'receipt') await printReceipt(orderId, { footer: paper.footer });
      else if (paper.kind === 'kitchen-ticket') await printTicket(orderId);
      else await bringNewTicket({ id: orderId, orderId, kind: paper.savedAs });
    },
    // Neither call is awaited, so the sale goes on while printers connect.
    warmPrinters() {
      void warmThermalPrinters([printer, kitchenPrinter]);
      // Read at the moment of the call, so a change of branch since the last render counts.
      void readHouse(useCurrentUserStore.getState().activeBranchId);
    },
    openDrawer: available ? () => void kickDrawer() : undefined,
    reprint: (orderId) => void printReceipt(orderId),
    async reprintSale(sale) {
      // A failed lookup is treated like a sale without an order id: the copy is then made from the
      // order kept in the sale, and if there is none, nothing is printed.
      const orderId = await orderOfSale(sale).catch(() => null);
      if (orderId) await printReceipt(orderId);
      else if ('order' in sale) await auto.reprintOfflineSale(sale);
    },
  };
}
