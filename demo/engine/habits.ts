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
  /** The list of an order's payments tells how the devices call them. */
  paymentsNameTheirOfflineId: { usual: true, other: true },
  /** A new product comes with a first variant, named "Estándar". */
  createsFirstVariant: { usual: true, other: true },
  /** A wrong code from an e-mail, or a wrong password of who is signed in, is refused with 401 instead of 400. */
  wrongSecretsAreUnauthorized: { usual: false, other: true },
  /** What guests pay on the web is a payment of the sale, too, and not known to the web order alone. */
  salesTellWebPayments: { usual: true, other: false },
  /** Once a courier has delivered an order, it is delivered by itself. */
  ordersFollowCouriers: { usual: true, other: false },
  /** What a party has paid ahead comes off its bill when it sits down. */
  takesDepositsOff: { usual: false, other: true },
  /** An order that is accepted by itself is announced as a new sale. */
  announcesAutomaticSales: { usual: true, other: false },
  /** Where payments close orders, they also close a delivery that nobody has taken to its customer. */
  closesPaidDeliveries: { usual: false, other: true },
  /** The tax service refuses every document. */
  rejectsTaxDocuments: { usual: false, other: false },
  /** What the owner of a custom domain has to add to its DNS is there. */
  dnsRecordsExist: { usual: false, other: false },
} satisfies Record<string, Record<Habits, boolean>>;

export type Rules = { [Rule in keyof typeof RULES]: boolean };

export const isHabits = (name: string): name is Habits => name === 'usual' || name === 'other';

export const rulesBy = (habits: Habits): Rules =>
  Object.fromEntries(Object.entries(RULES).map(([rule, by]) => [rule, by[habits]])) as Rules;
