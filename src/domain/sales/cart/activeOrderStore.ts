import type Decimal from 'decimal.js';
import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { getPersistStorage } from '@/core/device/persistStorage';
import { sharedRecord } from '@/core/device/sharedRecord';
import { randomId } from '@/core/offline-ids/offlineIds';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { type DishWishes, wishesOf, withOrderNote } from '@/domain/orders/dishWishes';
import type { DiningMode } from '@/domain/orders/labels/diningModeLabels';
import type { DraftItem } from '@/domain/orders/types';
import { userLabel } from '@/domain/people/userNames';
import {
  addLine,
  areSameDishes,
  dearestTypedPrice,
  linesInBranch,
  type NewLine,
} from './cartLines';
import {
  cartDeposits,
  cartDiscountAmount,
  cartSubtotal,
  cartTaxes,
  cartTotal,
  taxModeOfBranch,
} from './cartTotals';
import {
  EMPTY_CART,
  readStoredCarts,
  toStoredCart,
  toStoredCarts,
  withCartOf,
  withEarlyLines,
  withLateCarts,
} from './storedCart';
import { afterGuestNotes, typedNote } from './typedNote';
import type {
  ActiveOrder,
  CartDiscount,
  CartOwner,
  CartSnapshot,
  StoredCarts,
  UnfinishedCart,
} from './types';

const RECORD = { name: 'kova-active-order', version: 0 } as const;

type ActiveOrderOperations = {
  addItem: (line: NewLine) => void;
  /** Never merges, and the line keeps its place and `localId`. */
  replaceItem: (localId: string, line: NewLine) => void;
  removeItem: (localId: string) => void;
  updateItemWishes: (localId: string, wishes: DishWishes) => void;
  /** 0 or less removes the line. */
  updateQuantity: (localId: string, quantity: number) => void;

  /**
   * The same things cost other than thought. The sale keeps its id: what was sent under it may have
   * arrived.
   */
  correctPrice: (
    localId: string,
    rules: Partial<
      Pick<
        DraftItem,
        'unitPrice' | 'pricedIn' | 'options' | 'modifierFreeQuota' | 'modifierFreePoolQuota'
      >
    >,
  ) => void;

  /** As typed. What the guests at its table have said before stays. */
  updateNotes: (typed: string | null) => void;
  /** Of the guests at its table. */
  addGuestNote: (said: string | undefined) => void;
  setOrderName: (name: string | null) => void;
  setDiscount: (discount: CartDiscount | null) => void;
  setDiscountApprovalToken: (token: string) => void;
  /** `accountId`: see `cartPlace`. The same table keeps it. Where it is given, the guests have come along. */
  setTable: (tableId: string | null, tableLabel?: string | null, accountId?: string | null) => void;
  /** Whatever is added goes there from now on, also if the products that are there leave. */
  openAtTable: (tableId: string, tableLabel: string | null, accountId?: string | null) => void;
  setCustomer: (customerId: string | null, customerLabel?: string | null) => void;
  /** Only who eats here has a table. */
  setDiningMode: (mode: DiningMode) => void;
  setOverridePriceApprovalToken: (token: string | null) => void;

  /** Starts an empty cart whose lines will be added to an open order. */
  attachToOrder: (order: NonNullable<ActiveOrder['attachedOrder']>) => void;
  /** Starts an empty cart, for the same table where people had gone there to take orders. */
  detachOrder: () => void;

  /** The id to send the cart under. */
  commit: () => string;
  clearOrder: () => void;
  snapshotCart: () => CartSnapshot;
  restoreCart: (snapshot: CartSnapshot) => void;
  /** Sets the cart of another business aside and takes up what this one had left. */
  showCartOf: (tenantId: string) => void;
  /** The lines go along to another branch. Its table and its open account stay behind. */
  takeToBranch: (branchId: string) => void;
  /** The cart waits for somebody in its own branch, as it is. */
  leaveInBranch: (sentAs: UnfinishedCart['sentAs']) => void;
  /** Takes up what somebody had left in this branch. Answers whether there was anything. */
  takeUpUnfinished: () => boolean;
  /** Whoever is signed in goes on with it. */
  takeOver: () => void;
  /** What a manager has allowed one person, the next one has to ask for again. */
  dropApprovals: () => void;

  /*
   * For code outside screens. A screen has to redraw with its amounts: it subscribes to what they
   * depend on and passes that to the functions of `cartTotals`.
   */
  subtotal: () => Decimal;
  discountAmount: (subtotal?: Decimal) => Decimal;
  grandTotal: (subtotal?: Decimal, discount?: Decimal) => Decimal;
  totalItems: () => number;
};

