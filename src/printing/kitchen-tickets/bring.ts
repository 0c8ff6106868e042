import { withinLimit } from '@/core/api/timeLimit';
import { queryClient } from '@/core/cache/queryClient';
import type { BranchSettings } from '@/domain/branches/types';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { PosOrder } from '@/domain/orders/types';
import { waitsForReview } from '@/domain/orders/waitsForReview';
import { readTableCode } from '@/domain/room/tables/tableQueries';
import type { RoutedOrder } from '../paired-printers/printKitchen';
import { type KnownHouse, readHouse } from '../places/readHouse';
import { settingsAt } from '../places/settingsAt';
import { type PlacedDishes, placesOfDishes } from '../places/whereItPrints';
import { withStations } from '../places/withStations';
import { maySeePrinters } from '../server-printers/seePrinters';
import { deliverTicket } from './deliverTicket';
import { CALLED_OFF, DONE, type Outcome } from './Outcome';
import { OVERDUE_MS } from './patience';
import { postpone } from './postpone';
import { readTicketOrder } from './readTicketOrder';
import { serviceQueue } from './serviceQueue';
import { shouldAutoprintForChannel } from './shouldAutoprintForChannel';
import { shouldPrintComandaOnCreate } from './shouldPrintComandaOnCreate';
import { type TicketContents, ticketContents } from './ticketContents';
import { tellArrived, tellCalledOff, tellHeldBack, tellUnreached } from './ticketNotices';
import { ageOf, changeTicket, type TicketRecord } from './ticketRecords';

/** After that, a ticket without a number is better, and people have to know. */
const READING_MS = 5000;

const HELD_BACK: Outcome = { step: 'owed', isHeldBack: true, isLate: false };

type Settings = BranchSettings | undefined;
type Placed = PlacedDishes<RoutedOrder['items'][number]>;

/** Called with the records of what other printers have to make of a ticket. Nobody there waits for this one. */
type BringOthers = (ids: readonly string[]) => void;

/** Gets each dish to the printer that it belongs to. Tells people what keeps it from the kitchen. */
export async function bring(ticket: TicketRecord, bringOthers: BringOthers): Promise<Outcome> {
  const { orderId, branchId, dishes, rest } = ticket;
  const [settings, house] = await Promise.all([settingsAt(branchId), houseFor(ticket)]);
  // At once, as a cook waits.
  const limited = withinLimit(readTicketOrder(ticket), { milliseconds: READING_MS });
  const [reading] = await Promise.allSettled([limited]);
  const order = reading.status === 'fulfilled' ? reading.value : undefined;
  const canDoWithout = house.paired.printers.length > 0 && (dishes ?? rest);
  if (reading.status === 'rejected' && !canDoWithout) {
    return postpone(ticket, reading.reason);
  }
  if (CALLED_OFF.includes(order?.status) && (rest || !ticket.isAskedFor)) {
    if (ticket.isAskedFor) tellCalledOff();
    return DONE;
  }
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
  const placed = isWanted ? placesOfDishes(withStations(contents.order.items), house) : [];
  const canPrint = placed.some(({ place }) => place !== null);
  if (isWanted && !canPrint) {
    if (house.unread) return postpone(ticket, house.unread);
    if (ticket.isAskedFor) return { step: 'done', isNowhere: true };
    // Somebody else will sign in who may send it.
    if (!maySeePrinters(branchId)) return { step: 'owed' };
  }
  const hasScreens = settings?.kdsEnabled === true;
  const isHere = !isHeldBack && placed.some(({ place }) => place?.at === 'here');
  if (!orderId && !isHere) return waitForUpload(ticket, canPrint || hasScreens);
  if (contents && canPrint) {
    return deliver({
      ticket: await atItsTable(ticket, order),
      contents,
      placed,
      house,
      settings,
      bringOthers,
    });
  }
  if (ticket.isLate && hasScreens) await tellArrived('pantalla');
  return DONE;
}

