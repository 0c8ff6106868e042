/*
 * Reduces a cart to the flat record of what its order was created with, and compares a later
 * record with the one kept in the sale, field by field.
 */
import { shallow } from 'zustand/shallow';
import { toStoredCart } from '../../cart/storedCart';
import type { ActiveOrder } from '../../cart/types';
import type { OrderDetails, SaleProgress } from '../sale-record/types';
import type { Benefits } from './types';

export function orderDetails(
  cart: ActiveOrder,
  { loyaltyIdentifier }: Pick<Benefits, 'loyaltyIdentifier'>,
): OrderDetails {
  // Whatever isn't taken out here counts as a detail, so a new field of the stored cart joins the
  // comparison by itself.
  const {
    items: _items,
    discount: _discount,
    committedOfflineId: _id,
    attachedOrder: _account,
    branchId: _branch,
    ...details
  } = toStoredCart(cart);
  // Trimmed, so that a stray space doesn't pass for another customer.
  return { ...details, loyaltyIdentifier: loyaltyIdentifier.trim() };
}

/** Whether the cart has got another customer, table or note since its order was sent. */
export const isCreatedOtherwise = (
  { isSent, isPaid, createdWith }: SaleProgress,
  details: OrderDetails,
) => isSent && !isPaid && createdWith !== null && !shallow(createdWith, details);
