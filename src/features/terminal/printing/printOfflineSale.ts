import { queryClient } from '@/core/cache/queryClient';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { OFFLINE_ORDER_ID } from '@/domain/orders/buildOfflinePrintOrder';
import { KITCHEN_ROUND_LABEL } from '@/domain/orders/labels/kitchenRoundLabel';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { withGuestNotes } from '@/domain/orders/withGuestNotes';
import { knownOrdersAt } from '@/domain/room/tables/knownSeat';
import type { SoldOffline } from '@/domain/sales/checkout/end/printedCart';
import type { UnansweredRound } from '@/domain/sales/offline-queue/storage/queuedSale';
import type { ReceiptMeta } from '@/printing/documents/formatReceipt';
import { bringTicket } from '@/printing/kitchen-tickets/bringTicket';
import { soldTicketId } from '@/printing/kitchen-tickets/ticketIds';
import { oweTicket } from '@/printing/kitchen-tickets/ticketRecords';
import { printReceiptFromOrder } from '@/printing/paired-printers/printReceipt';
import { receiptPlace, tellUnlessPrinted } from '@/printing/receipts/paidReceipt';
import { printReceiptPage } from '@/printing/receipts/printReceiptPage';
import { tellInDoubt } from '@/printing/receipts/tellInDoubt';
import { printPapers } from './printPapers';

/**
 * The ticket of a sale without a network. Where nobody can print it, the kitchen gets it with the upload. What was said
 * of the guests at its table before, as of an allergy, is on the paper alone: others may sit there by then.
 */
export const oweOfflineTicket = (
  order: PrintedOrder,
  tableLabel?: string | null,
  round?: UnansweredRound,
) =>
  oweTicket({
    id: soldTicketId(order.id, order),
    // Some were paid before the network went away.
    orderId: order.id === OFFLINE_ORDER_ID ? null : order.id,
    dishes: withTableNotes(order),
    tableLabel,
    ...(round && { ...round, roundLabel: KITCHEN_ROUND_LABEL }),
  });

const withTableNotes = (order: PrintedOrder): PrintedOrder =>
  order.tableId
    ? {
        ...order,
        notes: withGuestNotes(order.notes, knownOrdersAt(queryClient, order.tableId)) ?? null,
      }
    : order;

/** The papers of a sale that the server hasn't heard of yet: the same as those of any other sale. */
export async function printOfflineSale(
  order: PrintedOrder,
  tableLabel: string | null | undefined,
  meta: ReceiptMeta,
) {
  const ticket = await oweOfflineTicket(order, tableLabel);
  const place = await receiptPlace(useCurrentUserStore.getState().activeBranchId);
  async function printReceipt() {
    const outcome = await printReceiptFromOrder(order, { ...meta, tableLabel });
    if (outcome === 'printed') addToast(PRINTED);
    else tellUnlessPrinted(outcome, NOT_PRINTED);
  }
  await printPapers({
    sold: order,
    receipt: place?.at === 'here' ? printReceipt : undefined,
    kitchenTicket: () => bringTicket(ticket),
  });
}

/** Here, or else through the system's print dialog: no other device knows of the sale. */
export async function reprintOfflineSale({ order, tableLabel }: SoldOffline, meta: ReceiptMeta) {
  const paper = { ...meta, tableLabel };
  const outcome = await printReceiptFromOrder(order, paper);
  const printElsewhere = () =>
    printReceiptPage(order, paper).catch(() =>
      addToast({ title: 'No se pudo imprimir el comprobante', color: 'danger' }),
    );
  if (outcome === 'failed') await printElsewhere();
  else if (outcome === 'in-doubt') tellInDoubt(() => void printElsewhere());
}

const PRINTED: AddToastOptions = {
  title: 'Venta offline cobrada — ticket impreso. Se sincroniza al reconectar.',
  color: 'success',
};

const NOT_PRINTED: AddToastOptions = {
  title: 'Venta offline cobrada. No se pudo imprimir el ticket.',
  color: 'warning',
};
