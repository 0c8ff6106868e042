import { EMPTY_LOYALTY_DRAFT, type LoyaltyDraft } from '@/domain/guests/loyalty/loyaltyDraft';
import type { ActiveOrder } from '../../cart/types';
import { NO_TENDER, type TenderFields } from '../../payments/tender/tenderFields';
import type { Taker } from '../../payments/types';
import type { LastSale } from '../end/lastSale';

/** What the server asks for, where that isn't what the screen has computed. */
type AskedTotal = {
  /** Of which sale, with which benefits: another coupon makes another total. */
  saleKey: string;
  /** Without surcharge and tip. */
  base: number;
  surcharge: number;
  /** The tender that costs this much extra. Of others, only the estimate is known. */
  methodId: string | null;
};

export type Benefit = 'coupon' | 'points';

/** Whether a colleague has money that was never booked, or whoever charges the cart now. */
export type MoneyQuestion = {
  colleague: Taker;
  /** With the tip. */
  sum: number;
  /** Goes on with the charge. */
  answer: (isColleague: boolean) => Promise<boolean>;
};

/** What the cashier enters for one sale, and is asked about it. */
export type ChargeFields = TenderFields & {
  couponCode: string;
  loyaltyIdentifier: string;
  loyaltyDraft: LoyaltyDraft;
  /** Null while the server asks for what the screen has computed. */
  asked: AskedTotal | null;
  moneyQuestion: MoneyQuestion | null;
};

export const saleKeyOf = (
  { committedOfflineId }: Pick<ActiveOrder, 'committedOfflineId'>,
  { couponCode, loyaltyDraft }: Pick<ChargeFields, 'couponCode' | 'loyaltyDraft'>,
) => [committedOfflineId, couponCode.trim(), loyaltyDraft.credit].join();

/** The sheet that has to show the PIN panel, because its operation waits for an approval. */
export type ApprovalAsker = 'charge' | 'save' | 'split';

export type CheckoutState = ChargeFields & {
  /** Set before an operation's first wait, and until its end. */
  isProcessing: boolean;
  error: string | null;
  /** The cart's table has an open account already. */
  joinTablePrompt: boolean;
  lastSale: LastSale | null;
  /** What ended with the screen before an order had it. The customer has heard a total with that. */
  dropped: readonly Benefit[];
  approvalAsker: ApprovalAsker | null;
  isVerifyingPin: boolean;
  approvalError: string | null;
};

export const EMPTY_FIELDS: ChargeFields = {
  ...NO_TENDER,
  couponCode: '',
  loyaltyIdentifier: '',
  loyaltyDraft: EMPTY_LOYALTY_DRAFT,
  asked: null,
  moneyQuestion: null,
};

export const NO_APPROVAL = { approvalAsker: null, isVerifyingPin: false, approvalError: null };

export const INITIAL_STATE: CheckoutState = {
  ...EMPTY_FIELDS,
  ...NO_APPROVAL,
  isProcessing: false,
  error: null,
  joinTablePrompt: false,
  lastSale: null,
  dropped: [],
};
