import { normalizeStation } from '@/domain/kitchen/routing/normalizeStation';
import type { PairedPrinters } from '../paired-printers/readPairedPrinters';
import { receiptPrinter } from '../paired-printers/thermalPrinters';
import type { PaperKind } from '../print-jobs/jobTypes';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import { receivesKitchenTickets } from '../server-printers/receivesKitchenTickets';
import type { ThermalPrinter } from '../transport/ThermalPrinter';

/** What this device knows of the printers around it. */
export type House = {
  /** Those that it reaches itself. */
  paired: PairedPrinters;
  /** Those that the branch has, on whichever device. */
  registered: readonly BackendPrinter[];
  /** The ids of those that the branch has chosen. */
  assigned: { kitchen?: string | null; receipts?: string | null };
  /** Whether papers can go to other devices. `closed`: the branch doesn't want it, or nobody here may. */
  queue: 'open' | 'closed' | 'unreachable';
  /** Registered printers whose queue nobody empties at the moment. */
  silent: ReadonlySet<string>;
  menu?: Menu;
};

/** What a menu says of how its dishes are cooked, as far as this device knows it. */
type Menu = {
  products?: readonly { id: string; categoryId?: string | null }[];
  categories?: readonly { id: string; printStation?: string | null; ticketPriority?: number }[];
};

export const NO_PRINTERS: PairedPrinters = { printers: [], receiptId: null, kitchenId: null };

export type PlaceHere = {
  at: 'here';
  printer: ThermalPrinter;
  /** Its papers can't reach it, so somebody has to carry them there. */
  standsInFor?: BackendPrinter;
  /** The printer here may be this very one, which only people can tell. */
  maybe?: BackendPrinter;
};

export type PlaceInQueue = { at: 'queue'; printer: BackendPrinter };

export type Place = PlaceHere | PlaceInQueue;

export function placeOfReceipt(house: House): Place | null {
  const { paired, registered, assigned, menu } = house;
  const printer = receiptPrinter(paired);
  if (printer) return { at: 'here', printer };
  // A printer's station says little: it has one from the form, also where nothing is made.
  const atCounter = registered.filter(
    (one) => !receivesKitchenTickets(one, assigned.kitchen, menu?.categories),
  );
  return inQueue(
    activePrinter(house, assigned.receipts) ??
      pickRelayPrinter(atCounter, 'receipt') ??
      pickRelayPrinter(registered, 'receipt'),
    house,
  );
}

export type PlacedDishes<Dish> = {
  /** Null where nobody can print them. */
  place: Place | null;
  dishes: Dish[];
  /** The registered printers that they belong to. */
  owners: Set<string>;
};

type Cooked = {
  productId?: string | null;
  printStation?: string | null;
  ticketPriority?: number | null;
};

/** One ticket for each printer that has something to make. */
export function placesOfDishes<Dish extends Cooked>(
  dishes: readonly Dish[],
  house: House,
): PlacedDishes<Dish>[] {
  const places = new Map<string, PlacedDishes<Dish>>();
  for (const dish of dishes.map((one) => asOnMenu(one, house))) {
    const station = normalizeStation(dish.printStation);
    const owner = ownerOf(station, house);
    const place = placeOfStation(station, owner, house);
    const key = keyOf(place);
    const known = places.get(key) ?? { place, dishes: [], owners: new Set() };
    known.dishes.push(dish);
    if (owner) known.owners.add(owner.id);
    places.set(key, known);
  }
  return [...places.values()];
}

/** The service names the station of its dishes, and their place on tickets. Those of a cart have both from the menu. */
function asOnMenu<Dish extends Cooked>(dish: Dish, { menu }: House): Dish {
  const { productId, printStation, ticketPriority } = dish;
  if (!productId || (printStation && ticketPriority)) return dish;
  const categoryId = menu?.products?.find(({ id }) => id === productId)?.categoryId;
  const category = menu?.categories?.find(({ id }) => id === categoryId);
  return {
    ...dish,
    printStation: printStation || category?.printStation,
    ticketPriority: ticketPriority || category?.ticketPriority,
  };
}

/** Two tickets that come out of one printer are carried to two places. */
function keyOf(place: Place | null): string {
  if (place?.at !== 'here') return place?.printer.id ?? '';
  return `${place.printer.deviceId} ${place.standsInFor?.id ?? ''}`;
}

/** The one of the dish's station, or else the one that the branch has chosen for its kitchen tickets. */
const ownerOf = (station: string | null, house: House): BackendPrinter | null =>
  (station &&
    house.registered.find(
      ({ isActive, printStation }) => isActive && normalizeStation(printStation) === station,
    )) ||
  activePrinter(house, house.assigned.kitchen);

function placeOfStation(
  station: string | null,
  owner: BackendPrinter | null,
  house: House,
): Place | null {
  const { paired, registered, assigned } = house;
  const own =
    (station && paired.printers.findLast((one) => normalizeStation(one.station) === station)) ||
    (owner && paired.printers.find(({ printerId }) => printerId === owner.id)) ||
    paired.printers.find(({ deviceId }) => deviceId === paired.kitchenId);
  if (own) return { at: 'here', printer: own };

  const chosen = activePrinter(house, assigned.kitchen);
  if (owner && (chosen || paired.printers.length === 0))
    return placeElsewhere(owner, chosen, house);
  const printer = receiptPrinter(paired);
  return printer
    ? { at: 'here', printer }
    : inQueue(pickRelayPrinter(registered, 'kitchen'), house);
}

function placeElsewhere(
  owner: BackendPrinter,
  chosen: BackendPrinter | null,
  house: House,
): Place | null {
  const { paired, queue, silent } = house;
  const printer = receiptPrinter(paired) ?? paired.printers[0];
  if (!printer) return inQueue(owner, house);
  if (queue === 'closed') return { at: 'here', printer };
  if (chosen && mayBeOne(printer, chosen, paired)) return { at: 'here', printer, maybe: chosen };
  const isReached = queue === 'open' && !silent.has(owner.id);
  return isReached ? inQueue(owner, house) : { at: 'here', printer, standsInFor: owner };
}

/** A device's only printer, of which nobody has said yet which one of the branch it is. */
const mayBeOne = (
  { printerId, notPrinterId }: ThermalPrinter,
  chosen: BackendPrinter,
  { printers }: PairedPrinters,
) => printers.length === 1 && !printerId && notPrinterId !== chosen.id;

export const activePrinter = ({ registered }: House, printerId: string | null | undefined) =>
  registered.find(({ id, isActive }) => isActive && id === printerId) ?? null;

const inQueue = (printer: BackendPrinter | null, { queue }: House): PlaceInQueue | null =>
  printer && queue !== 'closed' ? { at: 'queue', printer } : null;

/** Kitchen tickets go where a kitchen station prints, receipts rather where none does. */
export function pickRelayPrinter(
  printers: readonly BackendPrinter[],
  kind: PaperKind,
): BackendPrinter | null {
  const active = printers.filter(({ isActive }) => isActive);
  const preferences: ((printer: BackendPrinter) => boolean)[] =
    kind === 'kitchen'
      ? [hasStation]
      : [(printer) => printer.isDefault && !hasStation(printer), (printer) => !hasStation(printer)];
  for (const isPreferred of [...preferences, isDefault]) {
    const printer = active.find(isPreferred);
    if (printer) return printer;
  }
  return active[0] ?? null;
}

const hasStation = ({ printStation }: BackendPrinter) => Boolean(printStation);

const isDefault = (printer: BackendPrinter) => printer.isDefault;
