import { hapticError } from '@/core/haptics/haptics';
import { addToast, dismissNotice, isNoticeShown } from '@/core/notices/addToast';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import type { ActiveOrder } from '../cart/types';
import { knownByCode } from './productsByCode';
import { isGiftCardCode, isOrderCode, qrPointIdFromScan } from './scannedCodes';
import { isOtherSale } from './watchSale';

type Refusal = {
  /** As it was scanned. */
  code?: string;
  /** Where somebody knows what the code stands for. */
  product?: { id: string; name: string };
  reason: string;
};

/** What was scanned and isn't in the cart. Of a whole basket, one notice names it all. */
let refusals: readonly Refusal[] = [];
/** Their customer has paid. Whoever sees it in time can still call them back. */
let isPast = false;
let notice = '';
let leaveCart: (() => void) | null = null;

/** Whoever scans looks at the goods, which would leave unpaid: it stays until somebody has seen to it. */
export function refuseScan(refusal: Refusal) {
  // Somebody has seen to the others.
  if (isPast || !isNoticeShown(notice)) refusals = [];
  isPast = false;
  const isKnown = refusals.some((one) => isSameThing(one, refusal));
  refusals = isKnown
    ? refusals.map((one) => (isSameThing(one, refusal) ? refusal : one))
    : [...refusals, refusal];
  leaveCart ??= useActiveOrderStore.subscribe(followCart);
  tell();
  hapticError();
}

/** What was scanned while something else was open. Answers false for what isn't sold. */
export function refuseInBetween(code: string): boolean {
  if (isOrderCode(code) || isGiftCardCode(code) || qrPointIdFromScan(code)) return false;
  const [product, other] = knownByCode(code);
  refuseScan({
    code,
    product: other ? undefined : product,
    reason: 'Terminá o cerrá lo que está abierto y volvé a escanear.',
  });
  return true;
}

/** The code is understood by now. */
export const withdrawRefusal = (code: string) => keepOnly((one) => one.code !== code);

const isSameThing = (one: Refusal, other: Refusal) =>
  (one.code !== undefined && one.code === other.code) ||
  (one.product !== undefined && one.product.id === other.product?.id);

function followCart(cart: ActiveOrder, earlier: ActiveOrder) {
  if (isOtherSale(cart, earlier)) {
    isPast = true;
    if (isNoticeShown(notice)) tell();
    return;
  }
  const isMore = (id?: string) => unitsOf(cart, id) > unitsOf(earlier, id);
  // The goods of one customer are no business of the next.
  if (isPast && cart.items.some(({ productId }) => isMore(productId))) keepOnly(() => false);
  // People tap in the list what can't be scanned.
  else keepOnly(({ product }) => !isMore(product?.id));
}

const unitsOf = ({ items }: ActiveOrder, id?: string) =>
  items.reduce((sum, { productId, quantity }) => sum + (productId === id ? quantity : 0), 0);

function keepOnly(isOpen: (refusal: Refusal) => boolean) {
  const left = refusals.filter(isOpen);
  if (left.length === refusals.length) return;
  refusals = left;
  if (left.length === 0) {
    dismissNotice(notice);
    leaveCart?.();
    leaveCart = null;
  } else if (isNoticeShown(notice)) tell();
}

function tell() {
  notice = addToast({
    ...noticeOf(refusals.map(({ product, code }) => product?.name ?? `"${code}"`)),
    color: 'warning',
    timeout: 0,
    staysInFront: true,
    dedupeKey: 'refused-scans',
  });
}

function noticeOf(names: readonly string[]) {
  const [first] = names;
  const all = names.join(', ');
  const isOne = names.length === 1;
  if (isPast) {
    return {
      title: isOne ? `${first} quedó sin cobrar` : `${names.length} productos quedaron sin cobrar`,
      description: isOne ? 'Es de la venta anterior.' : `${all}. Son de la venta anterior.`,
    };
  }
  return isOne
    ? { title: `${first} no se agregó`, description: refusals[0]?.reason }
    : {
        title: `${names.length} productos no se agregaron`,
        description: `${all}. Tocalos en la lista o escanealos de nuevo.`,
      };
}
