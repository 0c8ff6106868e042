/*
 * Plays whole lives of kitchen tickets through `nextStep` without printer or network, and compares
 * in plain words what comes out where and what people are told. `follow` asks for a step, writes
 * it down, and merges what `answer` makes of it into `seen`, until a `stop` ends the loop. A
 * `World` fixes how the looks, the queue and the printers respond, and `papersOf` works out from
 * it which jobs the service would hold of its own. Parts split off on the way are followed too,
 * starting from what was already found. The tables below pair a house or a ticket with the lines
 * this is expected to yield.
 */
import { sampleItem, sampleOrder } from '#tests/paper/sampleOrder';
import { mayBeDone } from '@/core/errors/failedWrite';
import type { BranchSettings } from '@/domain/branches/types';
import type { PosOrder } from '@/domain/orders/types';
import type { RoutedOrder } from '../paired-printers/printDishes';
import type { KnownHouse } from '../places/readHouse';
import type { Claim } from '../print-jobs/claimJob';
import type { ServersTicket } from '../print-jobs/serversTicket';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import { nextStep } from './nextStep';
import type { Looks, Seen, Step } from './Step';
import type { ServersPaper } from './serversPapers';
import type { QueuedJob, TicketRecord } from './TicketRecord';

/**
 * Ages of tickets are counted from this instant, and `follow` passes it on as `now`, so they don't
 * depend on when the tests run: `minutesAgo(121)` is 12:59 UTC.
 */
const NOW = Date.parse('2026-03-02T15:00:00Z');
const minutesAgo = (minutes: number) => new Date(NOW - minutes * 60_000).toISOString();

/**
 * The id is the name as well, so an expected line like "own job at Cocina" says at once which
 * printer is meant. The cast hides that only these five fields are there; any other is undefined
 * when read.
 */
const registered = (name: string, printStation: string | null = null) =>
  ({ id: name, name, isActive: true, isDefault: false, printStation }) as BackendPrinter;
const KITCHEN = registered('Cocina');
/**
 * The station is in capitals here while the drinks below say "Barra", so the two are not equal as
 * strings.
 */
const BAR = registered('Barra', 'BARRA');

/**
 * A printer linked to this device. Without `more` it has neither a `station` nor a `printerId`, so
 * nothing about it tells what it is for.
 */
const paired = (name: string, more: Partial<ThermalPrinter> = {}): ThermalPrinter => ({
  deviceId: name,
  name,
  cols: 48,
  hasAutoCutter: true,
  ...more,
});
/**
 * No registered printer in these fixtures has the id "Caja", so the till matches none of those the
 * branch knows. Food that comes out here is standing in for a kitchen printer elsewhere.
 */
const TILL = paired('till', { printerId: 'Caja' });
/**
 * It has a station but no `printerId`: only this device can tell that it serves the bar.
 */
const BAR_HERE = paired('bar', { station: 'Barra' });
/**
 * It shares the id of the registered kitchen printer, so a ticket for that printer can come out
 * right here instead of going through the queue.
 */
const KITCHEN_HERE = paired('kitchen', { printerId: KITCHEN.id });

/**
 * `paired` is left out because `house` builds it from its first argument. Facts replace the
 * defaults whole, so `{ assigned: {} }` takes the chosen kitchen printer away. A case that needs
 * another `paired` spreads the finished house and sets it afterwards.
 */
type House = Partial<Omit<KnownHouse, 'paired'>>;

/** The first printer takes the receipts. */
const house = (printers: ThermalPrinter[], facts: House = {}): KnownHouse => ({
  paired: { printers, receiptId: printers[0]?.deviceId ?? null, kitchenId: null },
  away: new Set(),
  registered: [KITCHEN],
  assigned: { kitchen: KITCHEN.id },
  queue: 'open',
  silent: new Set(),
  ...facts,
});

/**
 * One dish for the kitchen and one for the bar, so that each case shows whether a ticket stays
 * whole or is split. The names come out in this order: "food, drinks".
 */
const ORDER = sampleOrder({
  id: 'order',
  status: 'PREPARING',
  channel: 'POS',
  items: [
    sampleItem('food', { id: '1' }),
    sampleItem('drinks', { id: '2', printStation: 'Barra' }),
  ],
}) as PosOrder & RoutedOrder;

/**
 * The plainest ticket, from which the others are spread. It brings no dishes of its own, so what
 * it prints has to come from the order in the situation.
 */
const sold: TicketRecord = {
  id: 'sale',
  tenantId: 'tenant',
  branchId: 'branch',
  orderId: ORDER.id,
  kind: 'cuenta',
  soldAt: minutesAgo(0),
  state: { is: 'owed' },
};

/**
 * With empty settings a ticket still prints by itself, so a case names only the switches it is
 * about. `more` comes last, which lets `order: undefined` take the order away again.
 */
const situationWith = (
  printers: KnownHouse,
  more: Partial<Looks['situation']> = {},
): Looks['situation'] => ({
  settings: {} as BranchSettings,
  printers,
  maySeePrinters: true,
  order: ORDER,
  hasTicket: false,
  queuesRounds: true,
  hasQueuedRounds: true,
  ...more,
});

/** Which papers the service has of its own: one for each printer, or one for the kitchen's. */
type Way = 'divided' | 'whole' | 'none';

