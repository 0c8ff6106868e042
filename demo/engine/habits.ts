/** `usual` unless somebody asks for the `other` ones. */
export type Habits = 'usual' | 'other';

/**
 * What services do in different ways, and nobody can tell from outside: how the stand-in does it by its
 * usual habits, and by its other ones. The app has to be right with both.
 */
export const RULES = {
  /** A 409 for a repeated sale or payment carries the id of the first one. */
  conflictsNameTheRecord: { usual: false, other: false },
  /** A repeated sale is judged like any other, and told to be one only where nothing speaks against it. */
  judgesRepeatedOrders: { usual: false, other: false },
  /** A repeated payment that is complete is refused as one that is not pending any more. */
  repeatedPaymentsAreNotPending: { usual: false, other: false },
  /**
   * What is ordered for a table with an account is added to that one's order, equal dishes as one line. Otherwise it is
   * another order there.
   */
  joinsOpenOrders: { usual: false, other: true },
  /** A discount that is sent again is refused, as orders and payments are. */
  refusesRepeatedDiscounts: { usual: false, other: true },
  /** So is a coupon that its order has already, with the words for one that is good for nothing. */
  refusesRepeatedCoupons: { usual: false, other: true },
  /** The list of an order's payments tells how the devices call them. */
  paymentsNameTheirOfflineId: { usual: true, other: true },
  /** A new product comes with a first variant, named "Estándar". */
  createsFirstVariant: { usual: true, other: true },
  /** The tax service refuses every document. */
  rejectsTaxDocuments: { usual: false, other: false },
  /** What the owner of a custom domain has to add to its DNS is there. */
  dnsRecordsExist: { usual: false, other: false },
} satisfies Record<string, Record<Habits, boolean>>;

export type Rules = { [Rule in keyof typeof RULES]: boolean };

export const isHabits = (name: string): name is Habits => name === 'usual' || name === 'other';

export const rulesBy = (habits: Habits): Rules =>
  Object.fromEntries(Object.entries(RULES).map(([rule, by]) => [rule, by[habits]])) as Rules;
