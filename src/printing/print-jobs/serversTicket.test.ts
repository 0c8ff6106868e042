/*
 * Checks how `findServersPapers` recognises, among the queued jobs, the papers that the service
 * made for a round, and which dishes of the round each one covers. Jobs and rounds are built
 * around one moment, `BOOKED_AT`, because time decides between papers that read alike. Where the
 * time isn't known, the notes of `noteServersTicket` do.
 */
import { sampleItem, sampleOption } from '#tests/paper/sampleOrder';
import type { PrintJob } from './PrintJob';
import { findServersPapers, noteServersTicket, type ServersTicket } from './serversTicket';

const BOOKED_AT = Date.UTC(2025, 0, 15, 16, 5);

/**
 * Runs on through all tests, so a job noted for a round in one test never shares its id with a job
 * of another.
 */
let count = 0;

/** As the service writes it: "2 CAZUELA". */
function job(
  lines: readonly string[],
  { after = 0, ...paper }: { after?: number; [field: string]: unknown } = {},
) {
  // `after` is in milliseconds from `BOOKED_AT`. The other fields are spread last, so `lines`
  // among them replaces the ones made from text, as the last test needs for a line with a note.
  const payloadJson = {
    lines: lines.map((line) => {
      // Only the first word is the quantity: "1 PURE DE PAPAS" gives 1 and "PURE DE PAPAS".
      const [quantity, ...name] = line.split(' ');
      return { quantity: Number(quantity), name: name.join(' ') };
    }),
    ...paper,
  };
  return {
    id: `job ${count++}`,
    orderId: 'order',
    type: 'COMANDA_COCINA',
    status: 'PENDING',
    payloadJson,
    createdAt: new Date(BOOKED_AT + after).toISOString(),
  } as unknown as PrintJob;
}

const dish = (name: string, id = name, options = sampleItem(name).options) => ({
  ...sampleItem(name, { options }),
  id,
});
/**
 * Two dishes of the same name have ids of their own, and a paper lists them as "2 Jugo". The
 * double space in the first name is there to differ from the papers, which write it with one.
 */
const round: ServersTicket = {
  id: 'round',
  orderId: 'order',
  dishes: [dish('Puré  de papas'), dish('Jugo', 'glass'), dish('Jugo', 'jar')],
  isRound: true,
  bookedAt: BOOKED_AT,
};
const BOTH = ['Puré  de papas', 'glass', 'jar'];

// Each expected list holds the dish ids of one paper. Spacing, capitals and accents don't matter,
// but amounts do: three Jugo are more than the round's two, so that paper is someone else's. A
// paper with all the dishes wins over one with only a part.
it.each<[string, PrintJob[], string[][]]>([
  ['on one paper', [job(['1 Puré de papas', '2 Jugo'])], [BOTH]],
  [
    'for each printer',
    [job(['2 Jugo']), job(['1 Puré de papas'])],
    [BOTH.slice(1), ['Puré  de papas']],
  ],
  ['in capitals, as a first order', [job(['2 JUGO', '1 PURE DE PAPAS'])], [BOTH]],
  [
    'on one paper, beside a colleague’s',
    [job(['2 Jugo']), job(['2 Jugo', '1 Puré de papas'])],
    [BOTH],
  ],
  ['not with more of the same', [job(['3 Jugo'])], []],
  ['not with other dishes', [job(['2 Jugo', '1 Flan'])], []],
  ['not before it was ordered', [job(['2 Jugo'], { after: -2000 })], []],
  ['not where a device has sent it', [job(['2 Jugo'], { isOfDevice: true })], []],
])('finds what the service has queued of a round: %s', (_how, jobs, expected) => {
  expect(findServersPapers(jobs, round).map(({ dishes }) => dishes)).toEqual(expected);
  // The same papers belong to nobody when the order is another.
  expect(findServersPapers(jobs, { ...round, orderId: 'another' })).toEqual([]);
});

