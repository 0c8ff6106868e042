/*
 * Runs made-up print jobs and ticket records through papersOfDishes and hands the outcome to
 * whatAPressGives, so the first table covers both steps together. Its rows share one order of soup
 * and wine, and the answer is flattened into a string to compare. A second, smaller table checks
 * markOf alone, without jobs or tickets.
 */
import { sampleItem, sampleOrder } from '#tests/paper/sampleOrder';
import type { RoutedOrder } from '../paired-printers/printDishes';
import type { PrintJob, PrintJobStatus } from '../print-jobs/PrintJob';
import { LOOK_FIRST } from '../transport/mayBeOnPaper';
import { papersOfDishes } from './papersOfDishes';
import type { TicketRecord } from './TicketRecord';
import { markOf, whatAPressGives } from './whatAPressGives';

/**
 * Jobs are dated from this instant and it is also passed as the current time, so their ages don't
 * depend on when the tests run.
 */
const NOW = Date.parse('2026-03-02T15:00:00Z');
const dish = (id: string) => ({ ...sampleItem(id), id });
const ORDER = sampleOrder({ items: [dish('soup'), dish('wine')] }) as RoutedOrder;

type Line = { id?: string; name?: string };

/**
 * Builds only the fields given here, hence the cast. What a row passes in `more` is spread last
 * and wins, which is how one job becomes an hour old.
 */
const job = (status: PrintJobStatus, dishes: Line[], more: Partial<PrintJob> = {}) => {
  const lines = dishes.map(({ id, name = '' }) => ({ name, item: id && { id } }));
  // Five seconds is recent enough for a SENT job to count as coming; at an hour, the same job
  // leaves its dishes at perhaps.
  const createdAt = new Date(NOW - 5000).toISOString();
  return { id: 'job', status, payloadJson: { lines }, createdAt, ...more } as unknown as PrintJob;
};
const ticket = (more: Partial<TicketRecord>) =>
  ({ id: 'sale', state: { is: 'done' }, ...more }) as TicketRecord;

const SOUP = { id: 'soup' };
const WINE = { id: 'wine' };
const BOTH = [SOUP, WINE];
const QUEUED = { id: 'job', printerId: 'kitchen', printerName: 'Cocina', queuedAt: NOW };
const FAILED = { is: 'failed', problem: 'Sin papel', goesOnAs: { is: 'owed' } } as const;

type Known = { jobs?: PrintJob[]; tickets?: TicketRecord[]; isUnreported?: true };

