import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { KitchenTicketOptions } from '../documents/formatKitchenTicket';
import { kitchenTicketOf } from '../documents/kitchenTicketOf';
import { encodeKitchen } from '../tickets/encodeKitchen';
import { mayBeOnPaper } from '../transport/mayBeOnPaper';
import { sendToPrinter } from '../transport/sendToPrinter';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import { warnThermal } from '../transport/warnThermal';
import { kitchenTicketKey, printAndRemember, printOnce } from './kitchenPrintRecord';

/** Its dishes can be told apart. */
export type RoutedOrder = Omit<PrintedOrder, 'items'> & {
  items: (PrintedOrder['items'][number] & { id: string })[];
};

export type KitchenPrint = {
  /** With the dishes of one printer. */
  order: RoutedOrder;
  options?: KitchenTicketOptions;
  /**
   * - `first`: only those dishes that have not come out there yet.
   * - `again`: all of them.
   * - `added`: all of a round, which tells nothing about the rest of its order.
   */
  kind: 'first' | 'again' | 'added';
  /** The registered printer whose ticket comes out here: an order may have one for each. */
  standsInFor?: string;
  /** Called when that broke off, and some of it may be on paper. */
  onDoubt?: () => void;
};

/** Answers whether it is on paper, from now or from before, and never rejects. */
export async function printDishes(
  printer: ThermalPrinter,
  { order, options, kind, standsInFor, onDoubt }: KitchenPrint,
): Promise<boolean> {
  const place = standsInFor ? `${printer.deviceId}/${standsInFor}` : printer.deviceId;
  const ticket = kitchenTicketKey(order.id, place);
  async function print(items: RoutedOrder['items']) {
    const model = await kitchenTicketOf({ ...order, items }, options);
    const bytes = encodeKitchen(model, printer.cols);
    await sendToPrinter(printer, bytes).catch((error) => {
      if (mayBeOnPaper(error)) onDoubt?.();
      throw error;
    });
  }
  try {
    if (kind === 'added') await print(order.items);
    else await (kind === 'again' ? printAndRemember : printOnce)(ticket, order.items, print);
    return true;
  } catch (error) {
    warnThermal('A kitchen ticket was not printed.', error);
    return false;
  }
}
