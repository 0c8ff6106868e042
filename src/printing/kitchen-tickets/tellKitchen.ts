import { onClearUser } from '@/core/session/clearUserHooks';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { keyValueStore } from '@/platform/keyValueStore';
import { tellQueued } from '../orders/tellQueued';
import { maySeePrinters } from '../relay/relayPaper';
import { afterReview } from './afterReview';
import { bring, postpone } from './bring';
import { DONE, type Outcome } from './Outcome';
import {
  ageOf,
  changeTicket,
  NEWS_MS,
  type NewTicket,
  openTickets,
  oweTicket,
  settleTicket,
  type TicketRecord,
} from './ticketRecords';

/*
 * The way of a ticket from the sale to the cook. It is on the device before anything is printed or sent,
 * goes on after a restart, and ends once, whoever asks for it again:
 *
 *   owed ──> printing ──> done       a printer of this device has it
 *     │         └───────> failed     it stands under "Sin imprimir" until somebody sees to it
 *     └─────────────────> done       another device has it, or nobody wants it on paper
 *
 * While its order waits for a review it stays owed.
 */

const AGAIN_AFTER_MS = 10_000;

/** Sees to it that the kitchen gets a ticket, and tells people where it is or what went wrong. */
export async function tellKitchen(news: NewTicket) {
  tellQueued({ ticketAt: await bringTicket(await oweTicket(news)) });
}

/** Answers the printer of another device that has it now, for who tells people of other papers, too. */
export const bringTicket = (id: string): Promise<string | null> =>
  // Another window of the app may be at it.
  keyValueStore.exclusively(`kova-kitchen-ticket/${id}`, async () => {
    const ticket = await changeTicket(id, failIfCutOff);
    if (ticket?.step !== 'owed') return null;
    const isOld = !ticket.isAskedFor && ageOf(ticket) > NEWS_MS;
    const { printerName, ...outcome }: Outcome = isOld
      ? DONE
      : await bringUnlessHeld(ticket).catch((error) => postpone(ticket, error));
    if (outcome.step === 'done') await settleTicket(id);
    else await changeTicket(id, (known) => known && { ...known, ...outcome });
    if (outcome.step === 'owed' && ticket.orderId) bringLater();
    return printerName ?? null;
  });

const bringUnlessHeld = async (ticket: TicketRecord) =>
  (ticket.isHeldBack && !ticket.isAskedFor && (await afterReview(ticket))) || bring(ticket);

/** The app was closed over the printer, and only people can see whether the ticket came out. */
const failIfCutOff = (known: TicketRecord | null): TicketRecord | null =>
  known?.step === 'printing'
    ? { ...known, step: 'failed', problem: 'La app se cerró mientras se imprimía' }
    : known;

/** For people who have seen to the printer. */
export async function bringFailedTicket(id: string) {
  await changeTicket(id, (known) => known && { ...known, step: 'owed', isAskedFor: true });
  tellQueued({ ticketAt: await bringTicket(id) });
}

let timer: ReturnType<typeof setTimeout> | undefined;
onClearUser(() => clearTimeout(timer));

function bringLater() {
  clearTimeout(timer);
  timer = setTimeout(() => void bringOwedTickets(), AGAIN_AFTER_MS);
}

/** Those that were under way when the app was closed, or when the network went away. */
export async function bringOwedTickets() {
  const tenantId = useCurrentUserStore.getState().user?.tenantId;
  for (const ticket of await openTickets()) {
    const isMine = ticket.tenantId === tenantId && maySeePrinters(ticket.branchId);
    if (ticket.step === 'failed' || !isMine) continue;
    tellQueued({ ticketAt: await bringTicket(ticket.id) });
  }
}
