/*
 * Ties the redemption logic to the active order: customer and label come from its store, the rest
 * from the caller. The account is looked up on mount and again for another customerId, and the
 * identifier it is known by can then replace the one in the field.
 */
import type { LoyaltyDraft } from '@/domain/guests/loyalty/loyaltyDraft';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { useLoyaltyRedeemState } from './useLoyaltyRedeemState';

type CartRedemption = {
  identifier: string;
  maxCredit: number;
  onChangeIdentifier: (identifier: string) => void;
  draft: LoyaltyDraft;
  onChangeDraft: (draft: LoyaltyDraft) => void;
};

/** The redemption of the cart's customer. */
export function useLoyaltyRedeem({
  identifier,
  maxCredit,
  onChangeIdentifier,
  draft,
  onChangeDraft,
}: CartRedemption) {
  const customerId = useActiveOrderStore((cart) => cart.customerId);
  const customerLabel = useActiveOrderStore((cart) => cart.customerLabel);
  const redemption = useLoyaltyRedeemState({
    identifier,
    maxCredit,
    draft,
    onChange: onChangeDraft,
    customerId,
    onResolveIdentifier: onChangeIdentifier,
    autoLookup: true,
  });
  return { ...redemption, customerLabel, hasCustomer: customerId !== null };
}
