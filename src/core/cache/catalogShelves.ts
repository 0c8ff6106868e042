import { hashKey, type Query } from '@tanstack/react-query';
import { giveUpFirst } from '@/platform/keyValueStore/makeRoom';
import { OPTION_FAMILIES, productKeys, scannedCodeKeys, tableKeys } from './queryKeys';

/** A part of the catalogue as the device keeps it. */
export type Shelf = {
  key: string;
  /** By the first one or two parts of their keys, or by the whole one. */
  families: ReadonlySet<string>;
  /** Joins the changes of so many milliseconds. */
  delayMs: number;
  /** Of what changes all day, and is no catalogue: people have to read how old it is. */
  fleeting?: { renewMs: number; goodForMs: number };
  writtenAt: number;
  /** In characters: what there is, what of it has found room, and the first answer that hasn't. */
  length: number;
  size: number;
  leftOut?: number;
};

const newShelf = (
  name: string,
  families: readonly string[],
  given: Partial<Pick<Shelf, 'delayMs' | 'fleeting'>> = {},
): Shelf => ({
  key: `kova:rq-${name}`,
  families: new Set(families),
  delayMs: 1500,
  writtenAt: 0,
  length: 0,
  size: 0,
  ...given,
});

const ON_SALE = newShelf('on-sale', [hashKey(productKeys.list({ isActive: true, all: true }))]);
/** Each code that is scanned for the first time changes it. */
const CODES = newShelf('codes', scannedCodeKeys.all, { delayMs: 15_000 });
/** A restaurant's are as much text as all the rest, and hardly ever change. */
export const OPTIONS = newShelf('options', OPTION_FAMILIES.flat(), { delayMs: 15_000 });
/** Another one after each sale, and with a whole shop's stock nearly as much text as its menu. */
const STOCK = newShelf('stock', ['variant-availability']);
/** Whatever else screens have shown of the products: no till needs it. */
const PRODUCTS = newShelf('products', productKeys.all);
/** All that was known of the branch that the device left last: it may start again without a network, and go back. */
export const LEFT_BRANCH = newShelf('left-branch', []);

/** Each gets the room that those before it leave. */
export const SHELVES: readonly Shelf[] = [
  newShelf('catalog', [
    'categories',
    'modifier-groups',
    'modifier-options',
    'product-modifier-groups',
    'product-recipes',
    'menus',
    'menu-plans',
    // Without these, a till that starts without network could not charge, or not by the branch's rules.
    'payment-methods',
    'tax-rates',
    'branches/settings',
    // Nor would it know which of its printers has to make what.
    'printer/list',
    'kds/screens',
    // Nobody could go back to the branch that they have just left.
    'workspaces',
  ]),
  // A till that starts without network still seats its guests. Their state changes all day long.
  newShelf('tables', [tableKeys.list().join('/')]),
  // A kitchen's screen that starts without network goes on with what its guests wait for.
  newShelf('tickets', ['kds/orders'], {
    delayMs: 1000,
    // By then they have left.
    fleeting: { renewMs: 60_000, goodForMs: 4 * 60 * 60_000 },
  }),
  ON_SALE,
  CODES,
  OPTIONS,
  STOCK,
  PRODUCTS,
  LEFT_BRANCH,
];

// With a full device and no network, a till would rather sell without them than not at all.
giveUpFirst(...[LEFT_BRANCH, PRODUCTS, STOCK, OPTIONS, CODES, ON_SALE].map(({ key }) => key));

type Known = Pick<Query, 'queryKey'> &
  Partial<Pick<Query, 'queryHash'>> & { state: Pick<Query['state'], 'data'> };

/** Also of what could not be read again since: without a network there is nothing else to sell from. */
export function shelfOf({ state, queryKey, queryHash }: Known): Shelf | undefined {
  if (state.data === undefined) return undefined;
  const names = [
    queryHash ?? hashKey(queryKey),
    queryKey.slice(0, 1).join('/'),
    queryKey.slice(0, 2).join('/'),
  ];
  return SHELVES.find(({ families }) => names.some((name) => families.has(name)));
}

export function isCatalogQuery(query: Known): boolean {
  const shelf = shelfOf(query);
  return shelf !== undefined && !shelf.fleeting;
}
