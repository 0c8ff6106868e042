import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { BranchSettings } from '@/domain/branches/types';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { PosOrder } from '@/domain/orders/types';
import type { ReceiptMeta } from '@/printing/documents/formatReceipt';
import { withKnownChoices } from '@/printing/documents/withKnownChoices';
import { printKitchen } from '@/printing/paired-printers/printKitchen';
import { printReceipt } from '@/printing/paired-printers/printReceipt';
import type { ThermalPrinter } from '@/printing/paired-printers/ThermalPrinter';
import {
  kitchenPrinter,
  receiptPrinter,
  useThermalPrinters,
} from '@/printing/paired-printers/thermalPrinters';
import { type PrintStep, printSequence, stepOn } from '@/printing/printSequence';
import { pause } from '@/printing/transport/pause';

/** What a paid sale leaves on the printers of this device: the receipt, then the kitchen ticket. */
export async function printSale(
  orderId: string,
  settings: BranchSettings | undefined,
  meta: ReceiptMeta,
  sold?: PrintedOrder,
) {
  const paired = useThermalPrinters.getState();
  const forReceipt = receiptPrinter(paired);
  const forKitchen = kitchenPrinter(paired);
  const wantsReceipt = settings?.autoprintReceiptOnPayment !== false;
  if (wantsReceipt && !forReceipt && paired.printers.length > 0) addToast(NO_RECEIPT_PRINTER);

  let order: Promise<PosOrder | undefined> | undefined;
  let hasFailed = false;
  const step = (
    printer: ThermalPrinter,
    print: (order: PosOrder | undefined) => Promise<boolean>,
  ): PrintStep =>
    stepOn(printer, async () => {
      order ??= fetchOrderById(orderId).then(
        (paid) => (sold ? withKnownChoices(paid, sold) : paid),
        () => undefined,
      );
      if (!(await print(await order))) hasFailed = true;
    });

  const steps: PrintStep[] = [];
  if (wantsReceipt && forReceipt) {
    steps.push(step(forReceipt, (order) => printReceipt(orderId, meta, order)));
  }
  if (settings && isSwitchedOn(settings, 'autoprintKitchenTicket') && forKitchen) {
    const options = { fontSize: settings.kitchenTicketFontSize };
    steps.push(step(forKitchen, (order) => printKitchen(orderId, options, { order })));
  }
  await printSequence(steps, { sleep: pause });
  if (hasFailed) addToast(NOT_PRINTED);
}

const NO_RECEIPT_PRINTER: AddToastOptions = {
  title: 'Venta cobrada — sin impresora de recibo asignada, el ticket no se imprimió.',
  color: 'warning',
};

const NOT_PRINTED: AddToastOptions = {
  title: 'No se pudo imprimir el ticket. Reimprimí desde el menú.',
  color: 'warning',
};
