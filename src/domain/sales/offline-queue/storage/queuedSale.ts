import {
  boolean,
  coerce,
  enums,
  type Infer,
  min,
  nullable,
  number,
  optional,
  record,
  string,
  type,
} from 'superstruct';
import { ifSound, listOf, maybe, orNull, recordOf } from '@/core/device/storedShapes';
import type { PrintedDish, PrintedOrder } from '@/domain/orders/printedOrder';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { queuedPayment } from '../../payments/types';

/** So often the server may refuse one step before people have to decide. */
export const MAX_RETRIES = 3;

export const queuedAdjustment = type({
  type: enums(['DISCOUNT', 'SURCHARGE']),
  mode: enums(['FIXED', 'PERCENT']),
  value: number(),
  reason: maybe(string()),
  offlineId: string(),
});

export type QueuedAdjustment = Infer<typeof queuedAdjustment>;

/** What the kitchen has to make. The order itself names no dishes. */
const kitchenTicket = type({
  /** Left out where it is the first one of its sale, which has that one's id. */
  id: maybe(string()),
  dishes: recordOf<PrintedOrder>(),
  tableLabel: orNull(string()),
  /** When they were sent first for an account of others, or as a round. */
  sentAt: maybe(string()),
});

export type KitchenTicket = Infer<typeof kitchenTicket>;

/** What people can do something about, where a sale can't go up as it is. */
const obstacle = enums([
  /** Its money is counted in somebody else's till. */
  'other till',
  /** The branch has stopped taking one of its tenders. */
  'tender',
  /** One of its dishes isn't sold any more, or not here and now. */
  'dish',
  /** A typed price, or a discount, needs a manager. */
  'price',
  'discount',
  /** Its order takes no money: somebody cancelled it, or has charged it as well. */
  'closed order',
  'paid order',
  /** Nobody has paid for it yet, and its guests' account is over, or others sit at their table. */
  'account',
  /** Nobody has paid for it yet, and it is of another business day, or of an earlier meal. */
  'day',
]);

export type Obstacle = Infer<typeof obstacle>;

const shownLine = type({
  name: string(),
  /** In the order of the item's options. */
  options: maybe(listOf(string())),
  /** What was chosen of a combo. */
  parts: maybe(string()),
  /** Of what is sold by weight: "0,35 kg". */
  weight: maybe(string()),
});

export type ShownLine = Infer<typeof shownLine>;

/** A sale as people know it: the service's ids tell nobody what was sold. */
const shownSale = type({
  /** In the order of the request's items. */
  lines: listOf(shownLine),
  table: maybe(string()),
  customer: maybe(string()),
  /** By the id of the payment method, which may be gone by the time somebody asks. */
  tenders: maybe(record(string(), string())),
});

export type ShownSale = Infer<typeof shownSale>;

/** What people were told that a dish costs. */
const toldPrice = recordOf<Pick<PrintedDish, 'productId' | 'productNameSnapshot' | 'lineTotal'>>();

const orderPart = type({
  order: recordOf<CreatePosOrderDto>(),
  shown: ifSound(shownSale),
  kitchenTicket: maybe(kitchenTicket),
  toldPrices: maybe(listOf(toldPrice)),
});

/** Some lines of an order, in all that is known of them. */
export type OrderPart = Infer<typeof orderPart>;

export const toldPricesOf = ({
  toldPrices,
  kitchenTicket,
}: Pick<OrderPart, 'toldPrices' | 'kitchenTicket'>) => toldPrices ?? kitchenTicket?.dishes.items;

const seat = type({
  /** Somebody had an account there. */
  isTaken: boolean(),
  /** What was left to pay there, by the service's ids. */
  accountIds: listOf(string()),
  /**
   * Of what was sent as a round to the first of them, and had no answer: the ids of its lines, by which the service
   * takes each of them once.
   */
  sentLineIds: maybe(listOf(string())),
  /** That one had no dishes before, and the service doesn't call these a round. */
  isFirstRound: maybe(boolean()),
});

/** What the device knew of a table when an order was taken there that is paid later. */
export type Seat = Infer<typeof seat>;

/** What an account may have as a round already: it was sent there, and nobody answered. */
export type UnansweredRound = { accountId: string; isFirstRound?: boolean };

export function unansweredRound(known: Seat | undefined): UnansweredRound | undefined {
  const accountId = known?.sentLineIds && known.accountIds[0];
  return accountId ? { accountId, isFirstRound: known.isFirstRound } : undefined;
}

const replacedOrder = type({
  id: string(),
  orderId: maybe(string()),
  /** The tills that it was sent from. */
  tillIds: maybe(listOf(string())),
  /** How many dishes it was sent with. Without it, nobody asks whether others have dishes there. */
  units: maybe(number()),
  /** The ids of the lines that its cart may have got there since, without anybody having heard of that. */
  addedIds: maybe(listOf(string())),
  /** The service has stumbled over it for so long that nothing waits for its cancellation any more. */
  isStuck: maybe(boolean()),
});