/** How the world answers a device. */
type World = Partial<Looks> & {
  /**
   * "none" means that the queue was read and holds no such paper, "unseen" that nobody could read
   * it. The first gives an empty list and the second null, and tickets may be marked differently
   * for it.
   */
  way?: Way | 'unseen';
  /** Of the service's own paper. */
  claim?: Claim;
  isBroken?: boolean;
  /** Nobody has seen to what was refused. */
  isLeft?: boolean | null;
  refusal?: unknown;
};

/**
 * All of these jobs have the same id, also where kitchen and bar have one each. What tells them
 * apart is the paper object around them and the name of the printer.
 */
const jobAt = ({ id, name }: BackendPrinter) => ({
  id: 'own job',
  printerId: id,
  printerName: name,
  queuedAt: NOW,
});

/**
 * For food "1" and drinks "2" with the bar registered, "divided" gives the kitchen a paper with
 * "1" and the bar one with "2". "whole" gives the kitchen both, and the bar's empty paper is
 * dropped by the last filter. Without a registered bar "divided" comes to the same as "whole".
 */
function papersOf(
  { dishes }: Pick<ServersTicket, 'dishes'>,
  { way = 'divided', situation }: World,
) {
  if (way === 'unseen') return null;
  const printers = situation?.printers.registered ?? [];
  // Whatever names a station counts as the bar's, as these fixtures have only that one besides the
  // kitchen. A dish with a third station would need a case of its own here.
  const makerOf = ({ printStation }: (typeof dishes)[number]) =>
    way === 'divided' && printStation && printers.includes(BAR) ? BAR : KITCHEN;
  return (way === 'none' ? [] : [KITCHEN, BAR])
    .map((at) => ({
      job: jobAt(at),
      dishes: dishes.filter((dish) => makerOf(dish) === at).map(({ id }) => id),
    }))
    .filter((paper) => paper.dishes.length > 0);
}

/**
 * Each case returns only the fields of `Seen` that its step would have filled. Unless the world
 * says otherwise, this device wins its claims.
 */
function answer(step: Step, { claim = 'ours', ...world }: World, seen: Seen): Partial<Seen> {
  switch (step.do) {
    case 'look':
      // A look is answered by the field of the world with the same name. Only screens have a
      // default, namely that there are none; any other look that a case passes through has to be
      // given, or it is answered with undefined.
      return { [step.at]: { screens: { exist: false }, ...world }[step.at] };
    case 'divide':
      return { isDivided: true };
    case 'find':
      return { papers: papersOf(step.of, world) };
    case 'take out': {
      // Papers are compared as objects, not by job id, since the ids are alike. The ones taken out
      // are replaced by copies that carry the claim, so whoever holds on to the earlier object no
      // longer finds it in `seen.papers`.
      const isTaken = (paper: ServersPaper) => step.papers.includes(paper);
      const papers = seen.papers?.map((one) => (isTaken(one) ? { ...one, claim } : one));
      return { papers };
    }
    case 'take back':
      return { isTakenBack: true };
    // Three answers lead three ways for a ticket that was overtaken a minute ago: true makes this
    // device print it, false ends it without a word, and null, where nobody could look, lets it
    // come back.
    case 'take over':
      return { isTakenOver: world.isLeft };
    // Null clears the job that got no answer. Only `unheard` is touched, so the failed `sent`
    // stays in `seen` and the ticket can still go to a printer that stands in.
    case 'unqueue':
      return { unheard: null };
    case 'claim':
      // The claim set by the world counts only for a job with an id. One without is "unanswered"
      // whatever the world says.
      return { claim: { job: step.job, answer: step.job.id ? claim : 'unanswered', at: NOW } };
    case 'print': {
      const isOut = !world.isBroken;
      // A broken print is never certain to have left no paper, so `mayBeOut` is true exactly when
      // `isOut` is false. `left` names all dishes in both cases.
      return { printed: { isOut, mayBeOut: !isOut, left: step.order.items } };
    }
    case 'report failure':
      return { isReported: true };
    case 'queue': {
      const { at, order, options } = step;
      const cause = world.refusal;
      // The id itself carries the mark, as `follow` prints ids as they are. Its last comma belongs
      // to the sentence: "food: new job, maybe again, at Cocina".
      const id = options.mayBeRepeated ? 'new job, maybe again,' : 'new job';
      if (!cause) return { sent: { job: { ...jobAt(at), id } } };
      const unheard = { at, orderId: order.id, document: {}, arrivesBy: NOW };
      // A job that may have reached the queue in spite of the error also leaves `unheard`, and
      // then "not at Cocina" is expected before the till stands in. After a 403 nothing is left to
      // take back, and the till prints at once without a mark.
      return { sent: { cause, problem: 'No respondió' }, ...(mayBeDone(cause) && { unheard }) };
    }
    // `follow` returns on a stop before it asks for an answer, so this is reached only if that
    // order is changed.
    case 'stop':
      throw new Error('Nobody asks on.');
  }
}

const dishesOf = ({ items }: Pick<RoutedOrder, 'items'>) =>
  items.map(({ productNameSnapshot }) => productNameSnapshot).join(', ');

