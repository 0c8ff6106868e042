import { useRef, useState } from 'react';
import { catchUp } from '@/core/cache/catchUp';
import { queryClient } from '@/core/cache/queryClient';
import { availabilityKeys } from '@/core/cache/queryKeys';
import { hapticTap } from '@/core/haptics/haptics';
import { addToast } from '@/core/notices/addToast';
import { currentAvailability } from '@/domain/catalog/availability/availabilityQueries';
import { canAddUnits, remainingFor } from '@/domain/catalog/availability/headroom';
import { readSoldNow } from '@/domain/catalog/products/productQueries';
import type { Product } from '@/domain/catalog/products/types';
import type { DishWishes } from '@/domain/orders/dishWishes';
import { preselectDiningMode } from '@/domain/orders/preselectDiningMode';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import type { NewLine } from '@/domain/sales/cart/cartLines';
import { openPriceLine, weighedLine } from '@/domain/sales/cart/productLine';
import { addChosen, choiceNow, refuseScan, type Scan } from '@/domain/sales/scanning/refusedScans';
import { confirmAge } from '../confirmAge';
import { productAddKind } from '../productAddKind';
import { recordPick } from './frequentProducts';
import { menuWithout, settleMenu } from './menuCheck';

type PendingAdd = { product: Product; kind: 'weight' | 'open' | 'config' };

type Asked = { product: Product; choice: Scan };

export type ProductAddFlow = ReturnType<typeof useProductAddFlow>;

/** The one way from a product of the terminal to a line of the cart. */
export function useProductAddFlow() {
  const [pending, setPending] = useState<PendingAdd | null>(null);
  // Known at once: a second tap, or the product of a second code, can come before the question shows.
  const asked = useRef<Asked | null>(null);
  function close() {
    asked.current = null;
    setPending(null);
  }

  function start(product: Product) {
    if (!isInStock(product)) return close();
    recordPick(product.id);
    bringDiningMode(product);
    setPending(asPending(product));
    void readSoldNow(queryClient, product.id).then((now) => {
      if (now) setPending((open) => (open?.product === product ? asPending(now) : open));
    });
  }

  /** Always the same function, so that no product is drawn again because another was chosen. */
  function select(product: Product) {
    if (asked.current) tellWhatIsOpen(asked.current.product, product);
    else ask(product);
  }

  /** Whoever scans doesn't look at the screen, and a second piece of the same is one more. */
  function selectScanned(product: Product) {
    if (asked.current) refuseSecond(product);
    else ask(product);
  }

  function ask(product: Product) {
    asked.current = { product, choice: choiceNow() };
    if (!menuWithout(product)) return checkAge(product);
    void settleMenu(product).then((isOffered) => (isOffered ? checkAge(product) : close()));
  }

  function checkAge(product: Product) {
    if (!product.ageRestriction) return start(product);
    void confirmAge(product.ageRestriction).then((isOfAge) => (isOfAge ? start(product) : close()));
  }

  const putInCart = (change: () => void) => addChosen(asked.current?.choice ?? {}, change);

  function add(line: NewLine) {
    putInCart(() => useActiveOrderStore.getState().addItem(line));
    hapticTap();
    close();
  }

  return {
    /** The product whose dialog is open. */
    pending,
    select,
    selectScanned,
    close,
    putInCart,
    addWeight: (weight: number, wishes?: DishWishes) =>
      pending && add(weighedLine(pending.product, weight, wishes)),
    addOpen: (amount: number, wishes?: DishWishes) =>
      pending && add(openPriceLine(pending.product, amount, wishes)),
  };
}

function asPending(product: Product): PendingAdd {
  const kind = productAddKind(product);
  return { product, kind: kind === 'quick' ? 'config' : kind };
}

/** The finger was quicker than the question, or the menu is still being asked. */
function tellWhatIsOpen(open: Product, tapped: Product) {
  if (open.id === tapped.id) return;
  addToast({
    title: `No se agregó ${tapped.name}`,
    description: `Terminá con ${open.name} y volvé a tocarlo.`,
    color: 'warning',
    dedupeKey: 'tapped-too-soon',
  });
}

const refuseSecond = (product: Product) =>
  refuseScan({
    product,
    reason: 'Terminá con el producto que está abierto y volvé a escanear.',
  });

function isInStock({ id, name }: Product) {
  const stock = currentAvailability();
  if (canAddUnits(useActiveOrderStore.getState().items, stock, { productId: id })) return true;
  // Somebody may have brought some, and then it can be added with the next tap.
  catchUp(queryClient, availabilityKeys.all);
  addToast({
    title: `Sin stock: máximo ${remainingFor(stock.byProduct, id)} de ${name}`,
    color: 'warning',
    dedupeKey: `no-stock ${id}`,
  });
  return false;
}

function bringDiningMode(product: Product) {
  const { items, place, setDiningMode } = useActiveOrderStore.getState();
  const cart = { itemCount: items.length, hasTable: place.tableId !== null };
  const mode = preselectDiningMode(product, cart);
  if (mode) setDiningMode(mode);
}
