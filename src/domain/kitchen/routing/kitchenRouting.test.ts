import { buildKitchenUnits, groupByTicketPriority } from './kitchenUnits';
import { normalizeStation, routeKitchenItems } from './stationRouting';

type Option = { name: string; ticketPriority?: number | null };
type Line = Option & { options?: Option[] };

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

const line = (id: number, printStation?: string | null) => ({ id, printStation });
const routes = (...args: Parameters<typeof routeKitchenItems<ReturnType<typeof line>, string>>) =>
  routeKitchenItems(...args).map(({ target, station, items }) => [
    target,
    station,
    items.map(({ id }) => id),
  ]);

test('each line goes to the printer of its station, the rest to the default one', () => {
  const lines = [line(1, 'Parrilla'), line(2, ' bar '), line(3), line(4, 'BAR'), line(5, 'caja')];
  const stations = [
    ['Bar', 'old'],
    ['BAR ', 'B'],
    [' ', 'C'],
    ['Caja', null],
  ] as const;
  expect(routes(lines, stations, 'K')).toEqual([
    ['K', null, [1, 3, 5]],
    ['B', 'BAR', [2, 4]],
  ]);
});

test('a printer with several stations names none, and never again', () => {
  const stations = [
    ['Cocina', 'K'],
    ['Horno', 'K'],
  ] as const;
  const lines = [line(1, 'Cocina'), line(2, 'Horno'), line(3, 'Cocina')];
  expect(routes(lines, stations, 'K')).toEqual([['K', null, [1, 2, 3]]]);
  expect(routes(lines.slice(0, 1), stations, 'K')).toEqual([['K', 'COCINA', [1]]]);
  expect(routes([line(1, 'Cocina'), line(2)], stations, 'K')).toEqual([['K', null, [1, 2]]]);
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
