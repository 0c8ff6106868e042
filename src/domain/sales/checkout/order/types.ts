import type { LoyaltyDraft } from '@/domain/guests/loyalty/loyaltyDraft';
import type { ActiveOrder } from '../../cart/types';
import type { SellerAtTill } from '../begin/findSeller';

/** What the customer brings along. */
export type Benefits = {
  couponCode: string;
  loyaltyIdentifier: string;
  loyaltyDraft: LoyaltyDraft;
};

/** The cart as it was when the cashier pressed. */
export type Sold = { cart: ActiveOrder; seller: SellerAtTill; benefits: Benefits };