const { branchId: _branch, ...NO_SALE } = EMPTY_CART;

const EMPTY: Omit<ActiveOrder, 'tenantId' | 'setAside' | 'unfinished' | 'branchId'> = {
  ...NO_SALE,
  overridePriceApprovalToken: null,
};

/** Whether nobody is at a sale, nor about to begin one for a table or an account. */
export const isFree = ({
  items,
  place,
  attachedOrder,
}: Pick<ActiveOrder, 'items' | 'place' | 'attachedOrder'>) =>
  items.length === 0 && !place.tableId && !attachedOrder;

const costSame = (lines: readonly DraftItem[], others: readonly DraftItem[]) =>
  areSameDishes(lines, others) && cartSubtotal(lines).equals(cartSubtotal(others));

/** Without a line. Whoever has gone to a table to take orders is still there. */
const emptiedAt = ({ guestNotes, ...place }: ActiveOrder['place']) => ({
  ...EMPTY,
  ...(place.isOpenedAtTable && { place }),
});

/** What the guests of a table have said reaches no others, and is there again once the cart is back. */
function seatedAt(
  cart: ActiveOrder,
  next: ActiveOrder['place'],
  areSameGuests = next.tableId === cart.place.tableId,
) {
  const { tableId, guestNotes } = cart.place;
  const comesAlong = areSameGuests && guestNotes?.tableId === tableId;
  const place = {
    ...next,
    guestNotes: guestNotes && comesAlong ? { ...guestNotes, tableId: next.tableId } : guestNotes,
  };
  return { place, notes: afterGuestNotes(place, typedNote(cart)) };
}

const record = sharedRecord(readStoredCarts);

function whoIsHere(): CartOwner | null {
  const { user } = useCurrentUserStore.getState();
  return user && { id: user.id, name: userLabel(user) };
}

/** Its place also stands among its own fields, where the agreed form of the record has it. */
const toRecord = (carts: ActiveOrder) => ({ ...toStoredCarts(carts), ...carts.place });

/** Until the device's cart has been read, nothing may be written over it. */
let hasReadDevice = false;
let hasEarlyLines = false;

