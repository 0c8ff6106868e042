import type { DeskName } from './desks/Desk';
import { FAULTS, type FaultName, type Happening, type NextStep, type Trouble } from './faults';
import { MEANWHILE } from './meanwhile';
import type { Case } from './serve';
import { WAYS, type Way, type WayName } from './ways';

type Possible = { next: readonly NextStep[]; events: readonly Happening[] };

const WITH_CART: Possible = {
  next: ['another tender', 'more tip', 'another dish', 'line down', 'restart', 'another till'],
  events: ['payment', 'higher prices', 'lower prices', 'next till'],
};
const GIVING: Possible = { next: ['restart'], events: [] };

/** What happens to the tablet once a payment was sent. */
const HAND_OVERS: readonly NextStep[] = [
  'another branch sells, then back',
  'another person, another till',
];

/** What people may do at each desk when something has failed, and others at the same time. */
const POSSIBLE: Record<DeskName, Possible> = {
  charge: WITH_CART,
  split: WITH_CART,
  tab: { next: ['another dish', 'line down', 'restart', 'another till'], events: ['next till'] },
  pickup: { next: ['another dish', 'restart', 'another till'], events: ['next till'] },
  round: { next: ['another dish', 'line down', 'restart'], events: [] },
  order: { next: ['another tender', 'more tip', 'line down', 'restart'], events: ['payment'] },
  'shared order': { next: ['another tender', 'line down', 'restart'], events: ['payment'] },
  parts: { next: ['another tender', 'line down', 'restart'], events: ['payment'] },
  table: { next: ['another tender', 'more tip', 'line down', 'restart'], events: ['payment'] },
  prepay: { next: ['another tender', 'restart'], events: [] },
  acceptance: GIVING,
  'new gift card': GIVING,
  reload: GIVING,
  refund: GIVING,
  void: GIVING,
  'line discount': GIVING,
  movement: GIVING,
  receipt: GIVING,
  delivery: GIVING,
  count: GIVING,
  production: GIVING,
  transfer: GIVING,
};

const READS_TRIED = 2;

/** Every fault that one way can meet, whose undisturbed calls are these. */
export function faultsOf(way: WayName, calls: readonly string[]): Case[] {
  const faults = calls
    .filter(isTried)
    .flatMap((call) => faultsAt(call, eventsOf(way)).map((fault): Case => ({ way, call, fault })));
  const ofPayments = faults.filter(({ call }) => call?.includes('/payments'));
  return [
    ...faults,
    ...ofPayments.map((one): Case => ({ ...one, isNameless: true })),
    ...ofPayments.filter(isRepeatable).map((one): Case => ({ ...one, isBlunt: true })),
  ];
}

/** The same fault, and what else people may do after it than to press again. */
export function nextStepsOf(customer: Case): Case[] {
  const { desk, isOffline, table }: Way = WAYS[customer.way];
  // Without a table, a round waits in the cart until the line is back.
  const isStuck = desk === 'round' && !table;
  return isOffline
    ? []
    : POSSIBLE[desk].next
        .filter((next) => !(isStuck && next === 'line down'))
        .map((next) => ({ ...customer, next }));
}

/**
 * The same with a second fault, at one of the requests that follow. What a browser has repeated by itself, people
 * only hear of when nothing else goes wrong.
 */
export function pairsOf(customer: Case): Case[] {
  if (customer.fault === 'repeated') return [];
  return faultsAt('', eventsOf(customer.way)).flatMap((fault) =>
    PLACES.map((place) => ({ ...customer, second: { fault, place } })),
  );
}
const PLACES = [1, 2, 3];

/** The tablet changes hands whatever its last user knows of the payment. */
export function handOversOf(customer: Case): Case[] {
  const { way, call, fault, isNameless, isBlunt } = customer;
  const { desk, isOffline, choice }: Way = WAYS[way];
  const { lastsMs, kills }: Trouble = fault ? FAULTS[fault] : {};
  const isInDoubt = call?.startsWith('POST') && call.includes('/payments') && (lastsMs || kills);
  const isMeant = isInDoubt && !isOffline && !isNameless && !isBlunt;
  if (!isMeant || POSSIBLE[desk] !== WITH_CART) return [];
  const parts = choice?.parts ?? [];
  // What a gift card, or a part that was never sent, leaves to pay is taken by whoever stands there.
  const leavesMore =
    [[choice?.method], ...parts].some(([method]) => method === 'Gift card') ||
    (parts.length > 0 && !call?.endsWith(String(parts.length)));
  return HAND_OVERS.filter((next) => !leavesMore || next !== 'another person, another till').map(
    (next) => ({ ...customer, next }),
  );
}

/** What others do while an order waits on the device that is paid later. */
export function waitsOf(customer: Case): Case[] {
  const { desk, isOffline }: Way = WAYS[customer.way];
  const { lastsMs }: Trouble = customer.fault ? FAULTS[customer.fault] : {};
  const waits = isOffline || (desk === 'tab' && lastsMs);
  if (!['tab', 'round'].includes(desk) || !waits) return [];
  return MEANWHILE.map((next) => ({ ...customer, next }));
}

/** What is read again and again tells nothing new. */
const isTried = (call: string) =>
  !call.startsWith('GET') || Number(call.split(' ').at(-1)) <= READS_TRIED;

/** After the work, the next attempt is a repetition. */
function isRepeatable({ fault }: Case): boolean {
  const { isForWrites, event }: Trouble = fault ? FAULTS[fault] : {};
  return isForWrites === true && !event;
}

function eventsOf(way: WayName): readonly Happening[] {
  const { desk, isOffline }: Way = WAYS[way];
  // What the queue sends of a shared sale is on no screen.
  const isHidden = desk === 'split' && isOffline;
  return POSSIBLE[desk].events.filter((event) => !(isHidden && event === 'payment'));
}

const faultsAt = (call: string, events: readonly Happening[]) =>
  (Object.keys(FAULTS) as FaultName[]).filter((name) => {
    const { isForWrites, event }: Trouble = FAULTS[name];
    return !(isForWrites && call.startsWith('GET')) && (!event || events.includes(event));
  });

export const nameOf = ({ way, call, fault, isNameless, isBlunt, second, next }: Case) =>
  [
    way,
    call,
    fault,
    isNameless && 'payments without ids',
    isBlunt && 'repeated payments are not pending',
    second && `then ${second.fault} at ${second.place}`,
    next,
  ]
    .filter(Boolean)
    .join(' | ');
