import { withinLimit } from '@/core/api/timeLimit';
import { knownInAnyBranch } from '@/core/cache/branchCatalogs';
import type { WholeList } from '@/core/cache/pagedList';
import { queryClient } from '@/core/cache/queryClient';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { knownBranchName } from '@/domain/branches/branchNames';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { BranchSettings } from '@/domain/branches/types';
import { categoriesQuery } from '@/domain/catalog/categories/categoryQueries';
import { allProductsQuery } from '@/domain/catalog/products/productQueries';
import type { Product } from '@/domain/catalog/products/types';
import { isOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import type { PairedPrinters } from '../paired-printers/readPairedPrinters';
import { useThermalPrinters } from '../paired-printers/thermalPrinters';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import { loadPrinters, PRINTERS_FRESH_MS, printersQuery } from '../server-printers/printerQueries';
import { maySeePrinters } from '../server-printers/seePrinters';
import { getThermalTransport } from '../transport/transportRegistry';
import { printersAway } from './printersAway';
import { PATIENCE_MS, settingsAt } from './settingsAt';
import { silentPrinters } from './silentPrinters';
import { type House, NO_PRINTERS } from './whereItPrints';

const ON_SALE = allProductsQuery({ isActive: true });

export type KnownHouse = House & {
  /** For papers that come out in another branch. */
  branchName?: string;
  /** Why nobody could say which printers the branch has. */
  unread?: unknown;
};

type Dishes = {
  /** Of those that it has, the service says by itself where they are made: nobody waits for the menu. */
  isOfCart?: boolean;
};

/**
 * What can be said of a branch's printers by now: papers don't wait for long. What was read minutes ago won't do, or
 * the first ticket after a change of printers comes out where the kitchen was before.
 */
export async function readHouse(
  branchId: string | null,
  { isOfCart = true }: Dishes = {},
): Promise<KnownHouse> {
  const [settings, transport, printers, categories, products] = await Promise.all([
    settingsAt(branchId, PRINTERS_FRESH_MS),
    getThermalTransport(),
    readPrinters(branchId),
    readCategories(),
    readProducts(isOfCart),
  ]);
  const paired = transport ? useThermalPrinters.getState() : NO_PRINTERS;
  return {
    ...houseOf(branchId, { settings, registered: printers.registered, paired }),
    branchName: knownBranchName(branchId ?? '') ?? 'otra',
    queue: queueAt(branchId, settings),
    silent: silentPrinters.now(),
    unread: printers.unread,
    menu: { products, categories },
  };
}

type Read = {
  settings: BranchSettings | undefined;
  /** Missing while nobody can tell. */
  registered: readonly BackendPrinter[] | undefined;
  paired: PairedPrinters;
};

/** A branch's printers, by settings and lists that were read already. */
export const houseOf = (
  branchId: string | null,
  { settings, registered, paired }: Read,
): House => ({
  paired,
  away: printersAway(branchId, paired.printers, registered),
  registered: registered ?? [],
  isKitchenUnlisted: isKitchenUnlisted(paired, registered),
  assigned: {
    kitchen: settings?.defaultKitchenPrinterId,
    receipts: settings?.defaultReceiptPrinterId,
  },
  queue: isSwitchedOn(settings, 'relayPrintWhenNoPrinter') ? 'open' : 'closed',
  silent: new Set(),
});

function isKitchenUnlisted(
  { printers, kitchenId }: PairedPrinters,
  registered: Read['registered'],
): boolean | undefined {
  const marked = printers.find(({ deviceId }) => deviceId === kitchenId);
  return registered?.every(({ id }) => id !== marked?.printerId);
}

async function readPrinters(
  branchId: string | null,
): Promise<Partial<Pick<KnownHouse, 'registered' | 'unread'>>> {
  if (!maySeePrinters(branchId)) return {};
  const isHere = branchId === useCurrentUserStore.getState().activeBranchId;
  const known = isHere ? queryClient.getQueryData(printersQuery.queryKey) : undefined;
  if (known && !isOnline()) return { registered: known };
  const reading = loadPrinters(queryClient, branchId);
  return withinLimit(reading, { milliseconds: PATIENCE_MS }).then(
    (registered) => ({ registered }),
    (unread: unknown) => (known ? { registered: known } : { unread }),
  );
}

/** A device that has just started has none yet, and a counter's printer would pass for one of the kitchen. */
async function readCategories() {
  const known = queryClient.getQueryData(categoriesQuery.queryKey);
  if (known || !isOnline()) return known;
  const reading = queryClient.fetchQuery({ ...categoriesQuery, retry: false });
  return withinLimit(reading, { milliseconds: PATIENCE_MS }).catch(() => undefined);
}

/**
 * Only the menu says where the dishes of a cart are made. A till that has just started is still reading it; a kitchen,
 * which never does, doesn't wait.
 */
async function readProducts(isNeeded: boolean) {
  const known = knownInAnyBranch<WholeList<Product>>(queryClient, ON_SALE.queryKey);
  const isComing = queryClient.getQueryState(ON_SALE.queryKey)?.fetchStatus === 'fetching';
  if (known || !isComing || !isNeeded) return known?.items;
  const reading = withinLimit(queryClient.fetchQuery(ON_SALE), { milliseconds: PATIENCE_MS });
  return reading.then(
    ({ items }) => items,
    () => undefined,
  );
}

function queueAt(branchId: string | null, settings: BranchSettings | undefined): House['queue'] {
  const isOpen = isSwitchedOn(settings, 'relayPrintWhenNoPrinter') && maySeePrinters(branchId);
  if (!isOpen) return 'closed';
  return isOnline() ? 'open' : 'unreachable';
}