export type ReplacedOrder = Infer<typeof replacedOrder>;

const seller = type({ id: string(), name: string() });

const storedSale = type({
  /** The cart's commit id, by which the server recognises the order. */
  id: string(),
  /** The business and the branch that sold. The present ones where they are missing, as in a list of requests. */
  tenantId: maybe(string()),
  branchId: maybe(string()),
  createdAt: string(),
  /** A list of requests doesn't tell it, nor the drawer. */
  soldBy: maybe(seller),
  /** Who has taken its money over into a till of their own. */
  takenBy: maybe(seller),
  shown: ifSound(shownSale),
  /** The till that has its cash, and how much of that the server doesn't know of yet. Missing where no cash was taken. */
  drawer: maybe(type({ tillId: string(), cash: number() })),
  /** The tills that may have its cash as a movement already, because it was paid twice. */
  cashInTills: maybe(listOf(string())),
  /** Missing where a list of requests held only the rest of a sale. */
  order: maybe(recordOf<CreatePosOrderDto>()),
  /** The server's id of the order, once it has it. */
  orderId: maybe(string()),
  /** That is the account of others, too, which nobody cancels for this sale. */
  isJoined: maybe(boolean()),
  /**
   * What the cart was sent as before it changed, by its commit ids and, where known, the server's. Those
   * orders are cancelled first, and free the table.
   */
  replaced: maybe(listOf(replacedOrder)),
  /**
   * Set while the order bears the surcharge of a tender that the customer has not used after all. This
   * one costs nothing extra, and takes its place.
   */
  plainMethodId: maybe(string()),
  /**
   * What its people saw, and have paid: the order has to come to this, whatever its dishes cost by now.
   * Missing once that is settled, and where nobody knows.
   */
  total: maybe(number()),
  /** Missing once the kitchen's ticket is on its way, or was never wanted. */
  kitchenTicket: maybe(kitchenTicket),
  /** For each dish of an order that the kitchen gets no ticket for. Otherwise that one tells. */
  toldPrices: maybe(listOf(toldPrice)),
  /**
   * Set while the order's name says that it is paid, so that nobody charges or cancels it elsewhere: what it
   * was called before.
   */
  nameBefore: optional(nullable(string())),
  /** Missing without a table, and for what came as a list of requests. */
  seat: maybe(seat),
  /** When people have last sent on what is paid later, by the service's clock. */
  sentOnAt: maybe(string()),
  /** Dishes that were refused, each with the reason, while the rest of the order is sent. */
  missing: maybe(listOf(type({ ...orderPart.schema, error: string() }))),
  adjustments: listOf(queuedAdjustment),
  /** What had come off its order before its discount. */
  takenOff: maybe(number()),
  payments: listOf(queuedPayment),
  /** How often the next step was refused. */
  retries: number(),
  /** Nothing more happens to it by itself. */
  needsDecision: maybe(boolean()),
  /** How often in a row the service has stumbled over the next step, and said nothing about the sale. */
  stumbles: maybe(number()),
  nextRetryAt: orNull(string()),
  /** When it last ended a pass without an answer. It then goes behind the others. */
  postponedAt: orNull(string()),
  error: orNull(string()),
  obstacle: ifSound(obstacle),
  /** Its guests seem to have ordered it again, or to have paid it, elsewhere. */
  isRepeated: maybe(boolean()),
  /** Where that is what a manager has to approve. */
  priceChange: maybe(type({ paid: number(), now: number() })),
});

/** In the agreed form of the queue, the number alone tells that people have to decide. */
export const queuedSale = coerce(
  storedSale,
  type({ retries: min(number(), MAX_RETRIES) }),
  (sale) => ({ needsDecision: true, ...sale }),
);

/** A sale, and what of it the server still has to get. It changes as a whole or not at all. */
export type QueuedSale = Infer<typeof queuedSale>;

/** Of a sale that nothing is known against. */
export const FRESH = {
  retries: 0,
  needsDecision: undefined,
  stumbles: undefined,
  nextRetryAt: null,
  postponedAt: null,
  error: null,
  obstacle: undefined,
  isRepeated: undefined,
} as const;

/** The number says the same to whoever goes by the agreed form of the queue. */
export const UNDECIDED = { needsDecision: true, retries: MAX_RETRIES } as const;

/** By then it is about an hour, and people may decide what becomes of it. */
const MOST_STUMBLES = 60;

export const isStuck = ({ stumbles = 0 }: Pick<QueuedSale, 'stumbles'>) =>
  stumbles >= MOST_STUMBLES;

export const belongsTo = (tenantId: string, owner: { tenantId?: string }) =>
  owner.tenantId === undefined || owner.tenantId === tenantId;