/** What comes out where, and what people hear, on the whole way of a ticket. */
function follow(ticket: TicketRecord, world: World, known: Partial<Seen> = {}): string[] {
  const way: string[] = [];
  // `now` stays the same for all turns of the loop, so nothing grows old on the way; a case about
  // age sets `soldAt` instead. `known` comes last and may replace any of these.
  let seen: Seen = { now: NOW, isSignedIn: true, ...known };
  for (;;) {
    // The ticket goes in unchanged on each turn, so all progress has to show in `seen`. There is
    // no limit to the turns: if an answer didn't satisfy `nextStep` and it asked the same again,
    // the test would hang rather than fail.
    const step = nextStep(ticket, seen);
    if (step.do === 'print') {
      const { isCopy, mayBeRepeated } = step.options;
      // Doubt outweighs the copy: with both options set, only "maybe again" is written.
      const mark = mayBeRepeated ? ', maybe again' : isCopy ? ', a copy' : '';
      way.push(`${dishesOf(step.order)}: ${step.on.name}${mark}`);
    }
    if (step.do === 'unqueue') way.push(`not at ${step.at.name}`);
    if (step.do === 'take out')
      way.push(...step.papers.map(({ job }) => `not by ${job.printerName}’s own job`));
    if (step.do === 'take back') way.push('not twice');
    // What a step does is written before what it tells, and the end of the ticket after both. That
    // is why a failure reads "unsent" first and "failed" second.
    if (step.tell) way.push(`"${step.tell[0]}"`);
    if (step.do === 'stop') {
      // The order of these branches decides the last line. A state of "queued" names dishes and
      // job only if the changes bring a `rest`; otherwise just "queued" is written. Changes
      // without a state read "comes back", and a state of "done" writes nothing, so an expected
      // `[]` is a ticket that ended without paper or message.
      const { state, rest } = step.changes ?? {};
      if (state?.is === 'queued' && rest) {
        const { id, printerName, taken } = state.job;
        const mark = taken?.by === 'refused' ? ', refused to this device' : '';
        way.push(`${dishesOf(rest)}: ${id} at ${printerName}${mark}`);
      } else if (step.instead) {
        // The ticket that takes over is only named, not followed. What it prints is no part of
        // this case.
        const { id, wanted } = step.instead;
        way.push(`goes on as ${id}${wanted ? ', in place of the service’s own' : ''}`);
      } else if (!step.changes) way.push('is over');
      else if (ticket.state.is === 'out early' && !state) way.push(LATER);
      else if (state?.is !== 'done') way.push(state?.is ?? 'comes back');
      return way;
    }
    // A later answer replaces an earlier one of the same name: papers with a claim take the place
    // of those just found.
    seen = { ...seen, ...answer(step, world, seen) };
    if (step.do !== 'divide') continue;
    // Parts start with the printers and papers already found but without the order, so their
    // dishes have to come from the part itself. A part that lost them would show up here as a
    // missing line.
    const situation = world.situation && { ...world.situation, order: undefined };
    const found = { situation, papers: seen.papers };
    // The other parts are followed to their end before this ticket takes its next step, so their
    // lines come first. It is the reason why "looks for doubles later" can stand before the paper.
    for (const other of step.others) way.push(...follow(other, world, found));
  }
}

/**
 * Written only for a ticket that is already "out early" and stops without a new state. Where an
 * owed ticket yields this line, it comes from a part that was split off to look again.
 */
const LATER = 'looks for doubles later';
const WITH_BAR = { registered: [BAR, KITCHEN] };
/**
 * It brings its own dishes and still has the id of its order, so the service may have queued the
 * same dishes.
 */
const round: TicketRecord = { ...sold, dishes: ORDER, roundLabel: 'RONDA' };
/**
 * Without an order id there is nothing to look up: all it can print is what it brings.
 */
const offline: TicketRecord = { ...sold, orderId: null, dishes: ORDER };

/**
 * "none" and "never" both find no paper of the service. With "none" the service does queue rounds,
 * so the missing one may have come out already and the new one is marked "maybe again". With
 * "never" it queues none, and there is nothing to doubt.
 */
type Ways = Record<'first' | Way | 'never' | 'offline', string[]>;

