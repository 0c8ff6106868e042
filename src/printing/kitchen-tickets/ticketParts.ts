import { asSetNow } from '@/core/dates/serviceClock';
import type { BranchSettings } from '@/domain/branches/types';
import { KITCHEN_ROUND_LABEL } from '@/domain/orders/labels/kitchenRoundLabel';
import {
  type PrintedAccount,
  type PrintedOrder,
  printedAccount,
} from '@/domain/orders/printedOrder';
import type { PosOrder } from '@/domain/orders/types';
import { hasJoined, joinedPart } from '../documents/joinedPart';
import { type OrderedItem, orderedItem, stillOrdered } from '../documents/stillOrdered';
import { withKnownChoices } from '../documents/withKnownChoices';
import type { RoutedOrder } from '../paired-printers/printDishes';
import type { KnownHouse } from '../places/readHouse';
import { type Place, type PlaceHere, placesOfDishes } from '../places/whereItPrints';
import { isPaperOf, type Placed, queuedJob, type SeenQueue } from './serversPapers';
import type { QueuedJob, TicketRecord, Waiting } from './TicketRecord';

/** What a ticket says. */
export type TicketContents = {
  /** `part`: what was added to an order, or what a cart held while nobody could read the order. */
  kind: 'order' | 'rest' | 'part';
  order: RoutedOrder;
  roundLabel?: string | null;
};

/** Null for an order that nobody could read, and of which nothing else is known. */
export function ticketContents(
  { dishes, roundLabel, isJoined, orderId, isLate, rest, sentOn }: TicketRecord,
  order: PosOrder | undefined,
  /** A printer of this device has made a ticket of the order before. */
  hasTicket: boolean,
): TicketContents | null {
  if (rest) return { kind: 'rest', order: order ? asItStands(order, rest) : rest, roundLabel };
  if (!dishes) return order ? { kind: 'order', order: asSentOn(order, sentOn) } : null;
  const account = order ?? { ...dishes, id: orderId ?? dishes.id };
  // Who opened the account has told the kitchen of the rest.
  const hasGrown = order ? hasJoined(dishes, order) : hasTicket;
  if (roundLabel || hasGrown || isJoined) {
    // Of guests who have just checked in, there is no earlier one. Whoever added to an order since isn't earlier, either.
    const isFirst = order !== undefined && (!hasGrown || isOpenedBy(dishes, order));
    const label = roundLabel ?? (isFirst ? null : KITCHEN_ROUND_LABEL);
    return { kind: 'part', order: ofCart(joinedPart(dishes, account)), roundLabel: label };
  }
  if (!order) return { kind: 'part', order: ofCart({ ...dishes, id: account.id }) };
  // The kitchen sees how long its guests have waited.
  const createdAt = isLate ? asSetNow(dishes.createdAt) : order.createdAt;
  return { kind: 'order', order: { ...withKnownChoices(order, dishes), createdAt } };
}

/** An order has the id of the cart that it began with. */
const isOpenedBy = ({ offlineId }: PrintedOrder, order: PosOrder) =>
  Boolean(offlineId) && order.offlineId === offlineId;

/** Without the rounds that were added since. A line that the service has written anew is none. */
function asSentOn(order: PosOrder, sentOn: TicketRecord['sentOn']): PosOrder {
  // A service that answers in short doesn't mean that there is nothing to cook.
  if (!sentOn?.length) return order;
  const ids = order.items.map(({ id }) => id);
  const rewritten = sentOn.filter(({ id }) => !ids.includes(id));
  const wasThere = (item: OrderedItem) =>
    sentOn.some(({ id }) => id === item.id) ||
    rewritten.some(({ productId }) => productId === item.productId);
  return { ...order, items: order.items.filter(wasThere) };
}

/** The lines of a cart have ids as well. */
const ofCart = (order: PrintedOrder) => order as RoutedOrder;

/** What only the service can say of an order. All else a cart knows as well. */
const GIVEN_BY_SERVICE: Readonly<Record<keyof PrintedAccount, boolean>> = {
  id: false,
  status: false,
  channel: false,
  orderNumber: true,
  orderName: false,
  qrToken: true,
  diningMode: false,
  tableId: false,
  deliveryAddress: false,
  notes: false,
};

/** It was divided among printers earlier, perhaps before the service had heard of it. */
function asItStands(order: PosOrder, rest: RoutedOrder): RoutedOrder {
  const isMissing = (field: string) =>
    GIVEN_BY_SERVICE[field as keyof PrintedAccount] && !rest[field as keyof PrintedAccount];
  const given = Object.entries(printedAccount(order)).filter(([field]) => isMissing(field));
  return {
    ...rest,
    ...Object.fromEntries(given),
    items: stillOrdered(rest.items, order.items, orderedItem),
  };
}

