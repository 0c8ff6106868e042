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
  /** A gift card gives its money as soon as its payment is created, and not when that is completed. */
  giftCardsPayAtOnce: { usual: true, other: false },
  /** A payment that was begun and not completed leaves no room for another one in its place. */
  begunPaymentsCount: { usual: false, other: true },
  /** Percentages aren't rounded to whole pesos, and an order is open until its last centavo is paid. */
  ordersHaveCentavos: { usual: false, other: true },
  /** What was paid for an order counts less what went back, so that one that is still open owes it again. */
  refundsAreOwedAgain: { usual: false, other: true },
  /**
   * What is ordered for a table with an account is added to that one's order, equal dishes as one line. Otherwise it is
   * another order there.
   */
  joinsOpenOrders: { usual: false, other: true },
  /** A discount that is sent again is refused, as orders and payments are. */
  refusesRepeatedDiscounts: { usual: false, other: true },
  /** First, though, it is refused as too much, where the order has no room for it a second time. */
  judgesRepeatedDiscounts: { usual: false, other: true },
  /** So is a coupon that its order has already, with the words for one that is good for nothing. */
  refusesRepeatedCoupons: { usual: false, other: true },
  /** The list of an order's payments tells how the devices call them. */
  paymentsNameTheirOfflineId: { usual: true, other: true },
  /** It also tells on which till each payment was booked: its order may have gone to another one since. */
  paymentsNameTheirTill: { usual: false, other: true },
  /** A new product comes with a first variant, named "Estándar". */
  createsFirstVariant: { usual: true, other: true },
  /** A wrong code from an e-mail, or a wrong password of who is signed in, is refused with 401 instead of 400. */
  wrongSecretsAreUnauthorized: { usual: false, other: true },
  /** What waiters call ready is ready on the kitchen's screens, too. */
  screensFollowWaiters: { usual: true, other: false },
  /** What guests pay on the web is a payment of the sale, too, and not known to the web order alone. */
  salesTellWebPayments: { usual: true, other: false },
  /** Once a courier has delivered an order, it is delivered by itself. */
  ordersFollowCouriers: { usual: true, other: false },
  /** What a party has paid ahead comes off its bill when it sits down. */
  takesDepositsOff: { usual: false, other: true },
  /** An order that is accepted by itself is announced as a new sale. Otherwise nothing tells of it. */
  announcesAutomaticSales: { usual: true, other: false },
  /** Gift cards are listed from the newest one. */
  listsNewestCardsFirst: { usual: true, other: false },
  /** Where payments close orders, they also close a delivery that nobody has taken to its customer. */
  closesPaidDeliveries: { usual: false, other: true },
  /** What branches change of a price is read only by who may change it. */
  hidesBranchPrices: { usual: false, other: true },
  /** The tax service refuses every document. */
  rejectsTaxDocuments: { usual: false, other: false },
  /** Lists come in pages of at most 50 rows, however many were asked for. */
  sendsShortPages: { usual: false, other: true },
  /**
   * Lists in no order that anybody relies on come the other way round, and rows that are equal in a list's order change
   * places from one page to the next.
   */
  shufflesLists: { usual: false, other: true },
  /** "1500" for "1500.00", and a number where clients take either. */
  writesShortAmounts: { usual: false, other: true },
  /** Fields without a value are missing instead of null. */
  leavesOutNulls: { usual: false, other: true },
  /** What the owner of a custom domain has to add to its DNS is there. */
  dnsRecordsExist: { usual: false, other: false },
  /** Kitchen tickets are divided by the print stations of their categories. Otherwise the kitchen's printer gets all. */
  dividesKitchenTickets: { usual: true, other: false },
  /** Kitchen tickets name dishes in capitals, and don't say that they were added to an order. */
  writesPlainTickets: { usual: false, other: true },
  /** What is added to an order has a kitchen ticket of the service, too. */
  queuesRounds: { usual: true, other: true },
} satisfies Record<string, Record<Habits, boolean>>;

export type Rules = { [Rule in keyof typeof RULES]: boolean };

export const isHabits = (name: string): name is Habits => name === 'usual' || name === 'other';

export const rulesBy = (habits: Habits): Rules =>
  Object.fromEntries(Object.entries(RULES).map(([rule, by]) => [rule, by[habits]])) as Rules;