// Take the till with a registered bar printer. "divided" finds a job for the food alone and leaves
// it where it is, while the drinks come out here. "whole" finds one job for both dishes; since the
// drinks are printed here, that job is taken out and the food is queued anew, or the drinks would
// be made twice.
it.each<[string, KnownHouse, Ways]>([
  [
    'one printer, assigned and linked',
    house([KITCHEN_HERE]),
    {
      first: ['food, drinks: kitchen'],
      divided: ['food, drinks: kitchen'],
      whole: ['food, drinks: kitchen'],
      none: ['food, drinks: kitchen, maybe again', LATER],
      never: ['food, drinks: kitchen', LATER],
      offline: ['food, drinks: kitchen'],
    },
  ],
  [
    'a till, and a tablet in the kitchen',
    house([TILL]),
    {
      first: ['food, drinks: new job at Cocina'],
      divided: ['food, drinks: own job at Cocina'],
      whole: ['food, drinks: own job at Cocina'],
      none: ['food, drinks: new job, maybe again, at Cocina', LATER],
      never: ['food, drinks: new job at Cocina', LATER],
      offline: ['food, drinks: till', '"stands in"'],
    },
  ],
  [
    'the same, handing on switched off',
    house([TILL], { queue: 'closed' }),
    {
      first: ['food, drinks: till'],
      divided: ['food, drinks: till'],
      whole: ['food, drinks: till'],
      none: ['food, drinks: till, maybe again', LATER],
      never: ['food, drinks: till', LATER],
      offline: ['food, drinks: till'],
    },
  ],
  [
    'a till with a printer for the bar, of which only this device knows, and a tablet in the kitchen',
    house([TILL, BAR_HERE]),
    {
      first: ['drinks: bar', 'food: new job at Cocina'],
      divided: ['drinks: bar', 'food: new job at Cocina', 'not by Cocina’s own job'],
      whole: ['drinks: bar', 'food: new job at Cocina', 'not by Cocina’s own job'],
      none: ['drinks: bar, maybe again', 'food: new job, maybe again, at Cocina', LATER],
      never: ['drinks: bar', 'food: new job at Cocina', LATER],
      offline: ['drinks: bar', 'food: till', '"stands in"'],
    },
  ],
  [
    'the same, where the branch has it registered',
    house([TILL, BAR_HERE], WITH_BAR),
    {
      first: ['drinks: bar', 'food: new job at Cocina'],
      divided: ['drinks: bar', 'food: own job at Cocina'],
      whole: ['drinks: bar', 'food: new job at Cocina', 'not by Cocina’s own job'],
      none: ['drinks: bar, maybe again', 'food: new job, maybe again, at Cocina', LATER],
      never: ['drinks: bar', 'food: new job at Cocina', LATER],
      offline: ['drinks: bar', 'food: till', '"stands in"'],
    },
  ],
  [
    'a till with printers for kitchen and bar',
    house([TILL, BAR_HERE, KITCHEN_HERE]),
    {
      first: ['drinks: bar', 'food: kitchen'],
      divided: ['drinks: bar', 'food: kitchen', 'not by Cocina’s own job'],
      whole: ['drinks: bar', 'food: kitchen', 'not by Cocina’s own job'],
      none: ['drinks: bar, maybe again', 'food: kitchen, maybe again', LATER],
      never: ['drinks: bar', 'food: kitchen', LATER],
      offline: ['drinks: bar', 'food: kitchen'],
    },
  ],
  [
    'a phone, and tablets in the kitchen and at the bar',
    house([], WITH_BAR),
    {
      first: ['drinks: new job at Barra', 'food: new job at Cocina'],
      divided: ['drinks: own job at Barra', 'food: own job at Cocina'],
      whole: ['drinks: new job at Barra', 'food: new job at Cocina', 'not by Cocina’s own job'],
      none: [
        'drinks: new job, maybe again, at Barra',
        'food: new job, maybe again, at Cocina',
        LATER,
      ],
      never: ['drinks: new job at Barra', 'food: new job at Cocina', LATER],
      offline: ['"unreached"', 'comes back'],
    },
  ],
  [
    'a printer for the bar only, and nothing chosen for the kitchen',
    {
      ...house([BAR_HERE], { assigned: {} }),
      paired: { ...house([BAR_HERE]).paired, receiptId: null },
    },
    {
      first: ['drinks: bar', 'food: new job at Cocina'],
      divided: ['drinks: bar', 'food: new job at Cocina'],
      whole: ['drinks: bar', 'food: new job at Cocina'],
      none: ['drinks: bar', 'food: new job at Cocina'],
      never: ['drinks: bar', 'food: new job at Cocina'],
      offline: ['drinks: bar', '"unreached"', 'comes back'],
    },
  ],
])('%s: each dish goes once to where it is made', (_house, printers, ways) => {
  const world = { situation: situationWith(printers) };
  // Rounds and offline sales bring their dishes along, so they have to manage without an order
  // from the service.
  const situation = situationWith(printers, { order: undefined });
  // Lines of a round are sorted, because the order in which its parts are followed doesn't matter.
  // A new row has to list them sorted as well; those under "first" and "offline" keep the order in
  // which they happen.
  const addRound = (way: Way) => follow(round, { situation, way }).sort();
  expect({
    first: follow(sold, world),
    divided: addRound('divided'),
    whole: addRound('whole'),
    none: addRound('none'),
    never: follow(round, { situation: { ...situation, queuesRounds: false } }).sort(),
    offline: follow(offline, { situation }),
  }).toEqual(ways);
});

/**
 * Nothing is chosen for the kitchen, and the only printer is the bar's, so the food is expected
 * there too.
 */
const unchosen = house([paired('bar', { printerId: BAR.id })], { registered: [BAR], assigned: {} });

