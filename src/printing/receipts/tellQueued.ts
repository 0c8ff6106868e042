import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { ReceiptMeta } from '../documents/formatReceipt';
import { printReceiptPage } from './printReceiptPage';

/** A receipt that another device has to print. */
export type ReceiptElsewhere = { orderId: string; meta: Partial<ReceiptMeta> };

/** For whoever has pressed: they must read where it comes out, also over the sheet of the press. */
export const tellQueued = (printerName: string, receipt: ReceiptElsewhere) =>
  addToast({
    ...noticeOf(receipt),
    title: 'Comprobante enviado a imprimir',
    description: `Queda en la cola de ${printerName}; revisá su estado de impresión.`,
    color: 'success',
  });

type NotOut = {
  /** Some of it may be on paper, which only people there can see. */
  isUncertain: boolean;
  /** Nobody has pressed for it. */
  isRoutine: boolean;
};

/** Its customer waits for it, or has gone without. */
export const tellNotOut = (
  printerName: string,
  receipt: ReceiptElsewhere,
  { isUncertain, isRoutine }: NotOut,
) =>
  addToast({
    ...noticeOf(receipt),
    title: `El comprobante ${isUncertain ? 'puede no haber salido' : 'no salió'} en ${printerName}`,
    description: isUncertain
      ? 'Preguntá allá antes de imprimirlo de nuevo.'
      : 'Ningún equipo lo imprimió todavía. Podés sacarlo desde acá.',
    color: 'warning',
    isRoutine,
  });

const noticeOf = (receipt: ReceiptElsewhere): Pick<AddToastOptions, 'dedupeKey' | 'action'> => ({
  // In a rush, each sale has one.
  dedupeKey: 'queued-papers',
  action: { label: 'Ver PDF', onPress: () => void showReceipt(receipt) },
});

const showReceipt = ({ orderId, meta }: ReceiptElsewhere) =>
  fetchOrderById(orderId)
    .then((order) => printReceiptPage(order, meta))
    .catch(() => addToast({ title: 'No se pudo abrir el comprobante', color: 'danger' }));
