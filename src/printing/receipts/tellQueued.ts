import { addToast } from '@/core/notices/addToast';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { ReceiptMeta } from '../documents/formatReceipt';
import { printReceiptPage } from './printReceiptPage';

type Queued = {
  /** The printers of other devices that have them now. */
  ticketAt?: readonly string[];
  receiptAt?: string | null;
  /** To show the receipt here as well. */
  receipt?: { orderId: string; meta: ReceiptMeta };
  /** For whoever wants the ticket out of this device's own printer. */
  printHere?: () => void;
};

/** One notice for all papers of a sale: on a phone there is no room for more. */
export function tellQueued({ ticketAt = [], receiptAt, receipt, printHere }: Queued) {
  const printers = [...new Set([...ticketAt, receiptAt])].filter(Boolean).join(' y ');
  if (!printers) return;
  addToast({
    title: titleOf(ticketAt.length > 0, Boolean(receiptAt)),
    description: `Queda en la cola de ${printers}; revisá su estado de impresión.`,
    color: 'success',
    // In a rush, each sale has one.
    dedupeKey: 'queued-papers',
    isRoutine: true,
    action: printHere
      ? { label: 'Imprimir acá', onPress: printHere }
      : receipt && receiptAt
        ? { label: 'Ver PDF', onPress: () => void showReceipt(receipt) }
        : undefined,
  });
}

function titleOf(hasTicket: boolean, hasReceipt: boolean) {
  if (!hasReceipt) return 'Comanda enviada a la cocina';
  return hasTicket ? 'Comanda y comprobante enviados' : 'Comprobante enviado a imprimir';
}

const showReceipt = ({ orderId, meta }: NonNullable<Queued['receipt']>) =>
  fetchOrderById(orderId)
    .then((order) => printReceiptPage(order, meta))
    .catch(() => addToast({ title: 'No se pudo abrir el comprobante', color: 'danger' }));
