/*
 * Describes branches as a few facts and checks in words where their papers come out. `house`
 * completes the facts to a full House, placesOfDishes or placeOfReceipt finds the places, and
 * `tell` puts each into text such as `till for Cocina`. The first table does without a menu, the
 * second has one, which also tells at which stations dishes are made. The last one tries
 * pickRelayPrinter alone, on which both functions fall back when the branch has chosen nothing
 * that helps.
 */
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import { pickRelayPrinter } from './pickRelayPrinter';
import { type House, type Place, placeOfReceipt, placesOfDishes } from './whereItPrints';

/**
 * The id doubles as the name, so `silent`, `assigned` and `printerId` in the tables point at
 * printers by the same words that the expectations show.
 */
const registered = (id: string, more: Partial<BackendPrinter> = {}) =>
  ({
    id,
    name: id,
    isActive: true,
    isDefault: false,
    printStation: null,
    ...more,
  }) as BackendPrinter;

const paired = (deviceId: string, more: Partial<ThermalPrinter> = {}): ThermalPrinter => ({
  deviceId,
  name: deviceId,
  cols: 48,
  hasAutoCutter: true,
  ...more,
});

type Facts = Partial<Omit<House, 'paired'>> & {
  /** The first one prints the receipts, unless none does. */
  printers?: ThermalPrinter[];
  /**
   * Null and a missing value differ: only a missing one is replaced by the first printer, while
   * null stays and means that no printer here is meant for receipts.
   */
  receiptId?: string | null;
  kitchenId?: string | null;
};

/**
 * The facts are spread last, so a row replaces a default as a whole: `assigned: {}` also removes
 * the kitchen. BAR and KITCHEN are declared further down, which works because this runs only
 * inside the tests, once the module has been evaluated.
 */
const house = ({
  printers = [],
  receiptId = printers[0]?.deviceId ?? null,
  kitchenId = null,
  ...facts
}: Facts): House => ({
  paired: { printers, receiptId, kitchenId },
  away: new Set(),
  registered: [BAR, KITCHEN],
  assigned: { kitchen: 'Cocina' },
  queue: 'open',
  silent: new Set(),
  ...facts,
});

const BAR = registered('Barra', { printStation: 'BARRA' });
const KITCHEN = registered('Cocina');
const COUNTER = registered('Mesón', { printStation: 'CAJA' });
/**
 * ownerOf skips printers that are switched off, so drinks fall to the branch's kitchen printer.
 */
const OFF_BAR = { ...BAR, isActive: false };
/**
 * Its link leads to a printer that most rows don't register. It still counts as linked, so nobody
 * is asked whether it is the kitchen's, and without a registered counterpart it has no dishes of
 * its own either.
 */
const TILL = paired('till', { printerId: 'Caja' });
/**
 * Has to match the station `BARRA` in spite of the space and the small letters.
 */
const BAR_HERE = paired('bar', { station: ' barra' });

const tell = (place: Place | null) => {
  if (!place) return 'nowhere';
  if (place.at === 'queue') return `sent to ${place.printer.name}`;
  const { printer, standsInFor, maybe } = place;
  return [
    printer.name,
    standsInFor && `for ${standsInFor.name}`,
    maybe && `which may be ${maybe.name}`,
  ]
    .filter(Boolean)
    .join(' ');
};

/**
 * Without a station, food belongs to the printer that the branch has assigned to its kitchen, or
 * to none if there is no such choice.
 */
const DISHES: { name: string; printStation: string | null }[] = [
  { name: 'food', printStation: null },
  { name: 'drinks', printStation: 'Barra' },
];