/** Its guests may have moved while it waited. */
async function atItsTable(ticket: TicketRecord, order: PosOrder | undefined) {
  const tableId = order?.tableId;
  if (!tableId || tableId === (ticket.dishes ?? ticket.rest)?.tableId) return ticket;
  const tableLabel = (await readTableCode(queryClient, tableId)) ?? ticket.tableLabel;
  return { ...ticket, tableLabel };
}

/** The service prints nothing of a sale that it hasn't heard of. */
async function houseFor({ branchId, orderId, isWantedHere }: TicketRecord): Promise<KnownHouse> {
  const house = await readHouse(branchId);
  const isForOthers = orderId !== null && !isWantedHere;
  return house.queue === 'open' && !isForOthers ? { ...house, queue: 'unreachable' } : house;
}

/** Until the server has the order, the cashier has to tell a kitchen that would hear of it through the server. */
function waitForUpload({ isLate }: TicketRecord, isAwaited: boolean): Outcome {
  if (!isAwaited) return { step: 'owed' };
  if (!isLate) tellUnreached();
  return { step: 'owed', isLate: true };
}

function isWantedOnPaper(
  { kind, rest, isAskedFor }: TicketRecord,
  sold: Pick<PrintedOrder, 'channel'> | undefined,
  settings: Settings,
) {
  const channel = sold?.channel ?? 'POS';
  const isSwitchedOn =
    channel === 'POS'
      ? shouldPrintComandaOnCreate(kind, settings)
      : shouldAutoprintForChannel(settings, channel);
  return isSwitchedOn || isAskedFor || rest !== undefined;
}

type Divided = {
  ticket: TicketRecord;
  contents: TicketContents;
  placed: readonly Placed[];
  house: KnownHouse;
  settings: Settings;
  bringOthers: BringOthers;
};

/** Each printer has a record of its own: what one of them did says nothing about the others. */
async function deliver({
  ticket,
  contents,
  placed,
  house,
  settings,
  bringOthers,
}: Divided): Promise<Outcome> {
  const { order, roundLabel } = contents;
  const { tableLabel, isAskedFor } = ticket;
  const queue = serviceQueue(ticket, order, house);
  // Its ticket stands for the dishes of that printer, though the service puts all of them on the paper.
  const ofQueue = placed.find(({ owners }) => queue.printer && owners.has(queue.printer.id));
  const own = ofQueue?.place ? ofQueue : placed.find(({ place }) => place);
  if (!own?.place) return DONE;

  const restOf = ({ dishes }: Placed) => ({ ...order, items: dishes });
  const others = placed
    .filter((one) => one !== own)
    .map((other, index) => ({
      ...ticket,
      id: `${ticket.id}/${index + 1}`,
      roundLabel,
      rest: restOf(other),
      isFirst: contents.kind === 'order',
      job: undefined,
    }));
  for (const other of others) await changeTicket(other.id, (known) => known ?? other);
  if (others.length > 0) {
    await changeTicket(ticket.id, (known) => known && { ...known, roundLabel, rest: restOf(own) });
    bringOthers(others.map(({ id }) => id));
  }

  const isHere = own.place.at === 'here';
  const job = own === ofQueue ? await queue.find({ isAwaited: isHere && !isAskedFor }) : undefined;
  if (!ofQueue) void queue.retire();
  // Somebody wants a paper of their own, which takes the place of the one that waits.
  if (isAskedFor && job) await queue.retire(job);
  // Nobody knows which printers there are, and the service may have queued it for one of them.
  const mayBeOut = ticket.mayBeOut || (queue.isInUse && (!settings || house.unread !== undefined));
  const outcome = await deliverTicket(
    {
      ticket: { ...ticket, mayBeOut },
      contents: { ...contents, order: restOf(own) },
      options: {
        tableLabel,
        roundLabel,
        fontSize: settings?.kitchenTicketFontSize,
        isOverdue: ageOf(ticket) > OVERDUE_MS,
      },
      house,
      job: isAskedFor ? undefined : job,
    },
    own.place,
  );
  const isUnclaimed = job?.id === null && isHere && !isAskedFor;
  if (isUnclaimed && outcome.step === 'done') void queue.retire();
  return outcome;
}
