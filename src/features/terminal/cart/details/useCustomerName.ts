import { useCan } from '@/core/permissions/grants';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';

/** Whom the cart is booked to. Customers without a name go by their address, which not everybody may see. */
export function useCustomerName(): string | null {
  const maySeeAddress = useCan('CUSTOMERS_VIEW');
  const hasCustomer = useActiveOrderStore((cart) => cart.customerId !== null);
  const label = useActiveOrderStore((cart) => cart.customerLabel);
  if (!hasCustomer) return null;
  return label && (maySeeAddress || !label.includes('@')) ? label : 'Cliente sin nombre';
}
