import { BRANCH_HEADER } from '@/core/api/apiClient';
import type { BranchSettings } from '@/domain/branches/types';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { PosOrder } from '@/domain/orders/types';
import { waitsForReview } from '@/domain/orders/waitsForReview';
import { refusalOf } from '@/domain/sales/offline-queue/refusal';
import type { KitchenTicketOptions } from '../documents/formatKitchenTicket';
import { shouldPrintComandaOnCreate } from '../orders/shouldPrintComandaOnCreate';
import { hasKitchenPrinter } from '../paired-printers/hasKitchenPrinter';
import { hasKitchenJob } from '../print-jobs/hasKitchenJob';
import { printFailureText } from '../printFailureText';
import { mayRelay, relayKitchen } from '../relay/relayPaper';
import { settingsAt } from '../relay/settingsAt';
import { shouldAutoprintForChannel } from '../shouldAutoprintForChannel';
import { stationModeSnapshot } from '../station/stationMode';
import { printTicketHere } from './printTicketHere';
import { shouldPrintRoundDeltaLocally } from './shouldPrintRoundDeltaLocally';
import { type TicketContents, ticketContents } from './ticketContents';
import {
  tellArrived,
  tellHeldBack,
  tellUnprinted,
  tellUnreached,
  tellUnsent,
} from './ticketNotices';
import { changeTicket, type TicketRecord } from './ticketRecords';

/** What became of a ticket. `printerName`: that of another device, which has it now. */
export type Outcome = Partial<TicketRecord> & Pick<TicketRecord, 'step'> & { printerName?: string };

const DONE: Outcome = { step: 'done' };

/** Prints a ticket here, or else where another device does. Tells people what keeps it from the kitchen. */
export async function bring(ticket: TicketRecord): Promise<Outcome> {
  const { orderId, branchId, dishes } = ticket;
  const [settings, hasPrinter] = await Promise.all([settingsAt(branchId), hasKitchenPrinter()]);
  let order: PosOrder | undefined;
  try {
    order = await readOrder(ticket);
  } catch (error) {
    // Better a ticket without a number than none.
    if (!hasPrinter || !dishes) return postpone(ticket, error);
  }
  const contents = ticketContents(ticket, order);
  const status = orderId ? (order ?? dishes)?.status : 'PENDING';
  const isHeldBack = waitsForReview({ status }, settings);
  const isWanted = contents !== null && isWantedOnPaper(ticket, order ?? dishes, settings);
  const round = { hasKitchenPrinter: hasPrinter, stationEnabled: stationModeSnapshot().enabled };
  const isHere =
    ticket.roundLabel && !ticket.rest
      ? shouldPrintRoundDeltaLocally({ ...round, channel: dishes?.channel, settings })
      : hasPrinter;
  if (isWanted && !isHeldBack && isHere) {
    await changeTicket(ticket.id, (known) => known && { ...known, step: 'printing' });
    return printHere(ticket, contents, settings);
  }

  const hasScreens = settings?.kdsEnabled === true;
  const mayBeSent = isWanted && !isQueued(ticket, settings) && (await mayRelay(branchId));
  if (!orderId) {
    if (!hasScreens && !mayBeSent) return { step: 'owed' };
    if (!ticket.isLate) tellUnreached();
    return { step: 'owed', isLate: true };
  }
  if (mayBeSent && !isHeldBack) return sendElsewhere(ticket, contents, settings);
  if (isHeldBack) tellHeldBack();
  else if (ticket.isLate && hasScreens) await tellArrived('pantalla');
  return DONE;
}

/** What was added to an order brings all that its ticket says. */
const readOrder = async ({ orderId, branchId, roundLabel, rest }: TicketRecord) =>
  orderId && !roundLabel && !rest
    ? fetchOrderById(orderId, undefined, branchId ? { [BRANCH_HEADER]: branchId } : undefined)
    : undefined;

type Settings = BranchSettings | undefined;

function isWantedOnPaper(
  { kind, rest }: TicketRecord,
  sold: Pick<PrintedOrder, 'channel'> | undefined,
  settings: Settings,
) {
  const channel = sold?.channel ?? 'POS';
  const isSwitchedOn =
    channel === 'POS'
      ? shouldPrintComandaOnCreate(kind, settings)
      : shouldAutoprintForChannel(settings, channel);
  return isSwitchedOn || rest !== undefined;
}

/** The server sends later rounds to the kitchen printer of the branch by itself. */
const isQueued = ({ roundLabel, rest }: TicketRecord, settings: Settings) =>
  Boolean(roundLabel && !rest && settings?.defaultKitchenPrinterId);

const optionsOf = (
  { tableLabel }: TicketRecord,
  { roundLabel }: TicketContents,
  settings: Settings,
): KitchenTicketOptions => ({
  tableLabel,
  roundLabel,
  fontSize: settings?.kitchenTicketFontSize,
});

async function printHere(
  ticket: TicketRecord,
  contents: TicketContents,
  settings: Settings,
): Promise<Outcome> {
  const queuedFor = isQueued(ticket, settings) ? settings?.defaultKitchenPrinterId : null;
  const options = optionsOf(ticket, contents, settings);
  const unprinted = await printTicketHere(contents, options, queuedFor);
  if (!unprinted) return DONE;
  // Nobody knows how much came out, so another device must not print it all again.
  const { places, rest } = unprinted;
  tellUnprinted(places);
  if (!rest) return DONE;
  const problem = places ? `No salió en ${places}` : 'No salió';
  return { step: 'failed', rest, roundLabel: contents.roundLabel, problem };
}

async function sendElsewhere(
  ticket: TicketRecord,
  contents: TicketContents,
  settings: Settings,
): Promise<Outcome> {
  const { branchId, isLate } = ticket;
  const { order, kind } = contents;
  const paper = { orderId: order.id, branchId };
  if (kind === 'order' && (await hasKitchenJob(order.id, branchId).catch(() => false))) return DONE;
  const result = await relayKitchen(paper, optionsOf(ticket, contents, settings), order);
  if (!result.ok) return postpone(ticket, result.cause, result.error);
  if (!isLate) return { step: 'done', printerName: result.printerName };
  await tellArrived('impresora');
  return DONE;
}

/** An outage passes by itself; with what is refused people have to do something. */
export function postpone(
  ticket: TicketRecord,
  cause: unknown,
  problem = printFailureText(cause),
): Outcome {
  if (cause === undefined || !refusalOf(cause).isOutage) {
    tellUnsent(problem);
    return { step: 'failed', problem };
  }
  if (!ticket.isLate) tellUnreached();
  return { step: 'owed', isLate: true, problem };
}