/** The cart of the business that is signed in. It outlives restarts and sign-outs. */
export const useActiveOrderStore = create<ActiveOrder & ActiveOrderOperations>()(
  persist(
    (set, get) => {
      /**
       * Whatever changes the lines makes another sale of it, with another id. Unless only what guests want of them has
       * changed, nobody has approved its discount. Without a line left, the next one may be another customer's.
       */
      const changeLines = (change: (lines: DraftItem[]) => DraftItem[]) =>
        set((cart) => {
          const items = change(cart.items);
          const { place, attachedOrder, filledBy } = cart;
          if (items.length > 0) {
            const { discount } = costSame(items, cart.items) ? cart : toStoredCart(cart);
            return { items, discount, committedOfflineId: null, filledBy: filledBy ?? whoIsHere() };
          }
          // The terminal names them over its products: what is added goes there until somebody leaves.
          return { ...emptiedAt(place), attachedOrder };
        });
      const changeLine = (localId: string, change: (line: DraftItem) => DraftItem) =>
        changeLines((lines) =>
          lines.map((line) => (line.localId === localId ? change(line) : line)),
        );
      /** Whoever has approved a typed price hasn't agreed to a lower one in its place. */
      function giveUpTypedPrice(change: () => void) {
        const approved = dearestTypedPrice(get().items);
        change();
        if (dearestTypedPrice(get().items).lessThan(approved)) {
          set({ overridePriceApprovalToken: null });
        }
      }
      const removeItem = (localId: string) =>
        giveUpTypedPrice(() =>
          changeLines((lines) => lines.filter((line) => line.localId !== localId)),
        );

      return {
        ...EMPTY,
        branchId: null,
        tenantId: null,
        setAside: {},
        unfinished: [],

        addItem: (added) => changeLines((lines) => addLine(lines, added)),
        replaceItem(localId, line) {
          const replace = () => changeLine(localId, () => ({ ...line, localId }));
          // A lower price that was typed for it has its own approval by now.
          if (line.isOpenPrice) replace();
          else giveUpTypedPrice(replace);
        },
        removeItem,
        updateItemWishes: (localId, wishes) =>
          changeLine(localId, (line) => ({ ...line, ...wishesOf(wishes) })),
        updateQuantity: (localId, quantity) =>
          quantity > 0
            ? changeLine(localId, (line) => ({ ...line, quantity }))
            : removeItem(localId),

        correctPrice: (localId, rules) =>
          set(({ items }) => ({
            items: items.map((line) => (line.localId === localId ? { ...line, ...rules } : line)),
          })),

        updateNotes: (typed) => set(({ place }) => ({ notes: afterGuestNotes(place, typed) })),
        addGuestNote: (said) =>
          set((cart) => {
            const { notes, place } = cart;
            if (withOrderNote({ notes }, said).notes === notes) return {};
            const earlier = { notes: afterGuestNotes(place, null) };
            const guestNotes = { tableId: place.tableId, said: withOrderNote(earlier, said).notes };
            const told = { ...place, guestNotes };
            return { place: told, notes: afterGuestNotes(told, typedNote(cart)) };
          }),
        setOrderName: (orderName) => set({ orderName }),
        setDiscount: (discount) => set({ discount, committedOfflineId: null }),
        setDiscountApprovalToken(approvalToken) {
          const { discount } = get();
          if (discount) set({ discount: { ...discount, approvalToken } });
        },
        setTable: (tableId, tableLabel = null, accountId) =>
          set((cart) => {
            const { items, place } = cart;
            const isSame = tableId === place.tableId;
            const next = {
              tableId,
              tableLabel,
              isOpenedAtTable: tableId !== null && (place.isOpenedAtTable || items.length === 0),
              accountId: accountId ?? (isSame ? place.accountId : null),
            };
            return {
              ...seatedAt(cart, next, isSame || accountId !== undefined),
              ...(tableId && { diningMode: 'DINE_IN' }),
            };
          }),
        openAtTable: (tableId, tableLabel, accountId = null) =>
          set((cart) => ({
            ...seatedAt(cart, { tableId, tableLabel, isOpenedAtTable: true, accountId }),
            diningMode: 'DINE_IN',
          })),
        setCustomer: (customerId, customerLabel = null) => set({ customerId, customerLabel }),
        setDiningMode(diningMode) {
          const cart = get();
          const leavesTable = diningMode !== 'DINE_IN' && cart.place.tableId !== null;
          if (diningMode === cart.diningMode && !leavesTable) return;
          set({ diningMode, ...(leavesTable && seatedAt(cart, EMPTY.place)) });
        },
        setOverridePriceApprovalToken: (token) => set({ overridePriceApprovalToken: token }),

        attachToOrder({ id, orderNumber, orderName, isPaid, isEmpty }) {
          const known = {
            ...(orderName && { orderName }),
            ...(isPaid && { isPaid }),
            ...(isEmpty && { isEmpty }),
          };
          set({ ...EMPTY, attachedOrder: { id, orderNumber, ...known } });
        },
        detachOrder: () => set(({ place }) => emptiedAt(place)),

        commit() {
          const { committedOfflineId: known, place } = get();
          if (known && !place.chosenId) return known;
          const committedOfflineId = known ?? randomId();
          // From now on its guests may have an account there, whatever becomes of joined tables.
          set({ committedOfflineId, place: { ...place, chosenId: undefined } });
          return committedOfflineId;
        },
        clearOrder: () => set(EMPTY),
        snapshotCart() {
          const { committedOfflineId: _id, ...snapshot } = toStoredCart(get());
          return { ...snapshot, discount: get().discount };
        },
        restoreCart(snapshot) {
          const { branchId, takeToBranch } = get();
          set({ ...snapshot, committedOfflineId: null });
          if (branchId) takeToBranch(branchId);
        },
        showCartOf(tenantId) {
          const cart = get();
          if (cart.tenantId === tenantId) return;
          // Emptied first, so that whoever follows the cart sees one sale end before the other shows.
          if (cart.tenantId !== null) set(EMPTY);
          set(withCartOf(tenantId, cart));
        },
        takeToBranch(branchId) {
          const { branchId: earlier, attachedOrder, setTable, dropApprovals } = get();
          if (earlier === branchId) return;
          if (earlier !== null) {
            setTable(null);
            dropApprovals();
            if (attachedOrder) set({ attachedOrder: null, committedOfflineId: null });
          }
          set(({ items }) => ({ branchId, items: linesInBranch(items, earlier, branchId) }));
        },
        leaveInBranch: (sentAs) =>
          set((cart) => {
            const left = { tenantId: cart.tenantId, cart: toStoredCart(cart), sentAs };
            return { ...EMPTY, unfinished: [...cart.unfinished, left] };
          }),
        takeUpUnfinished() {
          const { unfinished, tenantId, branchId } = get();
          const own = unfinished.find(
            (one) => one.tenantId === tenantId && one.cart.branchId === branchId,
          );
          if (!own || !isFree(get())) return false;
          set({ ...EMPTY, ...own.cart, unfinished: unfinished.filter((one) => one !== own) });
          return true;
        },
        takeOver: () => set({ filledBy: whoIsHere() }),
        dropApprovals: () =>
          set((cart) => ({
            discount: toStoredCart(cart).discount,
            overridePriceApprovalToken: null,
          })),

        subtotal: () => cartSubtotal(get().items),
        discountAmount: (subtotal = get().subtotal()) =>
          cartDiscountAmount(get().discount, subtotal),
        grandTotal(subtotal = get().subtotal(), discount = get().discountAmount(subtotal)) {
          const user = useCurrentUserStore.getState();
          const { items } = get();
          const usual = { taxRate: user.taxRate, taxMode: taxModeOfBranch(user) };
          const { total } = cartTaxes(items, subtotal, usual);
          return cartTotal(total, discount, cartDeposits(items));
        },
        totalItems: () => get().items.reduce((count, { quantity }) => count + quantity, 0),
      };
    },
    {
      ...RECORD,
      storage: {
        ...record,
        setItem(name, value) {
          if (hasReadDevice) record.setItem(name, value);
        },
      },
      partialize: (cart) => toRecord(cart),
      merge(stored, current) {
        const tenantId = useCurrentUserStore.getState().user?.tenantId;
        const carts = stored as StoredCarts | undefined;
        hasEarlyLines = current.items.length > 0;
        return { ...current, ...(carts && withEarlyLines(carts, current.items, tenantId)) };
      },
    },
  ),
);

