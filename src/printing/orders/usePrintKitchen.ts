import { useRef, useState } from 'react';
import { hapticSuccess } from '@/core/haptics/haptics';
import { addToast } from '@/core/notices/addToast';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { KitchenTicketOptions } from '../documents/formatKitchenTicket';
import type { PrintedOrder } from '../documents/printedOrder';
import { hasKitchenTicket } from '../paired-printers/kitchenPrintRecord';
import { lastKitchenPrintFailures } from '../paired-printers/printKitchen';
import { usePrintThermal } from '../paired-printers/usePrintThermal';
import { useRelayPrint } from '../relay/useRelayPrint';
import { printKitchenRound } from './printKitchenRound';
import { queuedElsewhere } from './queuedElsewhere';

type KitchenPrint = {
  /** Also prints the tickets that came out here before. */
  reprint?: boolean;
  /** Where no printer can take it, nobody hears of that. */
  silent?: boolean;
  /** What has just joined the order. Alone it is printed if the rest came out here before. */
  added?: PrintedOrder;
};

export type PrintKitchen = ReturnType<typeof usePrintKitchen>['print'];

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
    { added, reprint }: KitchenPrint,
  ) {
    if (added && hasKitchenTicket(orderId)) return printAdded(orderId, added, options);
    if (await thermal.printKitchen(orderId, options, { reprint })) return hapticSuccess();
    // Nobody knows how much came out, so another device must not print it all again.
    const places = lastKitchenPrintFailures().join(', ');
    const title = 'No se pudo imprimir la comanda';
    addToast({ title: places ? `${title} de ${places}` : title, color: 'danger' });
  }

  async function printElsewhere(orderId: string, options: KitchenTicketOptions) {
    const result = await relay.relayKitchen(orderId, options);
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

  return {
    isPrinting,
    async print(orderId: string, tableLabel?: string | null, how: KitchenPrint = {}) {
      const ticket = how.added ?? orderId;
      if (waiting.current.has(ticket)) return;
      if (!thermal.available && !relay.canRelay) {
        if (how.silent) return;
        addToast({ title: 'La comanda necesita una impresora térmica', color: 'warning' });
        return;
      }
      waiting.current.add(ticket);
      setPrinting(true);
      const fontSize = settings?.kitchenTicketFontSize;
      const options = { tableLabel: tableLabel ?? null, ...(fontSize && { fontSize }) };
      line.current = line.current.then(() =>
        thermal.available ? printHere(orderId, options, how) : printElsewhere(orderId, options),
      );
      await line.current;
      waiting.current.delete(ticket);
      setPrinting(waiting.current.size > 0);
    },
  };
}

async function printAdded(orderId: string, added: PrintedOrder, options: KitchenTicketOptions) {
  const order = await fetchOrderById(orderId).catch(() => null);
  const { orderNumber = null, qrToken } = order ?? {};
  await printKitchenRound({ ...added, id: orderId, orderNumber, qrToken }, options);
}
