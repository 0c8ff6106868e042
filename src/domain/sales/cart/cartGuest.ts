import { accountName } from './accountName';
import type { StoredCart } from './types';

/** Customers without a name go by their address, which not everybody may see. */
export const customerName = (
  { customerId, customerLabel: label }: Pick<StoredCart, 'customerId' | 'customerLabel'>,
  maySeeAddress: boolean,
) => {
  if (customerId === null) return null;
  return label && (maySeeAddress || !label.includes('@')) ? label : 'Cliente sin nombre';
};

/** Whom the cart is for, as far as anybody has said. */
export function cartGuest(cart: StoredCart, maySeeAddress: boolean): string {
  const { attachedOrder, place, orderName } = cart;
  const { tableLabel } = place;
  if (attachedOrder) return `A ${accountName({ attachedOrder, tableLabel })}`;
  return [tableLabel && `Mesa ${tableLabel}`, orderName, customerName(cart, maySeeAddress)]
    .filter(Boolean)
    .join(' · ');
}