it.each<[string, TicketRecord, Looks['situation'], string]>([
  [
    'a round, while nobody has seen one of those yet',
    round,
    situationWith(house([KITCHEN_HERE]), { hasQueuedRounds: false }),
    'kitchen',
  ],
  [
    'a round, once the branch has no chosen kitchen printer any more',
    round,
    situationWith(unchosen),
    'bar',
  ],
  [
    'a web order, where the branch has chosen no kitchen printer',
    sold,
    situationWith(unchosen, { order: { ...ORDER, channel: 'ONLINE' } }),
    'bar',
  ],
])(
  'marks %s, only if nobody could look for the service’s paper',
  (_what, ticket, situation, at) => {
    // An empty queue was enough for "maybe again" in the table above. Here each case lacks one of
    // the grounds to expect a paper of the service, a known queued round or a chosen kitchen
    // printer, so only a queue that nobody could read raises the doubt.
    const ways = (['none', 'unseen'] as const).map((way) =>
      follow(ticket, { situation, way }).sort(),
    );
    expect(ways).toEqual([
      [`food, drinks: ${at}`, LATER],
      [`food, drinks: ${at}, maybe again`, LATER],
    ]);
  },
);

it('finds the papers of the service also after a restart in the middle', () => {
  const situation = situationWith(house([TILL, BAR_HERE], WITH_BAR), { order: undefined });
  const papers = papersOf({ dishes: ORDER.items }, { situation });
  const step = nextStep(round, { now: NOW, isSignedIn: true, situation, papers });
  if (step.do !== 'divide') throw new Error(`It is not divided: ${step.do}`);
  // The parts as they stand once the division is written down. They are followed without anything
  // known, so each has to look for printers and papers again, and the food must still find the job
  // that waits for it instead of being queued a second time.
  const left = [{ ...round, ...step.own }, ...step.others];
  expect(left.flatMap((ticket) => follow(ticket, { situation })).sort()).toEqual([
    'drinks: bar',
    'food: own job at Cocina',
  ]);
});

/**
 * A status is an answer, and a refused ticket ends as "failed". A bare error leaves open what
 * happened, so the ticket comes back or its job is first taken out of the queue.
 */
const refused = { status: 403 };
const unanswered = new Error('No answer');
const here = situationWith(house([KITCHEN_HERE]));
const till = situationWith(house([TILL]));
const phone = situationWith(house([]));
const branch = (settings: Partial<BranchSettings>, more: Partial<Looks['situation']> = {}) => ({
  situation: { ...here, settings: settings as BranchSettings, ...more },
});
/** A phone whose branch sends nothing to other devices. */
const alone = (
  facts: House = {},
  exist: boolean | null = false,
  settings: Partial<BranchSettings> = {},
): World => ({
  situation: situationWith(house([], { queue: 'closed', ...facts }), {
    settings: settings as BranchSettings,
  }),
  screens: { exist },
  way: 'none',
});
/**
 * Status and channel sit on the dishes, as `unqueued` gives no order from which they could be
 * read.
 */
const added = (status: PosOrder['status'], channel: PosOrder['channel'] = 'POS') => ({
  ...round,
  dishes: { ...ORDER, status, channel },
});
/** The service prints nothing of what is added there. */
const unqueued = (settings: Partial<BranchSettings>): World => ({
  ...branch(settings, { order: undefined }),
  way: 'none',
});
const reviews = { requiresReviewBeforeFulfillment: true } as BranchSettings;
const status = (next: PosOrder['status']) => ({ ...ORDER, status: next });
/**
 * `rest` is what remains to be printed. It is enough by itself, so a part comes out even where its
 * order can't be read.
 */
const part = { ...sold, rest: ORDER };
const left: QueuedJob = jobAt(KITCHEN);
const back = { ...part, state: { is: 'back', job: left, from: 'nobody' } } as const;
const silent = situationWith(house([TILL], { silent: new Set([KITCHEN.id]) }));
/**
 * It has no order id until the look at the sale brings one. Without one it comes back while it is
 * new and is given up quietly after three minutes. If the order turns out to have been accepted
 * three minutes after this device tried, a colleague did it, and no ticket is due here.
 */
const web: TicketRecord = {
  ...sold,
  orderId: null,
  state: { is: 'accepting', onlineOrderId: 'web' },
};
const fromQueue = { ...sold, isFromQueue: true } as const;
const overtaken: TicketRecord = {
  ...fromQueue,
  state: { is: 'overtaken', job: left },
  rest: ORDER,
  isFirst: true,
  isInQueueToo: false,
  repeated: 'perhaps',
};
/**
 * The same ticket a minute later. While it is new, the other station is given time to divide the
 * paper; at this age, if nobody has, it is printed here, marked "maybe again" because it is
 * `repeated: 'perhaps'`.
 */
const late = { ...overtaken, soldAt: minutesAgo(1) };
/**
 * The linked printer is this device's choice for the kitchen too, while the bar is registered but
 * not linked. A whole paper taken from the queue therefore splits into food printed here and a new
 * job for the drinks.
 */
const webKitchen = situationWith(
  {
    ...house([KITCHEN_HERE], WITH_BAR),
    paired: { ...house([KITCHEN_HERE]).paired, kitchenId: KITCHEN_HERE.deviceId },
  },
  { order: { ...ORDER, channel: 'ONLINE' } },
);
const sentOn = { ...sold, state: { is: 'sending on' }, repeated: 'perhaps' } as const;
const heldBack = { ...sold, state: { is: 'in review' } } as const;

