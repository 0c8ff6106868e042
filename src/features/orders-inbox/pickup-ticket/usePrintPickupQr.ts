/*
 * Prints the slip with which a customer collects an online order. Permission and order are checked
 * first, then the printer; only then is the slip built and sent, and its outcome becomes a haptic
 * or a toast. One print runs at a time, and isPrinting follows it.
 */
import { hapticSuccess } from '@/core/haptics/haptics';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { canPrintOnlinePickupQr } from '@/domain/orders/online/onlineOrderActions';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { usePrintThermal } from '@/printing/paired-printers/usePrintThermal';
import { useReceiptMeta } from '@/printing/receipts/useReceiptMeta';
import { buildPickupQrSlip } from './buildPickupQrSlip';

const FOOTER = 'Acércate al mostrador con este código para retirar tu pedido';

/** Prints the ticket on this device only: the customer waits in front of it. Reports its failures itself. */
export function usePrintPickupQr() {
  const canValidate = useCan('ONLINE_ORDER_VALIDATE');
  const { available, printReceiptFromOrder } = usePrintThermal();
  const receiptMeta = useReceiptMeta();
  const { run, isRunning } = useOneAtATime();

  async function print(order: OnlineOrder) {
    // A missing permission and an unsuitable order give the same message.
    if (!canValidate || !canPrintOnlinePickupQr(order)) {
      return warn('Este pedido no tiene un QR de retiro disponible');
    }
    if (!available) return warn('El QR de retiro necesita una impresora térmica');
    // The slip carries the items' real prices beside totals of '0', so without hidePrices the
    // paper would show sums that don't agree.
    const meta = { ...receiptMeta({ footer: FOOTER }), hidePrices: true };
    const outcome = await printReceiptFromOrder(buildPickupQrSlip(order), meta);
    // Any outcome other than 'printed' is told as a failure.
    if (outcome === 'printed') hapticSuccess();
    else addToast({ title: 'No se pudo imprimir el QR de retiro', color: 'danger' });
  }

  return { isPrinting: isRunning, print: (order: OnlineOrder) => run(() => print(order)) };
}

const warn = (title: string) => addToast({ title, color: 'warning' });
