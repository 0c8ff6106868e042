import { hapticError } from '@/core/haptics/haptics';
import { addToast, dismissNotice, isNoticeShown } from '@/core/notices/addToast';
import type { Product } from '@/domain/catalog/products/types';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import type { ActiveOrder } from '../cart/types';
import { knownByCode, productsByCode } from './productsByCode';
import { isGiftCardCode, isOrderCode, qrPointIdFromScan } from './scannedCodes';
import { isOtherSale } from './watchSale';

/** One code that was read. */
export type Scan = {
  /** As it was scanned. */
  code?: string;
  /** What had been refused by then. Whoever hadn't heard of it has scanned another one of the same. */
  heardOf?: number;
};

type Refusal = Scan & {
  /** Where somebody knows what the code stands for. */
  product?: { id: string; name: string };
  reason: string;
  /** The next customer puts their goods down while this one pays. */
  mayBeOfNext?: boolean;
};

type Told = Refusal & {
  turn: number;
  /** Whoever scans it again may have tried once more, or hold a second one: only they know. */
  times: number;
};

/** What was scanned and isn't in the cart. Of a whole basket, one notice names it all. */
let refusals: readonly Told[] = [];
let turns = 0;
/** Their customer has paid. Whoever sees it in time can still call them back. */
let isPast = false;
let notice = '';
/** What that customer left unpaid, where the notice is about the goods of the next one. */
let pastNotice = '';
let leaveCart: (() => void) | null = null;
/** What is being put in the cart. */
let adding: Scan = {};

/** Whoever scans looks at the goods, which would leave unpaid: it stays until somebody has seen to it. */
export function refuseScan(refusal: Refusal) {
  // Somebody has seen to the others.
  if (isPast || !isNoticeShown(notice)) refusals = [];
  isPast = false;
  const again = refusals.find((one) => isSameThing(one, refusal) && isHeardOf(one, refusal));
  const told = { ...refusal, turn: ++turns, times: (again?.times ?? 0) + 1 };
  refusals = again ? refusals.map((one) => (one === again ? told : one)) : [...refusals, told];
  leaveCart ??= useActiveOrderStore.subscribe(followCart);
  tell();
  hapticError();
}

/** To be called as soon as people choose something. */
export const choiceNow = (): Scan => ({ heardOf: turns });

/** To be called as soon as a code is read. */
export const scanOf = (code: string): Scan => ({ code, ...choiceNow() });

/** A second piece that was scanned while people weighed the first one isn't in the cart with that. */
export function addChosen(choice: Scan, add: () => void) {
  adding = choice;
  add();
  adding = {};
}

/** What was scanned while something else was open. Answers false for what isn't sold. */
export function refuseInBetween(code: string): boolean {
  if (isOrderCode(code) || isGiftCardCode(code) || qrPointIdFromScan(code)) return false;
  const product = onlyOne(knownByCode(code));
  refuseScan({
    code,
    product,
    reason: 'Terminá o cerrá lo que está abierto y volvé a escanear.',
    mayBeOfNext: true,
  });
  if (!product) void productsByCode(code).then(nameRefused, () => undefined);
  return true;

  /** Nobody finds goods by their digits. */
  function nameRefused(found: Product[]) {
    const named = onlyOne(found);
    const isNameless = (one: Refusal) => one.code === code && !one.product;
    if (!named || !refusals.some(isNameless)) return;
    refusals = refusals.map((one) => (isNameless(one) ? { ...one, product: named } : one));
    if (isNoticeShown(notice)) tell();
  }
}

const onlyOne = ([first, ...others]: Product[]) => (others.length === 0 ? first : undefined);

/** Scanned once more, the code was understood. What is known by its product goes once that is in the cart. */
export function withdrawRefusal(scan: Scan) {
  const taken = refusals.find(
    (one) => one.code === scan.code && !one.product && isHeardOf(one, scan),
  );
  keepOnly((one) => one !== taken);
}