// Rows called "the same" build on the ones above them and lose their sense when moved. Many come
// in pairs that differ in one fact: a ticket 121 minutes old ends silently, with `isLate` people
// hear "outdated", and with `wanted` it prints after all. Dishes in `sentOn` work alike: id "1"
// limits the paper to the food, while id "0", which matches no line of the order, lets everything
// out.
it.each<[string, TicketRecord, World, string[]]>([
  // May it go out by now?
  ['printed before', { ...sold, state: { is: 'done' } }, {}, ['is over']],
  ['closed over its printer', { ...sold, state: { is: 'printing' } }, {}, ['failed']],
  ['hours old', { ...sold, soldAt: minutesAgo(121) }, {}, []],
  ['and told as missing', { ...sold, soldAt: minutesAgo(121), isLate: true }, {}, ['"outdated"']],
  [
    'the same, asked for',
    { ...sold, soldAt: minutesAgo(121), wanted: 'anywhere' },
    { situation: here },
    ['food, drinks: kitchen'],
  ],
  ['accepted a moment ago', web, { sale: { orderId: null } }, ['comes back']],
  ['not accepted', { ...web, soldAt: minutesAgo(3) }, { sale: { orderId: null } }, []],
  ['accepted', web, { sale: { orderId: 'order' } }, ['goes on as order/accepted']],
  [
    'accepted by a colleague since',
    { ...web, repeated: 'perhaps' },
    { sale: { orderId: 'order', afterMs: 3 * 60_000 } },
    [],
  ],
  [
    'perhaps sent on',
    sentOn,
    { review: { settings: reviews, order: status('PENDING') } },
    ['comes back'],
  ],
  [
    'sent on',
    sentOn,
    { review: { settings: reviews, order: ORDER }, kitchen: { hasTicket: false } },
    ['goes on as order/reviewed'],
  ],
  [
    'from the web, and sent on after people have printed it',
    sentOn,
    {
      review: { settings: reviews, order: { ...ORDER, channel: 'ONLINE' } },
      kitchen: { hasTicket: true },
    },
    ['goes on as order/reviewed, in place of the service’s own'],
  ],
  [
    'sent on by a colleague a moment before',
    { ...sentOn, state: { is: 'sending on', first: 'colleague' } },
    { review: { settings: reviews, order: ORDER } },
    ['"sent before"'],
  ],
  [
    'waiting for a review',
    heldBack,
    { review: { settings: reviews, order: status('PENDING') } },
    ['comes back'],
  ],
  ['sent on by whoever printed it', heldBack, { review: { settings: reviews, order: ORDER } }, []],
  [
    'left by a branch that reviews no more',
    heldBack,
    {
      review: { settings: branch({}).situation.settings, order: status('PENDING') },
      situation: here,
    },
    ['food, drinks: kitchen'],
  ],
  [
    'sent on by nobody knows whom',
    heldBack,
    {
      review: { settings: branch({}).situation.settings, order: ORDER },
      kitchen: { hasTicket: false },
    },
    ['"unsent"', 'failed'],
  ],
  [
    'the same, asked for',
    { ...heldBack, wanted: 'anywhere' },
    {
      review: { settings: branch({}).situation.settings, order: ORDER },
      kitchen: { hasTicket: false },
      situation: here,
    },
    ['food, drinks: kitchen'],
  ],
  [
    'sent on before the drinks were added',
    { ...sold, sentOn: [{ id: '1', productId: 'food', quantity: 1 }] },
    { situation: here },
    ['food: kitchen'],
  ],
  [
    'sent on, after which the service has written its lines anew',
    { ...sold, sentOn: [{ id: '0', productId: 'food', quantity: 1 }] },
    {
      situation: {
        ...here,
        order: { ...ORDER, items: ORDER.items.map((item) => ({ ...item, productId: 'food' })) },
      },
    },
    ['food, drinks: kitchen'],
  ],
  [
    'sent on, by a service that answers without its dishes',
    { ...sold, sentOn: [] },
    { situation: here },
    ['food, drinks: kitchen'],
  ],
  [
    'sent on by somebody who has printed it',
    heldBack,
    {
      review: { settings: branch({}).situation.settings, order: ORDER },
      kitchen: { hasTicket: true },
    },
    [],
  ],
  [
    'new, where orders are reviewed',
    sold,
    branch(reviews, { order: status('PENDING') }),
    ['"held back"', 'in review'],
  ],
  [
    'the same, perhaps on an account that is in the kitchen, as nobody can read it',
    { ...sold, dishes: { ...ORDER, status: undefined } },
    branch(reviews, { order: undefined, unread: unanswered }),
    ['"unreached"', 'comes back'],
  ],
  [
    'sent on by a colleague while this device had no network',
    { ...sold, isLate: true },
    { situation: { ...situationWith(house([KITCHEN_HERE, BAR_HERE])), settings: reviews } },
    ['drinks: bar, maybe again', 'food: kitchen, maybe again'],
  ],
  ['late', { ...sold, isLate: true }, { situation: here }, ['food, drinks: kitchen']],
  [
    'sent on here, and late',
    { ...sold, isLate: true, isReviewed: true },
    branch(reviews),
    ['food, drinks: kitchen'],
  ],
  [
    'a part of what was sent on',
    part,
    branch(reviews, { order: undefined }),
    ['food, drinks: kitchen'],
  ],
  [
    'a part whose order nobody can read',
    part,
    branch({}, { order: undefined, unread: unanswered }),
    ['food, drinks: kitchen'],
  ],
  [
    'from a cart whose order nobody can read',
    { ...sold, dishes: ORDER },
    branch({}, { order: undefined, unread: unanswered }),
    ['food, drinks: kitchen'],
  ],
  [
    'sold without a network, where orders are reviewed',
    { ...offline, dishes: status('PENDING') },
    branch(reviews, { order: undefined }),
    ['"unreached"', 'comes back'],
  ],
  [
    'a round without network that its account may have',
    { ...offline, roundLabel: 'RONDA', accountId: ORDER.id },
    { situation: here },
    ['food, drinks: kitchen, maybe again', 'out early'],
  ],
  [
    'the same, once the service has it',
    { ...round, accountId: ORDER.id, state: { is: 'out early' } },
    {},
    ['not twice'],
  ],
  ['called off', sold, branch({}, { order: status('VOIDED') }), []],
  [
    'called off before it is tried again',
    { ...part, wanted: 'anywhere' },
    branch({}, { order: status('VOIDED') }),
    ['"called off"'],
  ],

  // Does anybody want it, and where?
  ['unwanted on paper', sold, branch({ autoprintKitchenTicket: false }), []],
  [
    'for a later day, where those are not printed when they are taken',
    { ...sold, kind: 'encargo' },
    branch({ printKitchenTicketOnCreate: false }),
    [],
  ],
  [
    'from the web, whose orders the branch doesn’t want on paper',
    sold,
    branch({ webAutoprintKitchenTicket: false }, { order: { ...ORDER, channel: 'ONLINE' } }),
    [],
  ],
  [
    'added to a pickup, where only those are printed',
    added('AWAITING_PICKUP'),
    unqueued({ autoprintKitchenTicket: false }),
    [LATER, 'food, drinks: kitchen'],
  ],
  [
    'added to a table’s order, where only pickups are printed',
    added('PREPARING'),
    unqueued({ autoprintKitchenTicket: false }),
    [],
  ],
  [
    'added to a pickup, where neither is printed',
    added('AWAITING_PICKUP'),
    unqueued({ autoprintKitchenTicket: false, printKitchenTicketOnCreate: false }),
    [],
  ],
  [
    'added to what guests have ordered by code, which the branch prints by hand',
    added('PREPARING', 'QR'),
    unqueued({ qrAutoprintKitchenTicket: false }),
    [LATER, 'food, drinks: kitchen'],
  ],
  [
    'sold at the till, and has joined such an order',
    { ...sold, dishes: ORDER, isJoined: true },
    {
      ...branch({ qrAutoprintKitchenTicket: false }, { order: { ...ORDER, channel: 'QR' } }),
      way: 'none',
    },
    [LATER, 'food, drinks: kitchen'],
  ],
  [
    'ordered by code, where those are printed by hand',
    sold,
    branch({ qrAutoprintKitchenTicket: false }, { order: { ...ORDER, channel: 'QR' } }),
    [],
  ],
  [
    'the same, asked for',
    { ...sold, wanted: 'anywhere' },
    {
      ...branch({ qrAutoprintKitchenTicket: false }, { order: { ...ORDER, channel: 'QR' } }),
      way: 'none',
    },
    [LATER, 'food, drinks: kitchen'],
  ],
  [
    'the same, late, where cooks have a screen',
    { ...sold, isLate: true },
    { ...branch({ autoprintKitchenTicket: false }), screens: { exist: true } },
    ['"arrived"'],
  ],
  [
    'the same, asked for',
    { ...sold, wanted: 'anywhere' },
    branch({ autoprintKitchenTicket: false }),
    ['food, drinks: kitchen'],
  ],
  [
    'unreadable',
    sold,
    { situation: { ...here, order: undefined, unread: unanswered } },
    ['"unreached"', 'comes back'],
  ],
  [
    'unreadable for whoever is signed in',
    sold,
    { situation: { ...here, order: undefined, unread: refused } },
    ['"unsent"', 'failed'],
  ],
  [
    'a round, while nobody can read the printers of its branch, nor their queue',
    round,
    {
      situation: situationWith(house([KITCHEN_HERE], { registered: [], unread: unanswered })),
      way: 'unseen',
    },
    [LATER, 'food, drinks: kitchen, maybe again'],
  ],
  ['without any printer', sold, alone(), ['"on no paper"']],
  [
    'the same, where nobody knows whether cooks have a screen',
    sold,
    alone({}, null),
    ['"on no paper"'],
  ],
  ['the same, where cooks have a screen', sold, alone({}, true), []],
  ['the same, where no printer is for the kitchen', sold, alone({ assigned: {} }), []],
  [
    'the same, where its printer is switched off',
    sold,
    alone({ registered: [{ ...KITCHEN, isActive: false }] }),
    [],
  ],
  ['the same, unwanted on paper', sold, alone({}, false, { autoprintKitchenTicket: false }), []],
  ['the same, without a network', offline, alone(), ['"unreached"', 'comes back']],
  [
    'a round without any printer, which the service prints',
    round,
    { ...alone(), way: 'whole' },
    [],
  ],
  ['the same, where it prints none', round, alone(), ['"on no paper"']],
  [
    'the same, for somebody who may not see printers',
    sold,
    { situation: situationWith(house([], { queue: 'closed' }), { maySeePrinters: false }) },
    ['comes back'],
  ],

  // What becomes of it there?
  [
    'claimed by another device',
    round,
    { situation: here, claim: 'taken' },
    ['food, drinks: own job at Cocina, refused to this device'],
  ],
  [
    'a round that another device has taken whole, for kitchen and bar',
    round,
    { situation: situationWith(house([], WITH_BAR)), way: 'whole', claim: 'taken' },
    [
      'not by Cocina’s own job',
      'drinks: new job at Barra',
      'food: own job at Cocina, refused to this device',
    ],
  ],
  [
    'the same, at a till with a printer for the bar',
    round,
    { situation: situationWith(house([TILL, BAR_HERE])), claim: 'taken' },
    ['not by Cocina’s own job', 'drinks: bar', 'food: own job at Cocina, refused to this device'],
  ],
  [
    'from the web, for kitchen and bar, and accepted by nobody here',
    fromQueue,
    { situation: webKitchen, way: 'whole' },
    ['not by Cocina’s own job', 'drinks: new job at Barra', 'food: kitchen'],
  ],
  [
    'the same, once another station has its paper',
    fromQueue,
    { situation: webKitchen, way: 'whole', claim: 'taken' },
    ['not by Cocina’s own job', 'overtaken'],
  ],
  ['left to that one for a moment', overtaken, { isLeft: true }, ['comes back']],
  ['divided by that one', late, { isLeft: false }, []],
  ['left to that one while nobody can look', late, { isLeft: null }, ['comes back']],
  [
    'divided by nobody for a minute',
    late,
    { situation: webKitchen, way: 'whole', isLeft: true },
    ['drinks: new job, maybe again, at Barra', 'food: kitchen, maybe again'],
  ],
  [
    'claimed without an answer',
    round,
    { situation: here, claim: 'unanswered' },
    ['food, drinks: kitchen, maybe again'],
  ],
  [
    'claimed twice, the second time in vain',
    { ...back, state: { ...back.state, from: 'whoever was faster' } },
    { situation: here, claim: 'taken' },
    ['food, drinks: kitchen, maybe again'],
  ],
  [
    'a round that somebody wants again, in place of the one that waits',
    { ...round, wanted: 'anywhere' },
    { situation: here },
    ['not by Cocina’s own job', 'food, drinks: kitchen'],
  ],
  [
    'wanted again by people who know that it came out',
    { ...sold, wanted: 'anywhere', repeated: 'certainly' },
    { situation: here },
    ['food, drinks: kitchen, a copy'],
  ],
  [
    'broken off',
    sold,
    { situation: here, isBroken: true },
    ['food, drinks: kitchen', '"unprinted"', 'failed'],
  ],
  [
    'broken off where the service knows of it',
    round,
    { situation: here, isBroken: true },
    ['food, drinks: kitchen', '"unprinted"'],
  ],
  [
    'refused by the service',
    sold,
    { situation: till, refusal: refused },
    ['food, drinks: till', '"stands in"'],
  ],
  [
    'sent without an answer',
    sold,
    { situation: till, refusal: unanswered },
    ['food, drinks: till, maybe again', 'not at Cocina', '"stands in"'],
  ],
  [
    'the same from a phone',
    sold,
    { situation: phone, refusal: unanswered },
    ['"unreached"', 'comes back'],
  ],
  [
    'left in the queue of a silent kitchen',
    back,
    { situation: silent },
    ['food, drinks: till', '"stands in"'],
  ],
  ['the same from a phone', back, { situation: phone }, ['"left"', 'queued']],
  [
    'for the only printer here, which may be the kitchen’s',
    sold,
    { situation: situationWith(house([paired('printer')])) },
    ['food, drinks: printer', '"which printer"'],
  ],
])('a ticket that is %s', (_what, ticket, world, expected) => {
  // Nothing is sorted here, so a case also fails if the right lines come in another order, such as
  // a message before its paper.
  expect(follow(ticket, world)).toEqual(expected);
});

// A dish without a station doesn't cost the others their heading, but dishes of two stations on
// one paper do. "BARRA" on the dish becomes "Barra", as the printer has it, so the heading is not
// simply copied from the dish.
it.each([
  ['its own station', ['BARRA', null], 'Barra'],
  ['the other one', ['Cocina'], 'COCINA'],
  ['both', ['Cocina', 'Barra'], null],
])(
  'a spare printer for kitchen and bar heads what it makes for %s with %j',
  (_whose, stations, heading) => {
    const items = stations.map((printStation, index) =>
      sampleItem('dish', { id: String(index), printStation }),
    );
    const order = { ...ORDER, items } as typeof ORDER;
    // A single printer that serves the bar by its station and the kitchen by its id, so both kinds
    // of dishes end up on one paper.
    const printers = house([paired('spare', { station: 'Barra', printerId: KITCHEN.id })]);
    const situation = situationWith(printers, { order });
    // The situation is already known, so the first step has to be the print itself. `nextStep` is
    // asked directly because the lines of `follow` don't show the heading.
    expect(nextStep(sold, { now: NOW, isSignedIn: true, situation })).toMatchObject({
      do: 'print',
      options: { stationLabel: heading },
    });
  },
);