it('knows a dish whose option has a line of its own', () => {
  const dishes = [dish('Churrasco', 'dish', [sampleOption('Papas fritas')])];
  // The second line is no dish of the round, yet unlike the Flan above it doesn't rule the paper
  // out, because it begins with the option's name.
  const jobs = [job(['1 CHURRASCO', '1 PAPAS FRITAS · CON SAL'])];
  expect(findServersPapers(jobs, { ...round, dishes })).toHaveLength(1);
});

// Two Papas fritas beside the Churrasco are its option and the side dish. Two on their own are one
// too many, as the option has no dish there. A single one beside the Churrasco is the option if
// another paper has the side, and otherwise counts for the side itself.
it.each<[string, string[][], string[][]]>([
  ['beside it', [['1 Churrasco', '2 Papas fritas']], [['meat', 'side']]],
  ['not on a colleague’s', [['2 Papas fritas']], []],
  [
    'where it is made elsewhere',
    [['1 Churrasco', '1 Papas fritas'], ['1 Papas fritas']],
    [['meat'], ['side']],
  ],
  [
    'where its option stands under the other',
    [['1 Churrasco', '1 Papas fritas']],
    [['meat', 'side']],
  ],
])('knows a dish that is called like an option of another: %s', (_where, papers, expected) => {
  const dishes = [
    dish('Churrasco', 'meat', [sampleOption('Papas fritas')]),
    dish('Papas fritas', 'side'),
  ];
  const jobs = papers.map((lines) => job(lines));
  const found = findServersPapers(jobs, { ...round, dishes });
  expect(found.map((paper) => paper.dishes)).toEqual(expected);
});

it('gives each of two rounds of the same its own paper', () => {
  const jobs = [job(['2 Jugo']), job(['2 Jugo'], { after: 30_000 })];
  const next = { ...round, id: 'next', bookedAt: BOOKED_AT + 30_000 };
  const found = (ticket: ServersTicket) =>
    findServersPapers(jobs, ticket).map((paper) => paper.job);
  // Both papers read alike, and the thirty seconds between the rounds tell them apart.
  expect(found(round)).toEqual([jobs[0]]);
  expect(found(next)).toEqual([jobs[1]]);
  // Nobody knows when it was ordered.
  const unknown = { ...next, bookedAt: undefined };
  // With no time to go by, a paper noted for one round is no longer free for another: first one is
  // left for `next`, then none.
  noteServersTicket(String(jobs[1]?.id), 'round');
  expect(found(unknown)).toEqual([jobs[0]]);
  noteServersTicket(String(jobs[0]?.id), 'round');
  expect(found(unknown)).toEqual([]);
  // A part of the round may still take a paper that was noted for the whole.
  expect(found({ ...unknown, id: 'round/part' })).toHaveLength(1);
});

it('takes no paper of dishes that were there long before these were added', () => {
  const added = { ...round, bookedAt: undefined, notBefore: BOOKED_AT };
  // The first is a millisecond too early; the second, at the very moment of `notBefore`, still
  // counts.
  const jobs = [job(['2 Jugo'], { after: -1 }), job(['1 Puré de papas'])];
  expect(findServersPapers(jobs, added).map((paper) => paper.job)).toEqual(jobs.slice(1));
});

// The minutes count from five past, so 5 is the moment of `BOOKED_AT` and 10 is five minutes
// later. `arrivedBy` lies two minutes after `BOOKED_AT`: the first paper is within it, the others
// three minutes past it. Of those, only the one whose line says that it was sold offline and is
// already on paper is taken for the same round.
it.each([
  ['an earlier try had arrived', 5, null, true],
  ['guests have ordered the same again', 10, null, false],
  ['the service has heard of it since', 10, 'Vendido sin conexión: 13:05, ya salió en papel', true],
])(
  'a round that came out before the service had answered is there twice where %s',
  (_why, minute, note, isIt) => {
    const lines = [{ name: 'Jugo', quantity: 2, note }];
    const early = { ...round, bookedAt: undefined, arrivedBy: BOOKED_AT + 2 * 60_000 };
    const jobs = [job([], { after: (minute - 5) * 60_000, lines })];
    expect(findServersPapers(jobs, early)).toHaveLength(isIt ? 1 : 0);
  },
);
