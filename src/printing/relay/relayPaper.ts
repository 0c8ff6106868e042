/*
 * Puts an order's receipt or kitchen ticket into the queue of a registered printer, for a given
 * branch and without hooks. relayReceipt and relayKitchen differ only in the document that they
 * write; `relay` checks the branch's switch, reads the printers, picks one and creates the job.
 * mayRelay is the question to ask beforehand, and it leans towards yes when the printers are
 * unknown, since the attempt itself can explain what is wrong.
 */
import { BRANCH_HEADER } from '@/core/api/apiClient';
import { withinLimit } from '@/core/api/timeLimit';
import { queryClient } from '@/core/cache/queryClient';
import { isUnanswered } from '@/core/errors/httpStatus';
import { hasAnyPermission } from '@/core/permissions/grants';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { KitchenTicketOptions } from '../documents/formatKitchenTicket';
import type { ReceiptMeta } from '../documents/formatReceipt';
import { kitchenTicketOf } from '../documents/kitchenTicketOf';
import { receiptOf } from '../documents/receiptOf';
import { createPrintJob } from '../print-jobs/printJobsApi';
import { printFailureText } from '../printFailureText';
import { loadPrinters, readPrintersAgain } from '../server-printers/printerQueries';
import { pickRelayPrinter, type RelayKind, relayJobType } from './pickRelayPrinter';
import { PATIENCE_MS, settingsAt } from './settingsAt';

/**
 * Success means that the job was accepted into the queue, not that paper came out. `cause` is
 * there only when something was thrown, not when relaying is off or no printer suits.
 */
export type RelayResult =
  { ok: true; printerName: string } | { ok: false; error: string; cause?: unknown };

/** Of an order, for the printers of a branch. */
type Paper = { orderId: string; branchId: string | null };

/**
 * Any one of these is enough to read the printers.
 */
export const SEE_PRINTERS: readonly PermissionKey[] = [
  'SETTINGS_PRINTERS_VIEW',
  'SETTINGS_PRINTERS_CONNECT',
  'POS_CREATE_ORDER',
  'BRANCH_SETTINGS_EDIT',
];

/**
 * Reads the store at the moment of the call, so it works outside components but doesn't follow
 * later changes.
 */
export const maySeePrinters = (branchId: string | null) =>
  hasAnyPermission(useCurrentUserStore.getState().permissions, SEE_PRINTERS, branchId);

const isOn = async (branchId: string | null) =>
  isSwitchedOn(await settingsAt(branchId), 'relayPrintWhenNoPrinter');

/** Whether another device may print for this one. Where the printers can't be read, a relay tells why. */
export async function mayRelay(branchId: string | null): Promise<boolean> {
  if (!maySeePrinters(branchId) || !(await isOn(branchId))) return false;
  const reading = loadPrinters(queryClient, branchId);
  // A failed reading and one that exceeds the limit both become null, so nobody waits longer than
  // that for the printers.
  const known = await withinLimit(reading, { milliseconds: PATIENCE_MS }).catch(() => null);
  // Null gives true, as nothing speaks against trying. A list that was read needs an active
  // printer: an empty one gives false.
  return known?.some(({ isActive }) => isActive) ?? true;
}

/** Reads the order unless it is given. */
export const relayReceipt = (paper: Paper, meta: Partial<ReceiptMeta> = {}, order?: PrintedOrder) =>
  relay('receipt', paper, async () => receiptOf(order ?? (await orderOf(paper)), meta));

/** What `order` says, or else all that the order holds now. */
export const relayKitchen = (paper: Paper, options?: KitchenTicketOptions, order?: PrintedOrder) =>
  relay('kitchen', paper, async () => kitchenTicketOf(order ?? (await orderOf(paper)), options));

/**
 * Names the paper's branch in the request, as it may differ from the active one.
 */
const orderOf = ({ orderId, branchId }: Paper) =>
  fetchOrderById(orderId, undefined, branchId ? { [BRANCH_HEADER]: branchId } : undefined);

/** Puts a paper into the queue of the printer that suits it, on whichever device that is. */
async function relay(
  kind: RelayKind,
  { orderId, branchId }: Paper,
  write: () => Promise<object>,
): Promise<RelayResult> {
  // Comes before `write` is called, so no order is read for a branch that has relaying switched
  // off.
  if (!(await isOn(branchId))) {
    const error = 'El envío a otro equipo está desactivado en los ajustes de la sucursal.';
    return { ok: false, error };
  }
  try {
    // The printers and the document are prepared at the same time, and a failure of either ends in
    // the catch below. Without permission the list is empty, which leads to the answer that no
    // printer is configured.
    const [printers, payloadJson] = await Promise.all([
      maySeePrinters(branchId) ? loadPrinters(queryClient, branchId) : [],
      write(),
    ]);
    const printer = pickRelayPrinter(printers, kind);
    if (!printer) {
      return { ok: false, error: 'No hay ninguna impresora configurada en el negocio.' };
    }
    const job = { printerId: printer.id, orderId, type: relayJobType(kind), payloadJson };
    await createPrintJob(job, { branchId });
    return { ok: true, printerName: printer.name };
  } catch (cause) {
    // The printer may be gone, and the next attempt has to know.
    if (!isUnanswered(cause)) void readPrintersAgain(queryClient).catch(() => undefined);
    // The text is for people; the thrown error goes along for callers that must tell failures
    // apart.
    return { ok: false, error: printFailureText(cause), cause };
  }
}
