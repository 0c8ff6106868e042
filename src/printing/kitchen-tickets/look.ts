import { BRANCH_HEADER } from '@/core/api/apiClient';
import { withinLimit } from '@/core/api/timeLimit';
import { queryClient } from '@/core/cache/queryClient';
import { serviceNow } from '@/core/dates/serviceClock';
import { stillToCook } from '@/domain/orders/dishesLeft';
import { fetchOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { readTableCode } from '@/domain/room/tables/tableQueries';
import { hasKitchenTicket } from '../paired-printers/kitchenPrintRecord';
import { hasScreens } from '../places/hasScreens';
import { readHouse } from '../places/readHouse';
import { settingsAt } from '../places/settingsAt';
import { queuedRounds } from '../print-jobs/queuedRounds';
import { hasKitchenJob, STEP_MS } from '../print-jobs/serversTicket';
import { maySeePrinters } from '../server-printers/seePrinters';
import { ownTickets, SOME_ORDER } from './ownTickets';
import { printsByItself } from './printsByItself';
import type { Looks, Seen } from './Step';
import type { TicketRecord } from './TicketRecord';
import { ageOf, ticketsOfOrder } from './ticketRecords';

const LOOK_MS = 5000;
/** Whoever has asked for it stands beside the printer. */
const SHORT_LOOK_MS = 2000;
/** What was added to an order is brought at once. Later the order may have been called off. */
const NEW_MS = 5000;
/** All that waits on this device asks together. */
const SETTINGS_FRESH_MS = 5000;

const headersOf = ({ branchId }: TicketRecord) =>
  branchId ? { [BRANCH_HEADER]: branchId } : undefined;

const LOOKS: {
  [At in keyof Looks]: (ticket: TicketRecord, seen: Partial<Seen>) => Promise<Looks[At]>;
} = {
  async sale(ticket) {
    const { state, repeated } = ticket;
    const onlineOrderId = state.is === 'accepting' ? state.onlineOrderId : '';
    if (ownTickets.isUnderWay(onlineOrderId)) return { isUnderWay: true, orderId: null };
    const look = <Answer>(reading: Promise<Answer>) =>
      ownTickets.during(SOME_ORDER, withinLimit(reading, { milliseconds: LOOK_MS }));
    const headers = headersOf(ticket);
    const orderId =
      ticket.orderId ??
      (await look(fetchOnlineOrder(onlineOrderId, undefined, headers))).convertedToPosOrderId;
    if (!orderId || !repeated) return { orderId: orderId ?? null };
    const { createdAt } = await look(fetchOrderById(orderId, undefined, headers));
    return { orderId, afterMs: ageOf(ticket) - (serviceNow() - Date.parse(createdAt)) };
  },

  async review(ticket) {
    const [settings, order] = await Promise.all([
      // Somebody may have switched it off while the order waited.
      settingsAt(ticket.branchId, ticket.state.is === 'sending on' ? 0 : SETTINGS_FRESH_MS),
      readOrder(ticket).catch(() => undefined),
    ]);
    return { settings, order };
  },

  async kitchen({ orderId, branchId, state, dishes }, { review }) {
    const tickets = orderId ? await ticketsOfOrder(orderId) : [];
    if (tickets.some(({ onPaper = [] }) => onPaper.length > 0)) return { hasTicket: true };
    const { channel, updatedAt = '' } = review?.order ?? {};
    // What comes from the web the service has just queued itself.
    const isQueuedAnyway = state.is === 'sending on' && (channel ?? 'POS') !== 'POS';
    const by = isQueuedAnyway ? Date.parse(updatedAt) - STEP_MS : undefined;
    const looking = hasKitchenJob(orderId ?? '', { branchId, by, dishes: dishes?.items });
    return { hasTicket: await looking.catch(() => null) };
  },

  async situation(ticket) {
    const { orderId, branchId } = ticket;
    const [settings, printers, queuesRounds] = await Promise.all([
      settingsFor(ticket),
      readHouse(branchId),
      queuedRounds.areAwaited(ticket),
    ]);
    // After that, a ticket without a number is better, and people have to know.
    const reading = withinLimit(readOrder(ticket), { milliseconds: LOOK_MS });
    const order = await reading.then(
      (order) => ({ order }),
      (unread: unknown) => ({ unread }),
    );
    return {
      ...order,
      settings,
      printers,
      maySeePrinters: maySeePrinters(branchId),
      hasTicket: orderId !== null && hasKitchenTicket(orderId),
      hasQueuedRounds: queuedRounds.haveCome(ticket),
      queuesRounds,
    };
  },

  screens: async ({ branchId }, { situation }) => ({
    exist: await hasScreens(branchId, situation?.settings),
  }),

  table: async (_ticket, { situation }) => ({
    label: await readTableCode(queryClient, situation?.order?.tableId),
  }),
};

/** Answers what was seen, under the name of the look. */
export const lookAt = async (at: keyof Looks, ticket: TicketRecord, seen: Seen) => ({
  [at]: await LOOKS[at](ticket, seen),
});

/** What the branch didn't print a minute ago it may print by now: nobody would miss that paper in time. */
async function settingsFor({ branchId, kind, wanted, dishes }: TicketRecord) {
  const known = await settingsAt(branchId);
  return wanted || printsByItself(kind, dishes?.channel, known)
    ? known
    : settingsAt(branchId, SETTINGS_FRESH_MS);
}

/** Undefined where its ticket can do without. */
async function readOrder(ticket: TicketRecord) {
  const { orderId, roundLabel, rest, wanted } = ticket;
  // That brings all that its ticket says.
  const isPart = roundLabel || rest;
  if (!orderId || (isPart && ageOf(ticket) < NEW_MS)) return undefined;
  const reading = fetchOrderById(orderId, undefined, headersOf(ticket)).then(stillToCook);
  if (!rest || !wanted) return reading;
  return withinLimit(reading, { milliseconds: SHORT_LOOK_MS }).catch(() => undefined);
}
