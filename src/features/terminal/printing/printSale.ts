/*
 * Records the kitchen ticket of a paid sale as owed, then asks where the receipt belongs. For a
 * queue, the ticket sets off by itself and the receipt is sent there. In other cases printPapers
 * gets both and decides whether one waits for the other.
 */
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { ReceiptMeta } from '@/printing/documents/formatReceipt';
import { bringTicket } from '@/printing/kitchen-tickets/bringTicket';
import { soldTicketId } from '@/printing/kitchen-tickets/ticketIds';
import { oweTicket } from '@/printing/kitchen-tickets/ticketRecords';
import { printCopy, receiptPlace, sendReceipt } from '@/printing/receipts/paidReceipt';
import { printPapers } from './printPapers';

/** The papers of a paid sale: the receipt, then the kitchen ticket. Here, or else where another device prints. */
export async function printSale(orderId: string, sold: PrintedOrder, meta: ReceiptMeta) {
  // It is recorded before any paper starts, so that both ways below bring the same record.
  const ticket = await oweTicket({ id: soldTicketId(orderId, sold), orderId, dishes: sold });
  const branchId = useCurrentUserStore.getState().activeBranchId;
  const place = await receiptPlace(branchId);
  if (place?.at === 'queue') {
    void bringTicket(ticket);
    return sendReceipt(place, { orderId, branchId, meta });
  }
  // With no place for a receipt the ticket still prints, alone.
  await printPapers({
    sold,
    receipt: place ? () => printCopy(orderId, meta, sold) : undefined,
    kitchenTicket: () => bringTicket(ticket),
  });
}
