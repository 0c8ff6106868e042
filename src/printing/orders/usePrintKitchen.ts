import { useRef, useState } from 'react';
import { hapticSuccess } from '@/core/haptics/haptics';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { PosOrder } from '@/domain/orders/types';
import type { KitchenTicketOptions } from '../documents/formatKitchenTicket';
import { hasJoined, joinedPart } from '../documents/joinedPart';
import { withKnownChoices } from '../documents/withKnownChoices';
import { hasKitchenTicket, isOwed } from '../paired-printers/kitchenPrintRecord';
import { lastKitchenPrintFailures } from '../paired-printers/printKitchen';
import { usePrintThermal } from '../paired-printers/usePrintThermal';
import { useRelayPrint } from '../relay/useRelayPrint';
import { getThermalTransport } from '../transport/transportRegistry';
import { printKitchenPart, printKitchenRound } from './printKitchenRound';
import { queuedElsewhere } from './queuedElsewhere';
import { warnKitchenUnreached } from './warnKitchenUnreached';

type KitchenPrint = {
  /** Also prints the tickets that came out here before. */
  reprint?: boolean;
  /** Where no printer can take it, nobody hears of that. */
  silent?: boolean;
  /** What was just sent. If it has joined an order that was open, it is printed alone. */
  added?: PrintedOrder;
};

export type KitchenPrinting = ReturnType<typeof usePrintKitchen>;

/**
 * Prints the kitchen tickets of an order that the server has: on this device's printers, or on another
 * device's if it has none. Tickets wait for each other. Reports its failures itself.
 */
export function usePrintKitchen() {
  const { data: settings } = useBranchSettings(useCurrentBranchId());
  const thermal = usePrintThermal();
  const relay = useRelayPrint();
  const [isPrinting, setPrinting] = useState(false);
  const waiting = useRef(new Set<string | PrintedOrder>());
  const line = useRef(Promise.resolve());

  async function printHere(
    orderId: string,
    options: KitchenTicketOptions,
    { added, reprint, silent }: KitchenPrint,
  ) {
    const saved = added && (await fetchOrderById(orderId).catch(() => undefined));
    if (added && isRound(orderId, added, saved)) {
      return printKitchenRound(joinedPart(added, saved ?? { id: orderId }), options);
    }
    const order = added && saved && withKnownChoices(saved, added);
    let ticketCount = 0;
    const onTicket = () => {
      ticketCount += 1;
    };
    if (await thermal.printKitchen(orderId, options, { order, reprint, onTicket })) {
      hapticSuccess();
      const cameOutBefore = ticketCount === 0 && hasKitchenTicket(orderId);
      const printAgain = () => void printHere(orderId, options, { reprint: true });
      if (cameOutBefore && !silent) tellPrintedBefore(printAgain);
      return;
    }
    // Nobody knows how much came out, so another device must not print it all again.
    const places = lastKitchenPrintFailures().join(', ');
    const title = 'No se pudo imprimir la comanda';
    addToast({ title: places ? `${title} de ${places}` : title, color: 'danger' });
  }

  async function printElsewhere(
    orderId: string,
    options: KitchenTicketOptions,
    { added, silent }: KitchenPrint,
  ) {
    if (!(await relay.mayRelay())) {
      if (!silent) addToast(NO_PRINTER);
      return;
    }
    const result = await relay.relayKitchen(orderId, options, added);
    if (result.ok) {
      hapticSuccess();
      addToast({
        title: 'Comanda enviada a la cocina',
        description: queuedElsewhere(result.printerName),
        color: 'success',
      });
    } else {
      addToast({
        title: 'No se pudo enviar la comanda',
        description: result.error,
        color: 'danger',
      });
    }
  }

  function ticketOptions(tableLabel: string | null | undefined): KitchenTicketOptions {
    const fontSize = settings?.kitchenTicketFontSize;
    return { tableLabel: tableLabel ?? null, ...(fontSize && { fontSize }) };
  }

  return {
    isPrinting,
    /** Of an order that waits for the network: without a printer here, the kitchen can't hear of it. */
    async printUnsent(order: PrintedOrder, tableLabel?: string | null) {
      if (thermal.available) await printKitchenPart(order, ticketOptions(tableLabel));
      else if (await relay.mayRelay()) await warnKitchenUnreached(settings?.kdsEnabled === true);
    },

    async print(orderId: string, tableLabel?: string | null, how: KitchenPrint = {}) {
      const ticket = how.added ?? orderId;
      if (waiting.current.has(ticket)) return;
      waiting.current.add(ticket);
      setPrinting(true);
      const options = ticketOptions(tableLabel);
      line.current = line.current.then(async () => {
        // Only asking for it tells whether there is a way to the paired printers.
        const isHere = thermal.available && (await getThermalTransport()) !== null;
        await (isHere ? printHere : printElsewhere)(orderId, options, how);
      });
      await line.current;
      waiting.current.delete(ticket);
      setPrinting(waiting.current.size > 0);
    },
  };
}

/** Who opened the account has told the kitchen of the rest, unless that failed on this device. */
const isRound = (orderId: string, added: PrintedOrder, order: PosOrder | undefined) =>
  hasKitchenTicket(orderId) ||
  (order !== undefined && hasJoined(added, order) && !isOwed(order.items));

const tellPrintedBefore = (printAgain: () => void) =>
  addToast({
    title: 'Esta comanda ya se imprimió en este equipo',
    color: 'info',
    action: { label: 'Imprimir otra vez', onPress: printAgain },
  });

const NO_PRINTER: AddToastOptions = {
  title: 'La comanda necesita una impresora térmica',
  color: 'warning',
};