// With one unlinked printer, food belongs to Cocina and drinks to Barra, but both end at the till
// with the same open question, so they share a ticket. A second printer removes the question, and
// both are sent on. Without a network the till stands in for two owners, which gives two keys and
// two tickets; with the queue closed no owner is noted, and one ticket is left. A phone without a
// choice sends food to Barra, as pickRelayPrinter prefers a printer with a station.
it.each<[string, Facts, string[]]>([
  [
    'one printer, nothing assigned',
    { printers: [paired('till')], assigned: {} },
    ['food, drinks: till'],
  ],
  [
    'one printer, assigned and linked',
    { printers: [paired('till', { printerId: 'Cocina' })], registered: [KITCHEN] },
    ['food, drinks: till'],
  ],
  [
    'the same, and a second one with a station, for which nobody prints',
    { printers: [paired('till', { printerId: 'Cocina' })] },
    ['food: till', 'drinks: sent to Barra'],
  ],
  [
    'the same, once that is known',
    { printers: [paired('till', { printerId: 'Cocina' })], silent: new Set(['Barra']) },
    ['food: till', 'drinks: till for Barra'],
  ],
  [
    'one printer that nobody has linked yet',
    { printers: [paired('till')] },
    ['food, drinks: till which may be Cocina'],
  ],
  [
    'two printers that nobody has linked yet',
    { printers: [paired('till'), paired('spare')] },
    ['food: sent to Cocina', 'drinks: sent to Barra'],
  ],
  [
    'one printer that is another one than the kitchen’s',
    { printers: [paired('till', { notPrinterId: 'Cocina' })] },
    ['food: sent to Cocina', 'drinks: sent to Barra'],
  ],
  [
    'a till, and a tablet in the kitchen',
    { printers: [TILL], registered: [KITCHEN, OFF_BAR] },
    ['food, drinks: sent to Cocina'],
  ],
  [
    'the same, while nobody takes anything there',
    { printers: [TILL], registered: [KITCHEN], silent: new Set(['Cocina']) },
    ['food, drinks: till for Cocina'],
  ],
  [
    'the same without a network',
    { printers: [TILL], queue: 'unreachable' },
    ['food: till for Cocina', 'drinks: till for Barra'],
  ],
  [
    'the same, handing on switched off',
    { printers: [TILL], queue: 'closed' },
    ['food, drinks: till'],
  ],
  [
    'a till with a bar printer, and a tablet in the kitchen',
    { printers: [TILL, BAR_HERE] },
    ['food: sent to Cocina', 'drinks: bar'],
  ],
  [
    'a till with printers for kitchen and bar',
    { printers: [TILL, BAR_HERE, paired('kitchen')], kitchenId: 'kitchen', assigned: {} },
    ['food: kitchen', 'drinks: bar'],
  ],
  ['a phone', {}, ['food: sent to Cocina', 'drinks: sent to Barra']],
  ['a phone, nothing assigned', { assigned: {} }, ['food, drinks: sent to Barra']],
  [
    'the same, with a printer at each station',
    { assigned: {}, registered: [registered('Cocina', { printStation: 'COCINA' }), BAR] },
    ['food: sent to Cocina', 'drinks: sent to Barra'],
  ],
  [
    'only a printer at the bar, once that of the till is gone',
    { printers: [BAR_HERE], receiptId: null, registered: [], assigned: {} },
    ['food, drinks: bar'],
  ],
  ['a phone that may not hand on', { queue: 'closed' }, ['food, drinks: nowhere']],
])('%s', (_house, facts, expected) => {
  expect(papersOf(DISHES, facts)).toEqual(expected);
});

/**
 * Tickets come in the order of their first dishes, and dishes in the order of the cart, so the
 * expected lists depend on order too.
 */
function papersOf(dishes: typeof DISHES, facts: Facts) {
  const placed = placesOfDishes(dishes, house(facts));
  return placed.map(
    (one) => `${one.dishes.map(({ name }) => name).join(', ')}: ${tell(one.place)}`,
  );
}

const HOT = registered('Cocina', { printStation: 'COCINA' });
/**
 * Shares its station with HOT and comes first in its row, so only the branch's choice can decide
 * for HOT.
 */
const OLD = registered('Cocina vieja', { printStation: 'COCINA' });
/**
 * With two bars of one station, ownerOf prefers the one linked to a printer here. On a phone there
 * is none, so it takes the first that isn't silent: with Barra silent, Barra 2.
 */
const SECOND_BAR = registered('Barra 2', { printStation: 'BARRA' });
const HERE = paired('kitchen', { printerId: 'Cocina' });
const UNLINKED = paired('kitchen');
/**
 * The link leads to nothing registered. With isKitchenUnlisted it counts as unlinked, but only for
 * the printer marked for the kitchen: marked, it may be Cocina; unmarked, in the last row of the
 * table, its dishes are sent on.
 */
const STALE = paired('kitchen', { printerId: 'gone' });
/** Two printers, of which people have marked one for the kitchen. */
const WITH_KITCHEN: Facts = { registered: [HOT, BAR], kitchenId: 'kitchen' };
/**
 * The branch's choice is linked to the till, and the marked printer to nothing. Food belongs to
 * Cocina; its station is the only one on the menu without a printer here, so isAnother lets the
 * marked printer have it. Drinks and bread have no station of their own among the registered ones,
 * fall to Caja, and come out at the till.
 */
