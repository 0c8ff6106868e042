import type { CheckoutCallbacks } from '@/domain/sales/checkout/createCheckout';
import type { PrintSavedOrder } from '@/features/checkout/save/printSavedOrder';
import { usePrintKitchen } from '@/printing/orders/usePrintKitchen';
import { usePrintReceipt } from '@/printing/orders/usePrintReceipt';
import { usePrintThermal } from '@/printing/paired-printers/usePrintThermal';
import { warmThermalPrinters } from '@/printing/paired-printers/warmThermalPrinters';
import { useTerminalAutoPrint } from '../printing/useTerminalAutoPrint';

type TerminalPrinting = {
  /** What prints by itself once an order is made. */
  reactions: CheckoutCallbacks;
  printSaved: PrintSavedOrder;
  /** Connects the printers ahead of a sale. */
  warmPrinters: () => void;
  /** Missing on a device that can't. */
  openDrawer?: () => void;
  reprint: (orderId: string) => void;
};

export function useTerminalPrinting(): TerminalPrinting {
  const { available, printer, kitchenPrinter, kickDrawer } = usePrintThermal();
  const { print: printReceipt } = usePrintReceipt();
  const kitchen = usePrintKitchen();
  const auto = useTerminalAutoPrint(kitchen);
  return {
    reactions: {
      onSale: auto.printOnSale,
      onOfflineSale: auto.printOnOfflineSale,
      onOfflineTab: auto.printOnOfflineTab,
      onOpenTab: auto.printOnOpenTab,
      onRoundDelta: auto.printRoundDelta,
    },
    printSaved: (orderId, paper) =>
      paper.kind === 'receipt'
        ? printReceipt(orderId, { footer: paper.footer })
        : kitchen.print(orderId, null, { silent: paper.isSilent }),
    warmPrinters: () => void warmThermalPrinters([printer, kitchenPrinter]),
    openDrawer: available ? () => void kickDrawer() : undefined,
    reprint: (orderId) => void printReceipt(orderId),
  };
}