useActiveOrderStore.persist.onFinishHydration(() => {
  hasReadDevice = true;
  // Only lines added meanwhile are written: another window may have changed the rest on the device.
  if (hasEarlyLines) handOver();
});

record.readLate(RECORD.name, (stored) =>
  useActiveOrderStore.setState((cart) => withLateCarts(cart, stored)),
);

const endings = new Set<() => void>();

/** Hears of it when another window has sold or emptied the cart, right before it is gone here, too. */
export function onSaleEndedElsewhere(listener: () => void) {
  endings.add(listener);
  return () => void endings.delete(listener);
}

/** Takes up what another window of the app has made of the cart. Approvals stay where they were given. */
export const followCart = () =>
  record.follow(RECORD.name, (stored) => {
    const { tenantId, items, branchId, ...here } = useActiveOrderStore.getState();
    const carts = tenantId ? withCartOf(tenantId, stored) : stored;
    const known = new Set(items.map(({ localId }) => localId));
    const isOther = !carts.items.some(({ localId }) => known.has(localId));
    // The other window has ended that sale, and begun the next.
    if (isOther) {
      if (known.size > 0) for (const tell of endings) tell();
      useActiveOrderStore.setState(EMPTY);
    }
    // Of another sale, nobody here has said where it goes.
    const { place: seat, attachedOrder } = isOther && carts.items.length > 0 ? EMPTY : here;
    const place = isOther ? { ...seat, guestNotes: undefined } : seat;
    const { diningMode } = isOther ? EMPTY : here;
    // Windows in different branches share the lines. Each has its own table and way to eat, and its own open account.
    const isOfOtherBranch = branchId !== null && carts.branchId !== branchId;
    /** What was in the cart here costs what it did here, unless something else was made of it. */
    function pricedHere(line: DraftItem): DraftItem {
      const known = items.find(({ localId }) => localId === line.localId) ?? line;
      const isSame =
        !line.isOpenPrice &&
        line.variantId === known.variantId &&
        line.measureQuantity === known.measureQuantity;
      const { unitPrice } = isSame ? known : line;
      return { ...line, unitPrice, pricedIn: known.pricedIn };
    }
    useActiveOrderStore.setState({
      ...EMPTY,
      ...carts,
      ...(isOfOtherBranch && {
        ...{ branchId, place, attachedOrder, diningMode, items: carts.items.map(pricedHere) },
        notes: afterGuestNotes(place, typedNote(carts)),
      }),
    });
  });

function handOver() {
  record.setItem(RECORD.name, {
    state: toRecord(useActiveOrderStore.getState()),
    version: RECORD.version,
  });
}

/**
 * Resolves once the cart is on the device, and rejects when it can't be written. A checkout waits for
 * it after `commit`, before it sends or queues anything, and again after clearing the cart: otherwise
 * a crash brings back a cart that makes the same sale twice.
 */
export async function saveCartNow(): Promise<void> {
  // Handed over again: the storage gives up on a write that failed.
  handOver();
  await getPersistStorage('local').writeNow();
}
