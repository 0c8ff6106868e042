/*
 * Reads the customer's name from the active cart and tells `customerName` whether the user holds
 * the `CUSTOMERS_VIEW` permission.
 */
import { useCan } from '@/core/permissions/grants';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { customerName } from '@/domain/sales/cart/cartGuest';

/** Whom the cart is booked to. */
export function useCustomerName(): string | null {
  const maySeeAddress = useCan('CUSTOMERS_VIEW');
  return useActiveOrderStore((cart) => customerName(cart, maySeeAddress));
}
