import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { BranchSettings } from '@/domain/branches/types';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { ReceiptMeta } from '@/printing/documents/formatReceipt';
import { printKitchenPart } from '@/printing/orders/printKitchenRound';
import { printReceiptFromOrder } from '@/printing/paired-printers/printReceipt';
import {
  kitchenPrinter,
  receiptPrinter,
  useThermalPrinters,
} from '@/printing/paired-printers/thermalPrinters';
import { type PrintStep, printSequence, stepOn } from '@/printing/printSequence';
import { pause } from '@/printing/transport/pause';

type OfflineSale = { order: PrintedOrder; tableLabel?: string | null };

/** The papers of a sale that the server hasn't heard of yet: the same as those of any other sale. */
export async function printOfflineSale(
  { order, tableLabel }: OfflineSale,
  settings: BranchSettings | undefined,
  meta: ReceiptMeta,
) {
  const paired = useThermalPrinters.getState();
  const forReceipt = receiptPrinter(paired);
  const forKitchen = kitchenPrinter(paired);
  const steps: PrintStep[] = [];
  if (settings?.autoprintReceiptOnPayment !== false && forReceipt) {
    steps.push(
      stepOn(forReceipt, async () =>
        addToast((await printReceiptFromOrder(order, meta)) ? PRINTED : NOT_PRINTED),
      ),
    );
  }
  if (settings && isSwitchedOn(settings, 'autoprintKitchenTicket') && forKitchen) {
    const options = { tableLabel, fontSize: settings.kitchenTicketFontSize };
    steps.push(stepOn(forKitchen, () => printKitchenPart(order, options)));
  }
  await printSequence(steps, { sleep: pause });
}

const PRINTED: AddToastOptions = {
  title: 'Venta offline cobrada — ticket impreso. Se sincroniza al reconectar.',
  color: 'success',
};

const NOT_PRINTED: AddToastOptions = {
  title: 'Venta offline cobrada. No se pudo imprimir el ticket.',
  color: 'warning',
};
