import type { CheckoutCallbacks } from '@/features/checkout/engine/createCheckout';
import { usePrintThermal } from '@/printing/paired-printers/usePrintThermal';
import { warmThermalPrinters } from '@/printing/paired-printers/warmThermalPrinters';

type TerminalPrinting = {
  /** What prints by itself once an order is made. */
  reactions: CheckoutCallbacks;
  /** Connects the printers ahead of a sale. */
  warmPrinters: () => void;
  /** Missing on a device that can't. */
  openDrawer?: () => void;
  reprint?: (orderId: string) => void;
};

export function useTerminalPrinting(): TerminalPrinting {
  const { available, printer, kitchenPrinter, kickDrawer } = usePrintThermal();
  return {
    reactions: {},
    warmPrinters: () => void warmThermalPrinters([printer, kitchenPrinter]),
    openDrawer: available ? () => void kickDrawer() : undefined,
  };
}
