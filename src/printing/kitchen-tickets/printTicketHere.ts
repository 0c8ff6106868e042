import type { KitchenTicketOptions } from '../documents/formatKitchenTicket';
import { isOwed } from '../paired-printers/kitchenPrintRecord';
import {
  printKitchenFromOrder,
  printKitchenInTurn,
  type RoutedOrder,
} from '../paired-printers/printKitchen';
import { kitchenPrinter, useThermalPrinters } from '../paired-printers/thermalPrinters';
import { printRoundOnce } from '../print-jobs/printRoundOnce';
import type { TicketContents } from './ticketContents';

type Unprinted = {
  /** The stations or printers where it did not come out. */
  places: string;
  /** Missing when the server has it among its own failures. */
  rest?: RoutedOrder;
};

/**
 * On the printers of this device. `queuedFor` is the printer for which the server may have queued it. Answers
 * null when all came out.
 */
export async function printTicketHere(
  { kind, order }: TicketContents,
  options: KitchenTicketOptions,
  queuedFor?: string | null,
): Promise<Unprinted | null> {
  if (kind !== 'part') return printByStation(order, options, kind === 'rest');
  const print = () => printKitchenFromOrder(order, options);
  const outcome = queuedFor
    ? await printRoundOnce({ round: order, printerId: queuedFor, print })
    : (await print())
      ? 'done'
      : 'failed';
  if (outcome === 'done') return null;
  const printer = kitchenPrinter(useThermalPrinters.getState());
  const places = printer?.station?.trim() || printer?.name || '';
  // The lines of a cart have ids as well.
  return { places, ...(outcome === 'failed' && { rest: order as RoutedOrder }) };
}

async function printByStation(
  order: RoutedOrder,
  options: KitchenTicketOptions,
  reprint: boolean,
): Promise<Unprinted | null> {
  const places = await printKitchenInTurn(order.id, options, { order, reprint });
  if (places === null) return null;
  const left = order.items.filter((item) => isOwed([item]));
  return { places, rest: { ...order, items: left.length > 0 ? left : order.items } };
}
