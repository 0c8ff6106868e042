import { withinLimit } from '@/core/api/timeLimit';
import { queryClient } from '@/core/cache/queryClient';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { tenantSettingsQuery } from '@/domain/branches/business-settings/tenantSettingsQueries';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import { isPaid } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { ReceiptMeta } from '../documents/formatReceipt';
import { withKnownChoices } from '../documents/withKnownChoices';
import { printReceipt, type ReceiptOutcome } from '../paired-printers/printReceipt';
import { receiptPrinter, useThermalPrinters } from '../paired-printers/thermalPrinters';
import { readHouse } from '../places/readHouse';
import { PATIENCE_MS, settingsAt } from '../places/settingsAt';
import { type Place, placeOfReceipt } from '../places/whereItPrints';
import { printSequence, stepOn } from '../printSequence';
import { LOOK_FIRST } from '../transport/mayBeOnPaper';
import { pause } from '../transport/pause';
import { buildReceiptMeta } from './buildReceiptMeta';
import { queueReceipt } from './queueReceipt';
import { tellUnlessOut } from './tellUnlessOut';

/**
 * For accounts that were saved before they were paid. Guests who share one get its receipt with the last part.
 * Nobody waits for it, and it reports its failures itself.
 */
export async function printPaidReceipt(orderId: string): Promise<void> {
  const { activeBranchId } = useCurrentUserStore.getState();
  const place = await receiptPlace(activeBranchId);
  if (!place) return;
  const order = await fetchOrderById(orderId).catch(() => undefined);
  if (order && !isPaid(order)) return;
  const meta = await receiptMetaAt(activeBranchId);
  if (place.at === 'here') return printOrTell(orderId, meta, order);
  await sendReceipt(place, { orderId, branchId: activeBranchId, meta });
}

/** For a table that paid several accounts at once. */
export function printPaidReceipts(orders: readonly Pick<PrintedOrder, 'id'>[]): Promise<void> {
  const printer = receiptPrinter(useThermalPrinters.getState());
  const steps = orders.map(({ id }) => stepOn(printer, () => printPaidReceipt(id)));
  return printSequence(steps, { sleep: pause });
}

/** Where the receipt of a payment comes out without being asked for. Null where nobody wants it, or can print it. */
export async function receiptPlace(branchId: string | null): Promise<Place | null> {
  if (!isSwitchedOn(await settingsAt(branchId), 'autoprintReceiptOnPayment')) return null;
  const house = await readHouse(branchId);
  const place = placeOfReceipt(house);
  if (!place && house.paired.printers.length > 0) addToast(NO_RECEIPT_PRINTER);
  return place;
}

async function receiptMetaAt(branchId: string | null): Promise<ReceiptMeta> {
  const reading = queryClient.fetchQuery({ ...tenantSettingsQuery, retry: false });
  const [settings, business] = await Promise.all([
    settingsAt(branchId),
    withinLimit(reading, { milliseconds: PATIENCE_MS }).catch(() => undefined),
  ]);
  const cashierName = useCurrentUserStore.getState().user?.name;
  return buildReceiptMeta(settings, business, { cashierName });
}

/** `sold`: what the cart held, of which the server may name less. */
export async function printCopy(orderId: string, meta: ReceiptMeta, sold: PrintedOrder) {
  const paid = await fetchOrderById(orderId).catch(() => undefined);
  await printOrTell(orderId, meta, paid && withKnownChoices(paid, sold));
}

async function printOrTell(orderId: string, meta: ReceiptMeta, order?: PrintedOrder) {
  tellUnlessPrinted(await printReceipt(orderId, meta, order), NOT_PRINTED);
}

/** What broke off may be on paper, and another one from the menu would be its double. */
export function tellUnlessPrinted(outcome: ReceiptOutcome, notice: AddToastOptions) {
  if (outcome === 'printed') return;
  addToast({ ...notice, description: outcome === 'in-doubt' ? LOOK_FIRST : undefined });
}

/** Leaves it to another device, and looks whether it comes out there. */
export async function sendReceipt(...[place, receipt]: Parameters<typeof queueReceipt>) {
  const queued = await queueReceipt(place, receipt);
  if (queued) void tellUnlessOut(queued, receipt, { isRoutine: true });
  else addToast(NOT_PRINTED);
}

const NO_RECEIPT_PRINTER: AddToastOptions = {
  title: 'Venta cobrada — sin impresora de recibo asignada, el ticket no se imprimió.',
  color: 'warning',
};

const NOT_PRINTED: AddToastOptions = {
  title: 'No se pudo imprimir el ticket. Reimprimí desde el menú.',
  color: 'warning',
};
