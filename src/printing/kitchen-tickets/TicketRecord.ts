import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { itemName } from '../documents/printedNames';
import type { OrderedItem } from '../documents/stillOrdered';
import type { RoutedOrder } from '../paired-printers/printDishes';
import type { SaleKind } from './printsByItself';

/** What the kitchen has to hear of on paper. There is one for each printer that has to make something of it. */
export type TicketRecord = Ticket & { state: TicketState };

/** Where a ticket stands. It is in one of these states, and each has all that only this one knows. */
export type TicketState =
  | Waiting
  /** A printer of this device is at work. */
  | { is: 'printing' }
  /** Another device has to print it, and this one watches. */
  | { is: 'queued'; job: QueuedJob }
  /** It stands under "Sin imprimir" until somebody sees to it. */
  | { is: 'failed'; problem: string; goesOnAs: Waiting }
  /** On paper, or nobody needs it any more. Whoever asks for it again finds that it is done. */
  | { is: 'done' };

/** This device comes back to it by itself. */
export type Waiting =
  /** Somebody here accepts an order from the web. Once that is a sale, the sale has a ticket of its own. */
  | { is: 'accepting'; onlineOrderId: string }
  /** Somebody here sends its order on to the kitchen. `colleague`: somebody else has turned out to be first. */
  | { is: 'sending on'; first?: 'colleague' }
  /** Its order waits for a review. Whoever sends that on prints it, unless the branch stops reviewing. */
  | { is: 'in review' }
  /** This device has to bring it. */
  | { is: 'owed' }
  /** No other device has printed it. It is still in the queue, from which this one has to take it. */
  | { is: 'back'; job: QueuedJob; from: 'nobody' | 'whoever was faster' }
  /** The service's paper of a web order was refused to this device, most likely as a colleague divides it. */
  | { is: 'overtaken'; job: QueuedJob }
  /** It went out without the service's own paper, which may be in the queue later. */
  | { is: 'out early' };

export type QueuedTicket = Ticket & { state: Extract<TicketState, { is: 'queued' }> };

export type Ticket = {
  /** The sale's id on this device, or its order's: whoever asks for the same ticket again gets no second one. */
  id: string;
  tenantId: string | null;
  branchId: string | null;
  /** Null while the server doesn't have the sale. */
  orderId: string | null;
  /** How it was sold, by which the branch decides about its ticket. */
  kind: SaleKind;
  soldAt: string;
  /** What the cart held. The order may hold more, and the server may name less of it. */
  dishes?: PrintedOrder;
  tableLabel?: string | null;
  /** Heads the ticket of what was added to an order. */
  roundLabel?: string | null;
  /** Its order had no dishes before, so that the paper says nothing of a round. */
  isFirstRound?: boolean;
  /** It was sold on its own, and an account of others has got its dishes. The service may print them like a round. */
  isJoined?: boolean;
  /** The account that may have it as a round already: it was sent there, and nobody answered. */
  accountId?: string;
  /** What is left to print of it, where another record has the other dishes, or they came out. */
  rest?: RoutedOrder;
  /** The dishes of an order's first ticket, of which nothing is printed twice unless somebody wants it. */
  isFirst?: boolean;
  /** Its cashier knows that the kitchen hasn't heard of it, and may have told the cooks. */
  isLate?: boolean;
  /** What kept it from the kitchen at the last try. */
  delayedBy?: string;
  /** Its order waited for a review, and somebody here has sent it on to the kitchen. */
  isReviewed?: boolean;
  /** What the order held as it was sent on. Whatever was added since has a paper of its own. */
  sentOn?: readonly OrderedItem[];
  /** Somebody wants it on paper, however old it is, and `here` from a printer of this device. */
  wanted?: 'anywhere' | 'here';
  /** Whether the kitchen has its dishes on paper already: then its own paper says so. */
  repeated?: 'perhaps' | 'certainly';
  /**
   * Whether the service has a paper of its own of what is left here, for which a restart has to look. Missing while
   * nobody has looked yet.
   */
  isInQueueToo?: boolean;
  /** Nobody here has sold it, and whoever takes the service's paper first sees to all of it. */
  isFromQueue?: true;
  /** When the service had the dishes of a round, by its own clock. */
  bookedAt?: string;
  /** When what was added to an order was sent first. That try may have arrived, though people sent it again. */
  sentAt?: string;
  /** The start of the app that has sent it to another device and hasn't heard whether it arrived. */
  sentBy?: string;
  /** Its dishes that are out, as far as this device has seen. */
  onPaper?: readonly PaperDish[];
  /** Another version of the app has stored it, in a way that this one can't read. Only people decide about it. */
  isOfOther?: true;
};

/** A dish on a ticket. Where the service didn't have it yet, its id is one of the cart. */
export type PaperDish = { id: string; name?: string };

export const paperDish = (item: PrintedOrder['items'][number]): PaperDish => ({
  id: item.id ?? '',
  name: itemName(item),
});

/** What the device that prints for another printer has to do. */
export type QueuedJob = {
  /** Null while nobody has found it: the service queues some tickets by itself. */
  id: string | null;
  printerId: string;
  printerName: string;
  /** As this device knew the service's time, as all of these are. */
  queuedAt: number;
  /** Since when somebody has it, as far as this device has seen: `refused` says so as it wanted it itself. */
  taken?: { at: number; by: 'seen' | 'refused' };
  /**
   * What whoever sold it has read last:
   * - `left`: nobody has taken it.
   * - `unseen`: nobody could look whether it came out.
   * - `uncertain`: only people can tell whether it came out.
   */
  told?: 'left' | 'unseen' | 'uncertain';
};

export type NewTicket = Pick<Ticket, 'id' | 'orderId'> &
  Partial<Ticket> & {
    /** `owed` unless it is given. */
    state?: Waiting;
  };

const WAITING: Readonly<Record<Waiting['is'], true>> = {
  accepting: true,
  'sending on': true,
  'in review': true,
  owed: true,
  back: true,
  overtaken: true,
  'out early': true,
};

export const isWaiting = (state: TicketState): state is Waiting => state.is in WAITING;

export const isQueued = (ticket: TicketRecord): ticket is QueuedTicket =>
  ticket.state.is === 'queued';

/** It comes out of the printers of this device, wherever it belongs. */
export const isForHere = ({ wanted, state }: TicketRecord) =>
  wanted === 'here' || (state.is === 'back' && state.from === 'whoever was faster');

/** What people have to hear of a ticket, for as long as it isn't seen to. */
export function problemOf({ state, delayedBy }: TicketRecord): string | undefined {
  if (state.is === 'failed') return state.problem;
  return state.is === 'queued' || state.is === 'done' ? undefined : delayedBy;
}
