import {
  array,
  boolean,
  coerce,
  defaulted,
  enums,
  type Infer,
  nullable,
  number,
  optional,
  partial,
  string,
  type,
} from 'superstruct';
import { listOf, maybe, orNull } from '@/core/device/storedShapes';
import { draftItem } from '@/domain/orders/draftItem';
import { DINING_MODES } from '@/domain/orders/labels/diningModeLabels';

const discount = type({
  mode: enums(['FIXED', 'PERCENT']),
  /** Pesos, or percent. */
  value: number(),
  reason: orNull(string()),
  /** A manager's approval of a large discount. It never reaches the device. */
  approvalToken: maybe(string()),
});

export type CartDiscount = Infer<typeof discount>;

export const cartPlace = type({
  tableId: orNull(string()),
  tableLabel: orNull(string()),
  /** Whoever opened the terminal for that table goes on there, also without a line left. */
  isOpenedAtTable: defaulted(boolean(), false),
  /** Of its guests, and takes no more products: the cart joins it as another order of the table. */
  accountId: orNull(string()),
});

const cartOwner = type({ id: string(), name: string() });

export type CartOwner = Infer<typeof cartOwner>;

const cart = type({
  items: defaulted(array(draftItem), []),
  notes: orNull(string()),
  /** The name of the tab. */
  orderName: orNull(string()),
  discount: orNull(discount),
  place: type({
    ...cartPlace.schema,
    /**
     * What the guests of a table have said before, as of an allergy. There, it leads the cart's note; no other table gets
     * it.
     */
    guestNotes: optional(nullable(type({ tableId: orNull(string()), said: orNull(string()) }))),
    /** The table that people had chosen, while a colleague has it joined to this one. */
    chosenId: optional(nullable(string())),
  }),
  customerId: orNull(string()),
  customerLabel: orNull(string()),
  diningMode: defaulted(enums(DINING_MODES), 'DINE_IN'),
  /** The open order that the cart is a new round of. */
  attachedOrder: orNull(
    type({
      id: string(),
      orderNumber: orNull(number()),
      orderName: optional(nullable(string())),
      /** Its guests have paid first, and order more. */
      isPaid: maybe(boolean()),
      /** They have checked in, and ordered nothing before. */
      isEmpty: maybe(boolean()),
    }),
  ),
  /** Where the table and that order are. Null until somebody works in a branch. */
  branchId: orNull(string()),
  /**
   * The id under which the cart is sent, the same one at every attempt until the lines or the discount
   * change. By it the server recognises a sale that it already has.
   */
  committedOfflineId: orNull(string()),
  /** Whose guest it is for. Null without lines, and until somebody is signed in where its record doesn't tell. */
  filledBy: orNull(cartOwner),
});

/** The agreed form of the record has the fields of its place among its own. */
export const storedCart = coerce(
  cart,
  partial(cartPlace),
  ({ tableId, tableLabel, isOpenedAtTable, accountId, ...stored }) => ({
    place: { tableId, tableLabel, isOpenedAtTable, accountId },
    ...stored,
  }),
);

export type StoredCart = Infer<typeof storedCart>;

/** What emptying the cart can give back. */
export type CartSnapshot = Omit<StoredCart, 'committedOfflineId'>;

/** It was sent, and can be finished only in its own branch, which `cart` names. */
export const unfinishedCart = type({
  tenantId: orNull(string()),
  cart: storedCart,
  /** The commit ids that the service may know it by. */
  sentAs: listOf(string()),
});

export type UnfinishedCart = Infer<typeof unfinishedCart>;

/** What the device keeps. */
export type StoredCarts = StoredCart & {
  /** The business that the cart belongs to. Null until somebody signs in. */
  tenantId: string | null;
  /** The carts of other businesses, by their tenant ids, until their own people are back. */
  setAside: Record<string, StoredCart>;
  /** Those that wait for somebody in their own branch, the oldest first. */
  unfinished: readonly UnfinishedCart[];
};

export type ActiveOrder = StoredCarts & {
  /** A manager's approval of a typed price. It never reaches the device. */
  overridePriceApprovalToken: string | null;
};
