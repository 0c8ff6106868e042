/*
 * Gives screens a `print` call for the receipt of one order. It heads the receipt with the
 * branch's settings and the caller's extras, reads the order from the server and tries the ways to
 * paper in turn, each only after the one before did not work. Errors of the whole chain end in a
 * single notice, so callers need not catch them.
 */
import { errorText } from '@/core/errors/errorText';
import { isUnanswered } from '@/core/errors/httpStatus';
import { hapticSuccess } from '@/core/haptics/haptics';
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { notePrintedBill } from '@/domain/sales/payments/printedBills';
import type { ReceiptMeta } from '../documents/formatReceipt';
import { usePrintThermal } from '../paired-printers/usePrintThermal';
import { useRelayPrint } from '../relay/useRelayPrint';
import type { ReceiptExtra } from './buildReceiptMeta';
import { printReceiptPage } from './printReceiptPage';
import { tellQueued } from './tellQueued';
import { useReceiptMeta } from './useReceiptMeta';

/**
 * Prints the receipt of an order that the server has: on this device's printer, else on another
 * device's, else through the system's print dialog. Reports its failures itself.
 */
export function usePrintReceipt() {
  const receiptMeta = useReceiptMeta();
  const thermal = usePrintThermal();
  const relay = useRelayPrint();
  const { run, isRunning } = useOneAtATime();

  async function printOrder(orderId: string, meta: ReceiptMeta) {
    // Once for all ways: of a silent service, people would wait for each reading.
    const order = await fetchOrderById(orderId);
    // The bill is noted only after this resolves. If it rejects, the order does not count as
    // printed.
    await printSomewhere(order, meta);
    notePrintedBill(order);
  }

  async function printSomewhere(order: PosOrder, meta: ReceiptMeta) {
    const { id: orderId } = order;
    // `available` is checked first, so a device without a printer goes straight to the relay. A
    // print that answers false goes on to the relay too.
    if (thermal.available && (await thermal.printReceipt(orderId, meta, order))) {
      hapticSuccess();
      return;
    }
    const relayed = await relay.relayReceipt(orderId, meta, order);
    if (!relayed.ok) {
      await printReceiptPage(order, meta);
      return;
    }
    hapticSuccess();
    tellQueued({ receiptAt: relayed.printerName, receipt: { orderId, meta } });
  }

  return {
    isPrinting: isRunning,
    // The catch sits inside `run`, so it covers the read of the order as well as the printing. The
    // notice explains the cause only when the service gave no answer; for other errors the title
    // stands alone.
    print: (orderId: string, extra?: ReceiptExtra) =>
      run(() =>
        printOrder(orderId, receiptMeta(extra)).catch((error) =>
          addToast({
            title: 'No se pudo imprimir el comprobante',
            description: isUnanswered(error) ? errorText(error) : undefined,
            color: 'danger',
          }),
        ),
      ),
  };
}
