/*
 * Turns an order into a printed receipt on the receipt printer and answers with an outcome instead
 * of rejecting. Both exported functions hand a way of getting the order to the same private
 * function, which reads, formats, encodes and sends in turn.
 */
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { ReceiptMeta } from '../documents/formatReceipt';
import { receiptOf } from '../documents/receiptOf';
import { encodeReceipt } from '../tickets/encodeReceipt';
import { mayBeOnPaper } from '../transport/mayBeOnPaper';
import { sendToPrinter } from '../transport/sendToPrinter';
import { warnThermal } from '../transport/warnThermal';
import { receiptPrinter, useThermalPrinters } from './thermalPrinters';

type Meta = Partial<ReceiptMeta>;

/** `in-doubt`: it broke off, and some of it may be on paper. */
export type ReceiptOutcome = 'printed' | 'in-doubt' | 'failed';

/** Never rejects. Reads the order unless it is given. */
export const printReceipt = (orderId: string, meta?: Meta, order?: PrintedOrder) =>
  print(async () => order ?? fetchOrderById(orderId), meta);

/** For orders that the server doesn't know yet. */
export const printReceiptFromOrder = (order: PrintedOrder, meta?: Meta) =>
  print(async () => order, meta);

async function print(readOrder: () => Promise<PrintedOrder>, meta?: Meta): Promise<ReceiptOutcome> {
  const printer = receiptPrinter(useThermalPrinters.getState());
  if (!printer) return 'failed';
  // Stays so when reading, formatting or encoding throws, since nothing has been sent by then.
  let outcome: ReceiptOutcome = 'failed';
  try {
    const receipt = await receiptOf(await readOrder(), meta);
    // This inner catch sees only errors of sending. It rethrows, so that the outer one logs every
    // failure and returns the outcome set here.
    await sendToPrinter(printer, encodeReceipt(receipt, printer.cols)).catch((error) => {
      if (mayBeOnPaper(error)) outcome = 'in-doubt';
      throw error;
    });
    return 'printed';
  } catch (error) {
    warnThermal('The receipt was not printed.', error);
    return outcome;
  }
}