// The columns are the name, what is known, the result where unknown papers count as missing, and
// the result where they count as perhaps. An empty last column means both are the same. With only
// soup printed, wine is unknown: it comes out unmarked in the first case and as "wine: perhaps" in
// the second.
it.each<[string, Known, string, string]>([
  ['nobody has heard of', {}, 'soup, wine', 'soup, wine: perhaps'],
  ['the kitchen has printed', { jobs: [job('PRINTED', BOTH)] }, 'all are out', ''],
  ['waits in the kitchen', { jobs: [job('PENDING', BOTH)] }, 'some are coming', ''],
  ['the kitchen has just taken', { jobs: [job('SENT', BOTH)] }, 'some are coming', ''],
  [
    'the kitchen took an hour ago, without a word since',
    { jobs: [job('SENT', BOTH, { createdAt: new Date(NOW - 3_600_000).toISOString() })] },
    'soup, wine: perhaps',
    '',
  ],
  [
    'this device has printed for others, of which the service doesn’t know',
    { jobs: [job('SENT', BOTH)], isUnreported: true },
    'all are out',
    '',
  ],
  [
    'the kitchen could not print',
    { jobs: [job('FAILED', BOTH, { errorMessage: 'Apagada' })] },
    'soup, wine',
    '',
  ],
  [
    'broke off in the kitchen',
    { jobs: [job('FAILED', BOTH, { errorMessage: LOOK_FIRST })] },
    'soup, wine: perhaps',
    '',
  ],
  [
    'somebody has discarded',
    { jobs: [job('CANCELLED', BOTH)] },
    'soup, wine',
    'soup, wine: perhaps',
  ],
  ['came out here', { tickets: [ticket({ onPaper: BOTH })] }, 'all are out', ''],
  [
    'came out here from its cart, before the service had it',
    { tickets: [ticket({ onPaper: [{ id: 'offline-0', name: 'soup' }] })] },
    'wine',
    'wine: perhaps',
  ],
  ['failed here', { tickets: [ticket({ state: FAILED })] }, 'soup, wine', ''],
  [
    'failed here, and was printed by somebody else since',
    { tickets: [ticket({ state: FAILED })], jobs: [job('PRINTED', BOTH)] },
    'all are out',
    '',
  ],
  [
    'came out here, but for what its bar has not printed',
    {
      tickets: [
        ticket({ onPaper: [SOUP] }),
        ticket({ state: FAILED, rest: { ...ORDER, items: [dish('wine')] } }),
      ],
    },
    'wine',
    '',
  ],
  [
    'another device has to print, while nobody can read the queue',
    { tickets: [ticket({ state: { is: 'queued', job: QUEUED } })] },
    'some are coming',
    '',
  ],
  [
    'the app was closed over',
    { tickets: [ticket({ state: { is: 'printing' } })] },
    'soup, wine: perhaps',
    '',
  ],
  [
    'another version has seen to',
    { tickets: [ticket({ repeated: 'perhaps' })] },
    'soup, wine: perhaps',
    '',
  ],
  [
    'lost a dish that was printed, and has the same anew',
    { jobs: [job('PRINTED', [{ id: 'gone', name: 'soup' }, WINE])] },
    'soup',
    'soup: perhaps',
  ],
  ['has a round since', { jobs: [job('PRINTED', [SOUP])] }, 'wine', 'wine: perhaps'],
])(
  'a press gives what the kitchen lacks of an order that %s',
  (_what, { jobs = [], tickets = [], isUnreported = false }, whereAsked, whereByItself) => {
    const known = papersOfDishes(ORDER, {
      jobs,
      tickets,
      // Gives the same news whichever job it is asked about; with it, a SENT job counts as out
      // instead of coming.
      ownNewsOf: () => (isUnreported ? 'out' : undefined),
      now: NOW,
    });
    const press = (unknown: 'missing' | 'perhaps') => {
      const paperOf = ({ id }: { id: string }) => {
        // A dish that the map lacks is treated like one marked unknown. whatAPressGives doesn't
        // accept unknown, so the caller has to choose a reading first.
        const paper = known.get(id) ?? 'unknown';
        return paper === 'unknown' ? unknown : paper;
      };
      const given = whatAPressGives(ORDER.items, paperOf, 'PREPARING');
      if (given.give === 'answer') return given.as;
      const names = given.dishes.map(({ id }) => id).join(', ');
      // Without a mark only the names remain, so a bare "wine" also asserts that nothing is said
      // about a repeat.
      return given.repeated ? `${names}: ${given.repeated}` : names;
    };
    expect(press('missing')).toBe(whereAsked);
    // Where tickets print by themselves, a paper may be out of which nobody here has heard.
    expect(press('perhaps')).toBe(whereByItself || whereAsked);
  },
);

// The papers stand in for the dishes, so the lookup returns its argument. One out and one missing
// is neither all missing nor all out, which gives perhaps.
it.each([
  [['out', 'out'], 'certainly'],
  [['out', 'missing'], 'perhaps'],
  [['coming', 'coming'], 'perhaps'],
  [['missing', 'missing'], undefined],
] as const)('whoever wants all of %j again gets it marked: %s', (papers, mark) => {
  expect(markOf(papers, (paper) => paper)).toBe(mark);
});
