import { normalizeStation } from '@/domain/kitchen/routing/normalizeStation';
import type { PairedPrinters } from '../paired-printers/readPairedPrinters';
import { receiptPrinter } from '../paired-printers/thermalPrinters';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import { receivesKitchenTickets } from '../server-printers/receivesKitchenTickets';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import { pickRelayPrinter } from './pickRelayPrinter';

/** What this device knows of the printers around it. */
export type House = {
  /** Those that it reaches itself. */
  paired: PairedPrinters;
  /** Those of them that stand in another branch, by their device ids. */
  away: ReadonlySet<string>;
  /** Those that the branch has, on whichever device. */
  registered: readonly BackendPrinter[];
  /** The printer marked for the kitchen is linked to none of these. Missing while nobody can tell. */
  isKitchenUnlisted?: boolean;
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

/**
 * `failed`: the printer of this device from which it didn't come out. Cooks take a receipt for an order, so theirs gets
 * it only where people have chosen that, or where there is no other, on or off.
 */
export function placeOfReceipt(house: House, failed?: ThermalPrinter): Place | null {
  const { paired, assigned, menu } = house;
  const printer = failed ? null : receiptPrinter(paired);
  if (printer) return { at: 'here', printer };
  // The branch may have that one registered, too.
  const registered = house.registered.filter(({ id }) => id !== failed?.printerId);
  // A printer's station says little: it has one from the form, also where nothing is made.
  const atCounter = registered.filter(
    (one) => !receivesKitchenTickets(one, assigned.kitchen, menu?.categories),
  );
  const hasOnlyKitchens = !failed && atCounter.length === 0;
  return inQueue(
    activePrinter({ registered }, assigned.receipts) ??
      pickRelayPrinter(hasOnlyKitchens ? registered : atCounter, 'receipt'),
    house,
  );
}

export type PlacedDishes<Dish> = {
  /** Null where nobody can print them. */
  place: Place | null;
  dishes: Dish[];
  /** The registered printers that they belong to. */
  owners: Map<Dish, BackendPrinter>;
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
  const atHome = withoutAway(house);
  for (const dish of dishes.map((one) => asOnMenu(one, house))) {
    const station = normalizeStation(dish.printStation);
    const owner = ownerOf(station, atHome);
    const place = placeOfStation(station, owner, atHome) ?? placeAway(station, house);
    const key = keyOf(place);
    const known = places.get(key) ?? { place, dishes: [], owners: new Map<Dish, BackendPrinter>() };
    if (!isUnsure(known.place)) known.place = place;
    known.dishes.push(dish);
    if (owner) known.owners.set(dish, owner);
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

/** Other cooks would make its dishes. */
function withoutAway(house: House): House {
  const { paired, away } = house;
  if (away.size === 0) return house;
  const printers = printersHere(house);
  const isReceiptAway = paired.receiptId !== null && away.has(paired.receiptId);
  const receiptId = isReceiptAway ? (printers[0]?.deviceId ?? null) : paired.receiptId;
  return { ...house, paired: { ...paired, printers, receiptId } };
}

export const printersHere = ({ paired, away }: House) =>
  paired.printers.filter(({ deviceId }) => !away.has(deviceId));

/** Nobody else takes it, and somebody may read there whose it is. */
const placeAway = (station: string | null, house: House) =>
  house.away.size > 0 ? placeOfStation(station, null, { ...house, queue: 'closed' }) : null;

export const isAway = (place: Place | null, { away }: House) =>
  place?.at === 'here' && away.has(place.printer.deviceId);

/** Two tickets that come out of one printer are carried to two places. */
function keyOf(place: Place | null): string {
  if (place?.at !== 'here') return place?.printer.id ?? '';
  return `${place.printer.deviceId} ${place.standsInFor?.id ?? ''}`;
}

/** One of its dishes is enough for the question. */
const isUnsure = (place: Place | null) => place?.at === 'here' && place.maybe !== undefined;

/**
 * The one of the dish's station, or else the one that the branch has chosen for its kitchen tickets. Two bars may have
 * the same station, and so may a printer and the one that has replaced it.
 */
function ownerOf(station: string | null, house: House): BackendPrinter | null {
  const { paired, registered, assigned, silent } = house;
  const all = registered.filter(
    ({ isActive, printStation }) =>
      isActive && station !== null && normalizeStation(printStation) === station,
  );
  const linked = all.filter(({ id }) => paired.printers.some(({ printerId }) => printerId === id));
  const some = linked.length > 0 ? linked : all;
  return (
    some.find(({ id }) => id === assigned.kitchen) ??
    some.find(({ id }) => !silent.has(id)) ??
    some[0] ??
    activePrinter(house, assigned.kitchen)
  );
}

/**
 * The first of these: a printer here with its station, one here that stands for its owner, the one here that people
 * have marked for the kitchen, its owner on another device, the one here that prints the receipts. Those here that have
 * the dishes of another owner are passed over.
 */
function placeOfStation(
  station: string | null,
  owner: BackendPrinter | null,
  house: House,
): Place | null {
  const { paired, registered, assigned } = house;
  const { printers } = paired;
  const isForOthers = (one: ThermalPrinter) => owner !== null && makesOthers(one, owner, house);
  const isOwnersStation = station !== null && normalizeStation(owner?.printStation) === station;

  const typed = printers.filter(
    (one) => station !== null && normalizeStation(one.station) === station,
  );
  const own =
    // What somebody has typed there may be older than its link.
    typed.findLast((one) => !isOwnersStation || !isForOthers(one)) ??
    printers.find(({ printerId }) => owner !== null && printerId === owner.id);
  if (own) return { at: 'here', printer: own };

  const chosen = activePrinter(house, assigned.kitchen);
  const inKitchen = kitchenPrinterOf(house, chosen);
  const isPassedOver =
    !inKitchen ||
    isForOthers(inKitchen) ||
    (owner && isOwnersStation && isAnother(inKitchen, { owner, chosen, house }));
  if (!isPassedOver) return placeHere(inKitchen, chosen, house);

  const printer = receiptPrinter(paired);
  const isSentOn = chosen !== null || !printer || printers.some(isForOthers);
  if (owner && isSentOn) return placeElsewhere(owner, chosen, house);
  if (printer) return { at: 'here', printer };
  const [last] = printers;
  const elsewhere = inQueue(pickRelayPrinter(registered, 'kitchen'), house);
  return elsewhere ?? (last ? { at: 'here', printer: last } : null);
}

/** Whether a printer of this device stands for one that has dishes of its own. */
function makesOthers({ printerId }: ThermalPrinter, owner: BackendPrinter, house: House): boolean {
  const { assigned, menu } = house;
  const linked = activePrinter(house, printerId);
  return (
    linked !== null &&
    linked.id !== owner.id &&
    receivesKitchenTickets(linked, assigned.kitchen, menu?.categories)
  );
}

/**
 * The one that people have marked for it. A printer that was replaced keeps its mark and loses its link: the one that is
 * linked to the branch's choice counts then. One for receipts never takes the place of one that was linked to nothing.
 */
function kitchenPrinterOf(house: House, chosen: BackendPrinter | null): ThermalPrinter | undefined {
  const { printers, kitchenId, receiptId } = house.paired;
  const marked = printers.find(({ deviceId }) => deviceId === kitchenId);
  if (!marked || isLinked(marked, house) || !chosen) return marked;
  const successor = printers.find(({ printerId }) => printerId === chosen.id);
  const own = normalizeStation(marked.linkedStation);
  const wasReplaced = own !== null && own === normalizeStation(chosen.printStation);
  return successor?.deviceId === receiptId && !wasReplaced ? marked : (successor ?? marked);
}

/** Whether dishes are made there, also where the branch has chosen another one for its kitchen. */
const hasStation = (printer: BackendPrinter, { menu }: House) =>
  receivesKitchenTickets(printer, null, menu?.categories);

/** Whether people have said which one of the branch it is. What was deleted may have been registered anew. */
const isLinked = ({ deviceId, printerId }: ThermalPrinter, { paired, isKitchenUnlisted }: House) =>
  Boolean(printerId) && !(isKitchenUnlisted && deviceId === paired.kitchenId);

function placeElsewhere(
  owner: BackendPrinter,
  chosen: BackendPrinter | null,
  house: House,
): Place | null {
  const { paired, queue, silent } = house;
  const printer = kitchenPrinterOf(house, chosen) ?? receiptPrinter(paired) ?? paired.printers[0];
  if (!printer) return inQueue(owner, house);
  const place = placeHere(printer, chosen, house);
  if (queue === 'closed' || place.maybe) return place;
  const isReached = queue === 'open' && !silent.has(owner.id);
  return isReached ? inQueue(owner, house) : { ...place, standsInFor: owner };
}

/** Where nothing is sent on, nobody needs to know which one it is. */
function placeHere(
  printer: ThermalPrinter,
  chosen: BackendPrinter | null,
  house: House,
): PlaceHere {
  const isAsked = chosen !== null && house.queue !== 'closed' && mayBeOne(printer, chosen, house);
  return { at: 'here', printer, ...(isAsked && { maybe: chosen }) };
}

/** A device's only printer, or the one of its kitchen, of which nobody has said yet which one of the branch it is. */
const mayBeOne = (printer: ThermalPrinter, chosen: BackendPrinter, house: House) =>
  (house.paired.printers.length === 1 || printer.deviceId === house.paired.kitchenId) &&
  !isLinked(printer, house) &&
  !isHere(chosen, house) &&
  printer.notPrinterId !== chosen.id;

/** Whether a printer of this device is linked to it. */
const isHere = ({ id }: BackendPrinter, { paired }: House) =>
  paired.printers.some(({ printerId }) => printerId === id);

type Wanted = { owner: BackendPrinter; chosen: BackendPrinter | null; house: House };

/**
 * Where the branch's choice is another one here, its own station tells, also that of a link which it has lost. Without
 * one it is the one that is left: of several, nobody knows which.
 */
function isAnother(printer: ThermalPrinter, { owner, chosen, house }: Wanted): boolean {
  if (isLinked(printer, house) || !chosen) return false;
  if (!isHere(chosen, house)) return printer.notPrinterId === chosen.id;
  if (printer.notPrinterId === owner.id) return true;
  const own = normalizeStation(printer.station ?? printer.linkedStation);
  if (own) return own !== normalizeStation(owner.printStation);
  const left = house.registered.filter(
    (one) => one.isActive && !isHere(one, house) && hasStation(one, house),
  );
  return left.length > 1 || hasStation(chosen, house);
}

export const activePrinter = (
  { registered }: Pick<House, 'registered'>,
  printerId: string | null | undefined,
) => registered.find(({ id, isActive }) => isActive && id === printerId) ?? null;

const inQueue = (printer: BackendPrinter | null, { queue }: House): PlaceInQueue | null =>
  printer && queue !== 'closed' ? { at: 'queue', printer } : null;
