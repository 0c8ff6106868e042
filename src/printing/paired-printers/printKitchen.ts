import { routeKitchenItems } from '@/domain/kitchen/routing/stationRouting';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { oneAfterAnother } from '@/platform/keyValueStore/oneAfterAnother';
import type { KitchenTicketOptions } from '../documents/formatKitchenTicket';
import { kitchenTicketOf } from '../documents/kitchenTicketOf';
import { encodeKitchen } from '../tickets/encodeKitchen';
import { sendToPrinter } from '../transport/sendToPrinter';
import { getThermalTransport } from '../transport/transportRegistry';
import { warnThermal } from '../transport/warnThermal';
import { kitchenTicketKey, printAndRemember, printOnce } from './kitchenPrintRecord';
import type { ThermalPrinter } from './ThermalPrinter';
import { kitchenPrinter, useThermalPrinters } from './thermalPrinters';

/** Its dishes know their stations. */
export type RoutedOrder = Omit<PrintedOrder, 'items'> & {
  items: (PrintedOrder['items'][number] & { id: string; printStation?: string | null })[];
};

type Extra = {
  /** Spares reading it from the server. */
  order?: RoutedOrder;
  /** Also prints the tickets that came out before. */
  reprint?: boolean;
  /** Called for each ticket that is really sent to a printer. */
  onTicket?: () => void;
};

let failedPlaces: string[] = [];

/** The stations, or printers without one, whose ticket failed in the last kitchen print. */
export const lastKitchenPrintFailures = (): readonly string[] => failedPlaces;

/**
 * One ticket on the printer of each kitchen station; the kitchen printer takes the rest. Answers
 * whether all came out, now or before, and never rejects.
 */
export async function printKitchen(
  orderId: string,
  options: KitchenTicketOptions = {},
  { order, reprint = false, onTicket }: Extra = {},
): Promise<boolean> {
  failedPlaces = [];
  const paired = useThermalPrinters.getState();
  const defaultPrinter = kitchenPrinter(paired);
  if (!defaultPrinter || !(await getThermalTransport())) return false;
  try {
    const whole = order ?? (await fetchOrderById(orderId));
    const stations = paired.printers.map((printer) => [printer.station, printer] as const);
    const routes = routeKitchenItems(whole.items, stations, defaultPrinter);
    const print = reprint ? printAndRemember : printOnce;
    const failed: string[] = [];
    for (const { target, items } of routes) {
      const stationLabel = target.station?.trim() || null;
      const isPrinted = await report(
        print(kitchenTicketKey(orderId, target.deviceId), items, (dishes) => {
          onTicket?.();
          return printTicket(target, { ...whole, items: dishes }, { ...options, stationLabel });
        }),
      );
      if (!isPrinted) failed.push(stationLabel ?? target.name);
    }
    failedPlaces = failed;
    return failed.length === 0;
  } catch (error) {
    warnThermal('The kitchen tickets could not be made.', error);
    return false;
  }
}

/**
 * The same, one after the other, as only the last failures are kept. Answers null when all came out, or else
 * the places that failed, if any was reached.
 */
export const printKitchenInTurn = (...print: Parameters<typeof printKitchen>) =>
  oneAfterAnother('kitchen-tickets', async () =>
    (await printKitchen(...print)) ? null : lastKitchenPrintFailures().join(', '),
  );

/** The whole order on the kitchen printer, however often it is asked for. */
export async function printKitchenFromOrder(
  order: PrintedOrder,
  options: KitchenTicketOptions = {},
): Promise<boolean> {
  const printer = kitchenPrinter(useThermalPrinters.getState());
  return printer !== null && report(printTicket(printer, order, options));
}

async function printTicket(
  printer: ThermalPrinter,
  order: PrintedOrder,
  options: KitchenTicketOptions,
) {
  const ticket = await kitchenTicketOf(order, options);
  await sendToPrinter(printer, encodeKitchen(ticket, printer.cols));
}

const report = (print: Promise<void>) =>
  print.then(
    () => true,
    (error) => {
      warnThermal('A kitchen ticket was not printed.', error);
      return false;
    },
  );
