import { useEffect, useRef } from 'react';
import { KITCHEN_ROUND_LABEL } from '@/domain/orders/labels/kitchenRoundLabel';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { SoldOffline } from '@/domain/sales/checkout/end/printedCart';
import type { SoldTicket } from '@/domain/sales/checkout/on-screen/finishSale';
import { bringNewTicket, bringTicket } from '@/printing/kitchen-tickets/bringTicket';
import { soldTicketId } from '@/printing/kitchen-tickets/ticketIds';
import { oweTicket } from '@/printing/kitchen-tickets/ticketRecords';
import { useReceiptMeta } from '@/printing/receipts/useReceiptMeta';
import { oweOfflineTicket, printOfflineSale, reprintOfflineSale } from './printOfflineSale';
import { printSale } from './printSale';

/** Under one id, by which its printing asks for what was kept. */
const ticketOf = (sold: SoldTicket) => ({ id: soldTicketId(sold.orderId, sold.dishes), ...sold });

/** What the terminal prints without being asked. Nobody waits for it, and it reports its failures itself. */
export function useTerminalAutoPrint() {
  const receiptMeta = useReceiptMeta();
  // A charge takes its time, and the settings may arrive meanwhile.
  const latest = useRef(receiptMeta);
  useEffect(() => {
    latest.current = receiptMeta;
  });

  return {
    keepTicket: (sold: SoldTicket) => oweTicket(ticketOf(sold)),

    printOnSale: (orderId: string, sold: PrintedOrder) =>
      void printSale(orderId, sold, latest.current()),

    printOnOfflineSale: (order: PrintedOrder, tableLabel?: string | null) =>
      void printOfflineSale(order, tableLabel, latest.current()),

    reprintOfflineSale: (sale: SoldOffline) => reprintOfflineSale(sale, latest.current()),

    printOnOfflineTab: (...sold: Parameters<typeof oweOfflineTicket>) =>
      void oweOfflineTicket(...sold).then(bringTicket),

    printOnOpenTab: (saved: SoldTicket) => void bringNewTicket(ticketOf(saved)),

    printRoundDelta: (
      round: PrintedOrder,
      tableLabel?: string | null,
      /** Null for the first dishes of an order: cooks would look for earlier ones. */
      roundLabel?: string | null,
    ) =>
      void bringNewTicket({
        id: soldTicketId(round.id, round),
        orderId: round.id,
        dishes: round,
        bookedAt: round.updatedAt,
        sentAt: round.createdAt,
        tableLabel,
        roundLabel: roundLabel ?? KITCHEN_ROUND_LABEL,
        ...(roundLabel === null && { isFirstRound: true }),
      }),
  };
}
