import { mayPassLater } from '@/core/errors/failedWrite';
import type { BranchSettings } from '@/domain/branches/types';
import type { PosOrder } from '@/domain/orders/types';
import type { KitchenTicketOptions } from '../documents/formatKitchenTicket';
import type { KitchenPrint, RoutedOrder } from '../paired-printers/printDishes';
import type { KnownHouse } from '../places/readHouse';
import type { Claim } from '../print-jobs/claimJob';
import type { ServersTicket } from '../print-jobs/serversTicket';
import { printFailureText } from '../printFailureText';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import type { ServersPaper } from './serversPapers';
import {
  isWaiting,
  type NewTicket,
  type QueuedJob,
  type TicketRecord,
  type TicketState,
} from './TicketRecord';
import type { Notice } from './ticketNotices';

/** What is known about a ticket. Missing is what nobody has looked at or tried yet. */
export type Seen = Partial<Looks> & {
  now: number;
  isSignedIn: boolean;
  isDivided?: boolean;
  /** What the service has queued of it by itself. Null while nobody could look. */
  papers?: readonly ServersPaper[] | null;
  /** Whether what came out without that is out of the queue, as far as somebody could look. */
  isTakenBack?: boolean;
  /** Whether this device has to divide what was refused to it after all. Null while nobody could look. */
  isTakenOver?: boolean | null;
  claim?: { job: QueuedJob; answer: Claim; at: number };
  printed?: {
    isOut: boolean;
    /** It broke off, and some of it may be on paper. */
    mayBeOut: boolean;
    /** The dishes that have not come out. */
    left: RoutedOrder['items'];
  };
  /** Whether the service knows that it did not come out. */
  isReported?: boolean;
  sent?: { job: QueuedJob } | { job?: undefined; cause: unknown; problem: string };
  /** What the service may have taken without saying so. Null once somebody sees to that. */
  unheard?: Unheard | null;
};

/** What can be looked at. Each takes its time, so it waits until the decision depends on it. */
export type Looks = {
  /** What has become of an order from the web, and how long after somebody here wanted to accept it. */
  sale: { isUnderWay?: boolean; orderId: string | null; afterMs?: number };
  /** Where an order stands that waits for somebody to send it on. */
  review: { settings?: BranchSettings; order?: PosOrder };
  /** Whether the kitchen has the ticket already, from whomever. Null where nobody can tell. */
  kitchen: { hasTicket: boolean | null };
  /** How the branch prints, and how its order stands. */
  situation: {
    settings?: BranchSettings;
    printers: KnownHouse;
    maySeePrinters: boolean;
    order?: PosOrder;
    /** Why nobody could read the order. */
    unread?: unknown;
    /** A printer of this device has made a ticket of the order before. */
    hasTicket: boolean;
    /** The service has papers of its own of what is added to an order, as far as this device has seen. */
    queuesRounds: boolean;
    /** This device has seen one of those. */
    hasQueuedRounds: boolean;
  };
  /** Whether its cooks have a screen. Null where nobody can tell. */
  screens: { exist: boolean | null };
  /** Where its guests sit by now. */
  table: { label: string | null };
};

export type Step = { tell?: Notice } & (
  | { do: 'look'; at: keyof Looks }
  | ({ do: 'divide' } & Division)
  | ({ do: 'find' } & ServiceLook)
  | { do: 'take out'; papers: readonly ServersPaper[] }
  | ({ do: 'take back' } & ServiceLook)
  | { do: 'take over'; job: QueuedJob }
  | ({ do: 'unqueue' } & Unheard)
  | { do: 'claim'; job: QueuedJob }
  | ({ do: 'print' } & Print)
  | { do: 'report failure'; job: string; problem: string }
  | ({ do: 'queue' } & Sending)
  | ({ do: 'stop' } & Outcome)
);

/** Each of the others has a record of its own, and goes its way beside this one. */
export type Division = {
  own: Partial<TicketRecord>;
  others: readonly TicketRecord[];
};

/** At what the service has queued by itself, or will have in a moment. */
export type ServiceLook = {
  of: ServersTicket;
  mayComeYet: boolean;
  /** The branch wants it there. Elsewhere, none says nothing of what the service does. */
  isDue?: boolean;
};

/** Sent without an answer. */
export type Unheard = {
  at: BackendPrinter;
  orderId: string;
  document: object;
  /** By then it has arrived, or never will. */
  arrivesBy: number;
};

type Paper = { order: RoutedOrder; options: KitchenTicketOptions };

export type Print = Paper &
  Pick<KitchenPrint, 'kind' | 'standsInFor'> & {
    on: ThermalPrinter;
    /** The id of the job that is done with it. */
    job?: string | null;
  };

export type Sending = Paper & {
  at: BackendPrinter;
  /** Somebody else may have queued it. */
  mayBeThere: boolean;
};

/** Nothing more can be done for now, or ever. */
type Outcome = {
  /** Missing where it was seen to before. Without a state, this device comes back to it as it is. */
  changes?: Partial<TicketRecord>;
  /** The ticket that goes on in its place. */
  instead?: NewTicket;
  /** No printer takes it. */
  isNowhere?: boolean;
};

export type Stop = Extract<Step, { do: 'stop' }>;

export const DONE = { do: 'stop', changes: { state: { is: 'done' } } } as const satisfies Stop;

/** Until the next look at all that is owed. */
export const WAIT = { do: 'stop', changes: {} } as const satisfies Stop;

/** The kitchen hears of it late, and whoever sold it has to know that once. */
export const waitLate = ({ isLate }: TicketRecord, problem?: string): Stop => ({
  do: 'stop',
  changes: { isLate: true, ...(problem !== undefined && { delayedBy: problem }) },
  tell: isLate ? undefined : ['unreached'],
});

/** An outage passes by itself, as do stumbles; with what is refused people have to do something. */
export function postpone(
  ticket: TicketRecord,
  { isSignedIn }: Pick<Seen, 'isSignedIn'>,
  cause: unknown,
  problem = printFailureText(cause),
): Stop {
  // Whoever signs in next goes on with it.
  if (!isSignedIn) return WAIT;
  if (cause !== undefined && mayPassLater(cause)) return waitLate(ticket, problem);
  return { do: 'stop', changes: { state: failed(problem, ticket) }, tell: ['unsent', problem] };
}

/** Once people have seen to it, it goes on as it stood. */
export const failed = (problem: string, { state }: TicketRecord): TicketState => ({
  is: 'failed',
  problem,
  goesOnAs: isWaiting(state) ? state : { is: 'owed' },
});