const CHOSEN_AT_TILL: Facts = {
  registered: [registered('Caja'), HOT],
  assigned: { kitchen: 'Caja' },
  kitchenId: 'kitchen',
};
/**
 * The dishes of the table have no productId, so their stations don't come from here. The
 * categories matter for telling a printer that makes dishes from one that merely has a station,
 * like Mesón.
 */
const MENU: House['menu'] = {
  categories: [
    { id: 'food', printStation: 'cocina' },
    { id: 'drinks', printStation: 'barra' },
  ],
};

// Where coffee is made at the till, Caja has a station of the menu as well, so the unlinked
// printer could be either one and food is sent to Cocina. A remembered linkedStation of COCINA
// settles that, and food stays. A typed station is weaker than a link: a printer linked to Barra
// with COCINA typed on it doesn't get food while Cocina has that station, but does where no
// registered printer has it.
it.each<[string, Facts, string[]]>([
  [
    'a till that prints for the kitchen, and a tablet at the bar',
    { ...WITH_KITCHEN, printers: [TILL, HERE] },
    ['food, bread: kitchen', 'drinks: sent to Barra'],
  ],
  [
    'the same, while nobody takes anything at the bar',
    { ...WITH_KITCHEN, printers: [TILL, HERE], silent: new Set(['Barra']) },
    ['food, bread: kitchen', 'drinks: kitchen for Barra'],
  ],
  [
    'the same, handing on switched off',
    { ...WITH_KITCHEN, printers: [TILL, HERE], queue: 'closed' },
    ['food, drinks, bread: kitchen'],
  ],
  [
    'the same, paired by hand and never linked',
    { ...WITH_KITCHEN, printers: [paired('till'), UNLINKED] },
    ['food, drinks, bread: kitchen which may be Cocina'],
  ],
  [
    'the same, its station typed by hand as well',
    { ...WITH_KITCHEN, printers: [TILL, { ...UNLINKED, station: 'cocina' }] },
    ['food, drinks, bread: kitchen which may be Cocina'],
  ],
  [
    'the same, once people have said that the branch’s kitchen is elsewhere',
    { ...WITH_KITCHEN, printers: [TILL, { ...UNLINKED, notPrinterId: 'Cocina' }] },
    ['food: sent to Cocina', 'drinks: sent to Barra', 'bread: kitchen'],
  ],
  [
    'the same, after another printer has taken its place, and its link',
    { ...WITH_KITCHEN, printers: [TILL, UNLINKED, paired('new', { printerId: 'Cocina' })] },
    ['food, bread: new', 'drinks: sent to Barra'],
  ],
  [
    'the same, while nobody takes anything at the bar',
    {
      ...WITH_KITCHEN,
      printers: [TILL, UNLINKED, paired('new', { printerId: 'Cocina' })],
      silent: new Set(['Barra']),
    },
    ['food, bread: new', 'drinks: new for Barra'],
  ],
  [
    'a kitchen’s printer that nobody has linked, where the branch has chosen that of the till',
    { ...CHOSEN_AT_TILL, printers: [TILL, UNLINKED] },
    ['food: kitchen', 'drinks, bread: till'],
  ],
  [
    'the same, once people have said that it is another one',
    { ...CHOSEN_AT_TILL, printers: [TILL, { ...UNLINKED, notPrinterId: 'Caja' }] },
    ['food: kitchen', 'drinks, bread: till'],
  ],
  [
    'the same, once people have said that the kitchen is elsewhere',
    { ...CHOSEN_AT_TILL, printers: [TILL, { ...UNLINKED, notPrinterId: 'Cocina' }] },
    ['food: sent to Cocina', 'drinks, bread: till'],
  ],
  [
    'the same, where coffee is made at the till',
    {
      ...CHOSEN_AT_TILL,
      registered: [registered('Caja', { printStation: 'BARRA' }), HOT],
      printers: [TILL, UNLINKED],
    },
    ['food: sent to Cocina', 'drinks, bread: till'],
  ],
  [
    'the same, where the kitchen’s printer has lost its link',
    {
      ...CHOSEN_AT_TILL,
      registered: [registered('Caja', { printStation: 'BARRA' }), HOT],
      printers: [TILL, { ...UNLINKED, linkedStation: 'COCINA' }],
    },
    ['food: kitchen', 'drinks, bread: till'],
  ],
  [
    'the same, while nobody takes anything in the kitchen',
    {
      ...CHOSEN_AT_TILL,
      registered: [registered('Caja', { printStation: 'BARRA' }), HOT],
      printers: [TILL, UNLINKED],
      silent: new Set(['Cocina']),
    },
    ['food: kitchen for Cocina', 'drinks, bread: till'],
  ],
  [
    'the same, its station typed by hand, beside a tablet at the bar',
    {
      ...CHOSEN_AT_TILL,
      registered: [registered('Caja'), BAR],
      printers: [TILL, { ...UNLINKED, station: 'COCINA' }],
    },
    ['food: kitchen', 'drinks: sent to Barra', 'bread: till'],
  ],
  [
    'the same beside a bar of its own, as it may be the one of that',
    {
      ...CHOSEN_AT_TILL,
      registered: [registered('Caja'), HOT, BAR],
      printers: [TILL, UNLINKED],
      silent: new Set(['Cocina']),
    },
    ['food: kitchen for Cocina', 'drinks: sent to Barra', 'bread: till'],
  ],
  [
    'a till that prints for the kitchen in place of one that broke',
    {
      ...WITH_KITCHEN,
      printers: [paired('till', { printerId: 'Cocina' }), { ...UNLINKED, linkedStation: 'COCINA' }],
    },
    ['food, bread: till', 'drinks: sent to Barra'],
  ],
  [
    'a kitchen’s printer that nobody has linked, once its registered one was deleted',
    { ...CHOSEN_AT_TILL, printers: [TILL, STALE], isKitchenUnlisted: true },
    ['food: kitchen', 'drinks, bread: till'],
  ],
  [
    'one printer for receipts and for the kitchen, never linked',
    { ...WITH_KITCHEN, printers: [UNLINKED] },
    ['food, drinks, bread: kitchen which may be Cocina'],
  ],
  [
    'a till at the second of two bars with the same station',
    { registered: [HOT, BAR, SECOND_BAR], printers: [paired('bar', { printerId: 'Barra 2' })] },
    ['food, bread: sent to Cocina', 'drinks: bar'],
  ],
  [
    'a phone there, while nobody takes anything at the first bar',
    { registered: [HOT, BAR, SECOND_BAR], silent: new Set(['Barra']) },
    ['food, bread: sent to Cocina', 'drinks: sent to Barra 2'],
  ],
  [
    'a printer that the branch has chosen in place of one that is still registered',
    { registered: [OLD, HOT, BAR], printers: [TILL] },
    ['food, bread: sent to Cocina', 'drinks: sent to Barra'],
  ],
  [
    'a printer that was linked to the bar, and still has the station of the kitchen',
    {
      registered: [HOT, BAR],
      printers: [paired('bar', { printerId: 'Barra', station: 'COCINA' })],
    },
    ['food, bread: sent to Cocina', 'drinks: bar'],
  ],
  [
    'the same, where nobody else has that station',
    { printers: [paired('bar', { printerId: 'Barra', station: 'COCINA' })] },
    ['food, drinks: bar', 'bread: sent to Cocina'],
  ],
  [
    'tills whose printers are linked to their stations, no kitchen chosen',
    { registered: [HOT, BAR], assigned: {}, printers: [paired('bar', { printerId: 'Barra' })] },
    ['food: sent to Cocina', 'drinks, bread: bar'],
  ],
  [
    'a till whose printer has the station that the form gave it, no kitchen chosen',
    {
      registered: [HOT, BAR, COUNTER],
      assigned: {},
      printers: [paired('till', { printerId: 'Mesón' })],
    },
    ['food, drinks, bread: till'],
  ],
  [
    'a tablet whose printer makes no receipts, no kitchen chosen',
    { registered: [HOT, BAR], assigned: {}, printers: [paired('grill')], receiptId: null },
    ['food, bread: sent to Cocina', 'drinks: sent to Barra'],
  ],
  [
    'a kitchen’s printer whose registered one was deleted',
    { ...WITH_KITCHEN, printers: [TILL, STALE], isKitchenUnlisted: true },
    ['food, drinks, bread: kitchen which may be Cocina'],
  ],
  [
    'the same, its only printer, for what it takes from the queue of others',
    { registered: [HOT, BAR], printers: [STALE], isKitchenUnlisted: true },
    ['food, bread: sent to Cocina', 'drinks: sent to Barra'],
  ],
])('%s: each dish comes out at its own counter', (_house, facts, expected) => {
  const dishes = [
    { name: 'food', printStation: 'Cocina' },
    { name: 'drinks', printStation: 'Barra' },
    { name: 'bread', printStation: null },
  ];
  expect(papersOf(dishes, { menu: MENU, ...facts })).toEqual(expected);
});