const isHeardOf = ({ turn }: { turn: number }, { heardOf = turn }: Scan) => turn <= heardOf;

const isSameThing = (one: Refusal, other: Refusal) =>
  (one.code !== undefined && one.code === other.code) ||
  (one.product !== undefined && one.product.id === other.product?.id);

function followCart(cart: ActiveOrder, earlier: ActiveOrder) {
  if (isOtherSale(cart, earlier)) return beginNext();
  const added = (id: string) => unitsOf(cart, id) - unitsOf(earlier, id);
  // The goods of one customer are no business of the next.
  if (cart.items.some(({ productId }) => added(productId) > 0)) {
    dismissNotice(pastNotice);
    if (isPast) keepOnly(() => false);
  }
  // Nobody pays while something is chosen for them: what was scanned meanwhile is theirs, too.
  refusals = refusals.map((one) => (isHeardOf(one, adding) ? one : { ...one, mayBeOfNext: false }));
  // People tap in the list what can't be scanned.
  keepOnly(({ product, turn }, index) => {
    if (!product || !isHeardOf({ turn }, adding)) return true;
    const before = refusals.slice(0, index).filter((one) => one.product?.id === product.id);
    return before.length >= added(product.id);
  });
}

function beginNext() {
  const left = refusals.filter(({ mayBeOfNext }) => mayBeOfNext);
  const past = refusals.filter(({ mayBeOfNext }) => !mayBeOfNext);
  isPast = left.length === 0;
  if (!isPast) refusals = left.map((one) => ({ ...one, mayBeOfNext: false }));
  if (!isNoticeShown(notice)) return;
  if (!isPast && past.length > 0) {
    pastNotice = addToast({ ...leftUnpaid(past), ...STAYS, dedupeKey: 'left-unpaid' });
  }
  tell();
}

const unitsOf = ({ items }: ActiveOrder, id: string) =>
  items.reduce((sum, { productId, quantity }) => sum + (productId === id ? quantity : 0), 0);

function keepOnly(isOpen: (refusal: (typeof refusals)[number], index: number) => boolean) {
  const left = refusals.filter(isOpen);
  if (left.length === refusals.length) return;
  refusals = left;
  if (left.length === 0) {
    dismissNotice(notice);
    leaveCart?.();
    leaveCart = null;
  } else if (isNoticeShown(notice)) tell();
}

const STAYS = { color: 'warning', timeout: 0, staysInFront: true } as const;

function tell() {
  const text = isPast ? leftUnpaid(refusals) : notAdded(refusals);
  notice = addToast({ ...text, ...STAYS, dedupeKey: 'refused-scans' });
}

const nameOf = ({ product, code }: Refusal) => product?.name ?? `"${code}"`;

const namesOf = (some: readonly Told[]) =>
  some
    .map((one) => (one.times > 1 ? `${nameOf(one)} (${one.times} veces)` : nameOf(one)))
    .join(', ');

const timesOf = ({ times }: Told) => (times > 1 ? `Se escaneó ${times} veces. ` : '');

function leftUnpaid(some: readonly Told[]) {
  const [only, ...others] = some;
  return only && others.length === 0
    ? {
        title: `Quedó sin cobrar ${nameOf(only)}`,
        description: `${timesOf(only)}Es de la venta anterior.`,
      }
    : {
        title: `${some.length} productos quedaron sin cobrar`,
        description: `${namesOf(some)}. Son de la venta anterior.`,
      };
}

function notAdded(some: readonly Told[]) {
  const [only, ...others] = some;
  return only && others.length === 0
    ? { title: `No se agregó ${nameOf(only)}`, description: `${timesOf(only)}${only.reason}` }
    : {
        title: `${some.length} productos no se agregaron`,
        description: `${namesOf(some)}. Tocalos en la lista o escanealos de nuevo.`,
      };
}
