/*
 * Goes through the ways to print until one takes the receipt. `print` reads the order once and
 * hands it to printSomewhere, which uses this device's printer or passes on to printElsewhere,
 * where another device's queue comes before the system's dialog. Only a clear failure moves on by
 * itself; after an unclear one a person decides, as a second attempt could give two copies.
 */
import { errorText } from '@/core/errors/errorText';
import { mayBeDone } from '@/core/errors/failedWrite';
import { hapticSuccess } from '@/core/haptics/haptics';
import { addToast } from '@/core/notices/addToast';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { notePrintedBill } from '@/domain/sales/payments/printedBills';
import type { ReceiptMeta } from '../documents/formatReceipt';
import { printReceipt } from '../paired-printers/printReceipt';
import { readHouse } from '../places/readHouse';
import { type House, placeOfReceipt } from '../places/whereItPrints';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import type { ReceiptExtra } from './buildReceiptMeta';
import { printReceiptPage } from './printReceiptPage';
import { queueReceipt } from './queueReceipt';
import { queueThatAnswers } from './queueThatAnswers';
import { tellInDoubt } from './tellInDoubt';
import { tellQueued } from './tellQueued';
import { tellUnlessOut } from './tellUnlessOut';
import { useReceiptMeta } from './useReceiptMeta';

/**
 * Prints the receipt of an order that the server has: on this device's printer, else on that of another device that
 * takes its papers, else through the system's print dialog. Reports its failures itself.
 */
export function usePrintReceipt() {
  const receiptMeta = useReceiptMeta();
  const branchId = useCurrentBranchId();
  const { run, isRunning } = useOneAtATime();

  async function printOrder(orderId: string, meta: ReceiptMeta) {
    // Once for all ways: of a silent service, people would wait for each reading.
    const order = await fetchOrderById(orderId);
    // The bill is noted once this settles without throwing, so a receipt that is only queued, or
    // in doubt, counts as well.
    await printSomewhere(order, meta);
    notePrintedBill(order);
  }

  async function printSomewhere(order: PosOrder, meta: ReceiptMeta) {
    const house = await readHouse(branchId);
    const place = placeOfReceipt(house);
    if (place?.at !== 'here') return printElsewhere(order, meta, house);
    const outcome = await printReceipt(order.id, meta, order);
    if (outcome === 'printed') return hapticSuccess();
    // Names the printer that has just failed, so that the search for another place can take it
    // into account.
    const elsewhere = () => printElsewhere(order, meta, house, place.printer);
    if (outcome === 'failed') return elsewhere();
    // The button is pressed outside the run that showed it, so it needs a turn and an error
    // handler of its own.
    tellInDoubt(() => void run(() => elsewhere().catch(tellFailed)));
  }

  async function printElsewhere(
    order: PosOrder,
    meta: ReceiptMeta,
    house: House,
    failed?: ThermalPrinter,
  ) {
    const receipt = { orderId: order.id, branchId, meta };
    const place = await queueThatAnswers(house, branchId, failed);
    const queued = place && (await queueReceipt(place, { ...receipt, order }));
    // Reached both when no queue answers and when the service doesn't take the job.
    if (!queued) return printReceiptPage(order, meta);
    hapticSuccess();
    tellQueued(queued.printer.name, receipt);
    // Not awaited: following the job would keep `isPrinting` true and hold up the next receipt.
    void tellUnlessOut(queued, receipt, { isRoutine: false });
  }

  return {
    isPrinting: isRunning,
    print: (orderId: string, extra?: ReceiptExtra) =>
      run(() => printOrder(orderId, receiptMeta(extra)).catch(tellFailed)),
  };
}

/**
 * The error's own text is added only where mayBeDone holds; otherwise the title stands alone.
 */
const tellFailed = (error: unknown) =>
  addToast({
    title: 'No se pudo imprimir el comprobante',
    description: mayBeDone(error) ? errorText(error) : undefined,
    color: 'danger',
  });
