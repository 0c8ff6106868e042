export type DeskName =
  | 'charge'
  | 'split'
  | 'tab'
  | 'pickup'
  | 'round'
  | 'order'
  | 'shared order'
  | 'parts'
  | 'table'
  | 'prepay'
  | 'acceptance'
  | 'new gift card'
  | 'reload'
  | 'refund'
  | 'void'
  | 'line discount'
  | 'movement'
  | 'receipt'
  | 'delivery'
  | 'count'
  | 'production'
  | 'transfer';

/** What the cashier enters. */
export type Choice = {
  method: string;
  tip: number;
  /** What people hand over, where it isn't the exact sum. */
  cash?: number;
  /** Of several payments: method and amount, the last one for what is left. */
  parts?: readonly (readonly [method: string, amount?: number])[];
  couponCode?: string;
  /** To redeem. */
  points?: number;
  /** To give back of a payment; all of it when absent. */
  refund?: number;
};

/** Where the cashier is, and with what: a record that can be handed to another process. */
export type Task = {
  desk: DeskName;
  choice: Choice;
  /** An order of the service, or one to a supplier. */
  orderId?: string;
  tableId?: string;
  variantId?: string;
};

/** Pesos, of one line. */
export const LINE_DISCOUNT = 1000;

/** The method of what people pay for their cards. It is booked there, and nowhere else. */
export const ON_CARDS = 'on gift cards';
/** Said of one that was found. The next press answers it. */
export const WHOSE_CARD = '¿Es esta la tarjeta?';

/** Said of a shelf that holds something else than was counted, after its sheet has closed. */
export const HAS_TO_BE_COUNTED = /contalo de nuevo/;

/** What the screen asks people for. */
export type Ask = {
  /** Whoever it is asked of pays it once. */
  from: string;
  /** What the button says, with surcharge and tip. */
  sum: number;
  /** Empty for several. */
  method: string;
  /** Of a bill that is paid order by order: what is left of it, without the tip. */
  left?: number;
  /** Of several payments: what the screen shows as paid, with the tip. */
  paidParts?: number;
  /** It was paid before, and only has to be confirmed. */
  isPaid?: boolean;
  /** The sheet says above its button that somebody has paid, also to who opens it again. */
  isToldPaid?: boolean;
};

export type Desk = {
  /** Nothing once there is nothing left to do. */
  ask: () => Promise<Ask | null>;
  /** Answers whether the app says that it is done. */
  press: () => Promise<boolean>;
  /** Why not. */
  problem: () => Promise<string | null>;
  /** People change their minds. */
  choose?: (choice: Choice) => Promise<void>;
};
