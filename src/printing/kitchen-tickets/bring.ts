import { withinLimit } from '@/core/api/timeLimit';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { BranchSettings } from '@/domain/branches/types';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { waitsForReview } from '@/domain/orders/waitsForReview';
import { refusalOf } from '@/domain/sales/offline-queue/refusal';
import type { KitchenTicketOptions } from '../documents/formatKitchenTicket';
import { shouldPrintComandaOnCreate } from '../orders/shouldPrintComandaOnCreate';
import { hasKitchenPrinter } from '../paired-printers/hasKitchenPrinter';
import { hasKitchenJob } from '../print-jobs/hasKitchenJob';
import { printFailureText } from '../printFailureText';
import { mayRelay, maySeePrinters, relayKitchen } from '../relay/relayPaper';
import { settingsAt } from '../relay/settingsAt';
import { shouldAutoprintForChannel } from '../shouldAutoprintForChannel';
import { stationModeSnapshot } from '../station/stationMode';
import { CALLED_OFF, DONE, type Outcome } from './Outcome';
import { printTicketHere } from './printTicketHere';
import { readTicketOrder, wholeOrderId } from './readTicketOrder';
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

/** After that, a ticket without a number is better, and people have to know. */
const READING_MS = 5000;

const HELD_BACK: Outcome = { step: 'owed', isHeldBack: true, isLate: false };

/** Prints a ticket here, or else where another device does. Tells people what keeps it from the kitchen. */
export async function bring(ticket: TicketRecord): Promise<Outcome> {
  const { orderId, branchId, dishes } = ticket;
  // The printers of this device stand where it is now.
  const isHere = branchId === useCurrentUserStore.getState().activeBranchId;
  const [settings, hasPrinter] = await Promise.all([
    settingsAt(branchId),
    isHere && hasKitchenPrinter(),
  ]);
  // At once, as a cook waits.
  const [reading, known] = await Promise.allSettled([
    withinLimit(readTicketOrder(ticket), { milliseconds: READING_MS }),
    !hasPrinter && withinLimit(isInQueue(ticket), { milliseconds: READING_MS }),
  ]);
  const order = reading.status === 'fulfilled' ? reading.value : undefined;
  if (reading.status === 'rejected' && !(hasPrinter && dishes)) {
    return postpone(ticket, reading.reason);
  }
  if (!ticket.isAskedFor && CALLED_OFF.includes(order?.status)) return DONE;
  const contents = ticketContents(ticket, order);
  const sold = order ?? dishes;
  // A new order that can't be read waits as well.
  const isHeldBack =
    !ticket.isAskedFor && waitsForReview({ status: sold?.status ?? 'PENDING' }, settings);
  if (isHeldBack && orderId) {
    await (ticket.isLate ? tellArrived('revisión') : tellHeldBack());
    return HELD_BACK;
  }
  const isWanted = contents !== null && isWantedOnPaper(ticket, sold, settings);
  if (isWanted && !isHeldBack && hasPrinter && isPrintedHere(ticket, settings)) {
    await changeTicket(ticket.id, (known) => known && { ...known, step: 'printing' });
    return printHere(ticket, contents, settings);
  }
  // Somebody else will sign in who may send it.
  if (isWanted && !maySeePrinters(branchId)) return { step: 'owed' };
  const mayBeSent = isWanted && !isQueued(ticket, settings) && (await mayRelay(branchId));
  const hasScreens = settings?.kdsEnabled === true;
  if (!orderId) return waitForUpload(ticket, mayBeSent || hasScreens);
  const isSent = contents?.kind === 'order' && known.status === 'fulfilled' && known.value;
  if (mayBeSent && !isSent) return sendElsewhere(ticket, contents, settings);
  if (ticket.isLate && (mayBeSent || hasScreens)) {
    await tellArrived(mayBeSent ? 'impresora' : 'pantalla');
  }
  return DONE;
}

/** Until the server has the order, the cashier has to tell a kitchen that would hear of it through the server. */
function waitForUpload({ isLate }: TicketRecord, isAwaited: boolean): Outcome {
  if (!isAwaited) return { step: 'owed' };
  if (!isLate) tellUnreached();
  return { step: 'owed', isLate: true };
}

async function isInQueue(ticket: TicketRecord) {
  const id = wholeOrderId(ticket);
  return id !== null && hasKitchenJob(id, ticket.branchId);
}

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

/** A print station gets such a round like all else that it prints for others. */
const isPrintedHere = (ticket: TicketRecord, settings: Settings) =>
  !ticket.roundLabel ||
  ticket.rest !== undefined ||
  shouldPrintRoundDeltaLocally({
    hasKitchenPrinter: true,
    stationEnabled: stationModeSnapshot().enabled,
    channel: ticket.dishes?.channel,
    settings,
  });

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
  const { order } = contents;
  const paper = { orderId: order.id, branchId };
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