it('finds the station of what a cart sold, and its place on the ticket, on the menu', () => {
  const menu = {
    products: [
      { id: 'soup', categoryId: 'starters' },
      { id: 'wine', categoryId: 'drinks' },
    ],
    categories: [
      { id: 'starters', ticketPriority: 1 },
      { id: 'drinks', printStation: 'BARRA', ticketPriority: 3 },
    ],
  };
  // Has both station and priority, so it keeps them, although the menu puts wine at the bar with
  // priority 3.
  const moved = { productId: 'wine', printStation: 'COCINA', ticketPriority: 2 };
  const dishes = [{ productId: 'wine' }, { productId: 'soup' }, moved];
  // With one printer here and no kitchen chosen, all three dishes land on one ticket and keep the
  // order of the cart.
  const placed = placesOfDishes(dishes, house({ printers: [BAR_HERE], assigned: {}, menu }));
  // The starters have no station, so soup gets an undefined one, which toEqual treats like a
  // missing field.
  expect(placed.flatMap((one) => one.dishes)).toEqual([
    { productId: 'wine', printStation: 'BARRA', ticketPriority: 3 },
    { productId: 'soup', ticketPriority: 1 },
    moved,
  ]);
});

// A printer here wins over the branch's choice, and that choice wins even if it is a bar.
// Otherwise printers that make dishes are left out first: with Cocina assigned to the kitchen and
// Barra on the menu, only Mesón remains. Switched off, Mesón still counts as a counter, so the
// kitchens aren't considered instead and the receipt comes out nowhere.
it.each<[string, Facts, string]>([
  ['the printer here', { printers: [TILL], assigned: { receipts: 'Cocina' } }, 'till'],
  ['the one that the branch has assigned', { assigned: { receipts: 'Barra' } }, 'sent to Barra'],
  ['one without a station', {}, 'sent to Cocina'],
  [
    'one that makes no dishes, though it has a station',
    {
      registered: [KITCHEN, BAR, COUNTER],
      menu: { categories: [{ id: '', printStation: 'Barra' }] },
    },
    'sent to Mesón',
  ],
  [
    'no kitchen’s, while the one at the counter is out of service',
    {
      registered: [KITCHEN, { ...COUNTER, isActive: false }],
      menu: { categories: [{ id: '', printStation: 'Barra' }] },
    },
    'nowhere',
  ],
  ['no other device, where that is switched off', { queue: 'closed' }, 'nowhere'],
])('receipts come out of %s', (_place, facts, expected) => {
  expect(tell(placeOfReceipt(house(facts)))).toBe(expected);
});

const inactive = { id: 'inactive', isActive: false, isDefault: true };
/**
 * A default printer with a station: receipts must still pass it over for till, while kitchen
 * tickets take it for its station.
 */
const kitchen = { id: 'kitchen', isActive: true, isDefault: true, printStation: 'COCINA' };
const till = { id: 'till', isActive: true, isDefault: true };
const spare = { id: 'spare', isActive: true };

it.each([
  ['receipts away from the kitchen', [inactive, kitchen, spare, till], 'till', 'kitchen'],
  ['all on the only printer', [inactive, kitchen], 'kitchen', 'kitchen'],
  ['the kitchen on the preferred one', [spare, till], 'till', 'till'],
  ['nowhere', [inactive], undefined, undefined],
])('a branch that has chosen none prints %s', (_case, printers, receipt, ticket) => {
  // The cast lets the rows leave out fields; a missing isDefault or printStation counts as no.
  const list = printers as Partial<BackendPrinter>[] as BackendPrinter[];
  expect(pickRelayPrinter(list, 'receipt')?.id).toBe(receipt);
  expect(pickRelayPrinter(list, 'kitchen')?.id).toBe(ticket);
});
