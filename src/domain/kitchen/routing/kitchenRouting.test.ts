/*
 * Checks how order lines become the units of a kitchen ticket, in which order and groups they
 * come, and how station names are made comparable.
 */
import { buildKitchenUnits, groupByTicketPriority } from './kitchenUnits';
import { normalizeStation } from './normalizeStation';

type Option = { name: string; ticketPriority?: number | null };
type Line = Option & { options?: Option[] };

/**
 * Writes each unit as one line of text: inline options follow a plus, a promoted option names its
 * item in brackets, and a dash marks the start of a new group.
 */
const ticket = (lines: Line[]) =>
  buildKitchenUnits(lines, ({ options = [] }) => options).map((unit) => {
    const text =
      unit.kind === 'item'
        ? [unit.item.name, ...unit.inline.map(({ name }) => name)].join(' + ')
        : `${unit.option.name} (${unit.item.name})`;
    return unit.groupBreakBefore ? `— ${text}` : text;
  });

test('the kitchen reads first what it starts first, options of their own included', () => {
  const lines = [
    { name: 'Café', ticketPriority: 0 },
    {
      name: 'Lomo',
      ticketPriority: 3,
      options: [
        { name: 'Helado', ticketPriority: 4 },
        { name: 'Papas', ticketPriority: 2 },
        { name: 'Sin sal', ticketPriority: 0 },
        { name: 'Palta' },
        { name: 'Arroz', ticketPriority: 2 },
      ],
    },
    { name: 'Té' },
    { name: 'Sopa', ticketPriority: 2 },
  ];
  // Papas, Arroz and Sopa share priority 2 and keep their order. Palta has no priority, which
  // counts as 1 for an option, so it stays with Lomo. For Café, 0 means none, so it comes last
  // beside Té.
  expect(ticket(lines)).toEqual([
    'Papas (Lomo)',
    'Arroz (Lomo)',
    'Sopa',
    '— Lomo + Sin sal + Palta',
    '— Helado (Lomo)',
    '— Café',
    'Té',
  ]);
});

test('without priorities a ticket keeps its order and has no groups', () => {
  const lines = [{ id: 1 }, { id: 2, ticketPriority: null }, { id: 3, ticketPriority: 0 }];
  expect(groupByTicketPriority(lines)).toEqual(
    lines.map((item) => ({ item, groupBreakBefore: false })),
  );
});

test.each([
  [' bar ', 'BAR'],
  ['  ', null],
  ['', null],
  [null, null],
  [undefined, null],
])('the station %p is %p', (name, station) => {
  expect(normalizeStation(name)).toBe(station);
});
