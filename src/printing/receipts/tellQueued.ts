import { addToast } from '@/core/notices/addToast';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { ReceiptMeta } from '../documents/formatReceipt';
import { printReceiptPage } from './printReceiptPage';

type Queued = {
  /** The printer of another device that has it now. */
  receiptAt: string;
  /** To show it here as well. */
  receipt: { orderId: string; meta: ReceiptMeta };
  /** Nobody has pressed for it. Who has must read where it comes out, also over the sheet of the press. */
  isRoutine?: boolean;
};

export function tellQueued({ receiptAt, receipt, isRoutine }: Queued) {
  addToast({
    title: 'Comprobante enviado a imprimir',
    description: `Queda en la cola de ${receiptAt}; revisá su estado de impresión.`,
    color: 'success',
    // In a rush, each sale has one.
    dedupeKey: 'queued-papers',
    isRoutine,
    action: { label: 'Ver PDF', onPress: () => void showReceipt(receipt) },
  });
}

const showReceipt = ({ orderId, meta }: Queued['receipt']) =>
  fetchOrderById(orderId)
    .then((order) => printReceiptPage(order, meta))
    .catch(() => addToast({ title: 'No se pudo abrir el comprobante', color: 'danger' }));