/** What one printer has to make of a ticket. */
export type TicketPart = {
  place: Place;
  /** Where it comes out if the service doesn't take it. */
  standIn: PlaceHere | null;
  /** With the dishes of this printer. */
  contents: TicketContents;
  repeated: TicketRecord['repeated'];
  /** The service's own, which says the same. Without an id, nobody has found it yet. */
  paper?: QueuedJob;
  /** Some services queue first tickets by themselves, and an answer may have got lost. */
  mayBeThere: boolean;
};

const OWED: Waiting = { is: 'owed' };

type Known = SeenQueue & {
  contents: TicketContents;
  house: KnownHouse;
  settings?: BranchSettings;
};

/**
 * One part stays with the record of its ticket. Each of the others gets a record of its own, as what one printer did
 * says nothing about the others.
 */
export function ticketParts(
  ticket: TicketRecord,
  { placed, awaited, papers, mayFollow, contents, house, settings }: Known,
): { own: TicketPart; others: TicketRecord[] } {
  const { order, roundLabel } = contents;
  // The upload tells this record alone which order the sale has become.
  const ofUpload = placed.find(({ place }) => ticket.orderId === null && place?.at === 'queue');
  const own = ofUpload ?? placed.find(({ place }) => place !== null);
  if (!own?.place) throw new Error('No printer takes any of it.');

  const mayBeOut =
    // Its account may have it, and the kitchen the service's paper.
    (ticket.orderId === null && ticket.accountId !== undefined) ||
    wasSentOn(ticket, contents, settings);
  const paperOf = (part: Placed): QueuedJob | undefined => {
    const { place } = part;
    // Nobody could look, and whoever prints there may have it.
    if (papers === null) return place?.at === 'queue' ? queuedJob(place.printer, null) : undefined;
    return papers?.find((one) => isPaperOf(one, part))?.job;
  };
  const repeatedOf = (part: Placed): TicketRecord['repeated'] => {
    const isUnsure =
      papers !== undefined &&
      !paperOf(part) &&
      part.dishes.some(({ id }) => mayFollow.includes(id));
    return ticket.repeated ?? (mayBeOut || isUnsure ? 'perhaps' : undefined);
  };
  const others: TicketRecord[] = placed
    .filter((part) => part !== own)
    .map((part) => ({
      ...ticket,
      id: `${ticket.id}/${part.dishes[0]?.id}`,
      roundLabel,
      rest: { ...order, items: part.dishes },
      isFirst: contents.kind === 'order',
      repeated: repeatedOf(part),
      state: OWED,
      accountId: undefined,
      isInQueueToo: paperOf(part) !== undefined,
      sentBy: undefined,
    }));
  const doubles = placed
    .filter((part) => !paperOf(part))
    .flatMap(({ dishes }) => dishes)
    .filter(({ id }) => mayFollow.includes(id));
  if (doubles.length > 0 && !ticket.rest) {
    others.push(doublesRecord(ticket, { ...order, items: doubles }));
  }
  return {
    own: {
      place: own.place,
      standIn: standInFor(own.dishes, house),
      contents: { ...contents, order: { ...order, items: own.dishes } },
      repeated: repeatedOf(own),
      paper: paperOf(own),
      mayBeThere: contents.kind === 'order' && !ticket.wanted && !awaited,
    },
    others,
  };
}

/** Whoever sent it on while this device had no network has printed it as well. */
const wasSentOn = (
  { isLate, isReviewed = false }: TicketRecord,
  { kind }: TicketContents,
  settings: BranchSettings | undefined,
): boolean =>
  isLate === true &&
  !isReviewed &&
  kind === 'order' &&
  settings?.requiresReviewBeforeFulfillment === true;

/** Looks later whether they are in the queue as well. */
const doublesRecord = (ticket: TicketRecord, dishes: RoutedOrder): TicketRecord => {
  const { id, tenantId, branchId, orderId, kind } = ticket;
  const { soldAt, sentAt, bookedAt, roundLabel, isJoined } = ticket;
  return {
    id: `${id}/doubles`,
    tenantId,
    branchId,
    orderId,
    kind,
    soldAt,
    sentAt,
    bookedAt,
    roundLabel,
    isJoined,
    dishes,
    state: { is: 'out early' },
  };
};

function standInFor(dishes: RoutedOrder['items'], house: KnownHouse): PlaceHere | null {
  const [part] = placesOfDishes(dishes, { ...house, queue: 'unreachable' });
  return part?.place?.at === 'here' ? part.place : null;
}
