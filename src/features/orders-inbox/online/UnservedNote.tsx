import type { OnlineOrder } from '@/domain/orders/online/types';
import { Callout } from '@/ui';
import { useUnserved } from './useUnserved';

/** Above the button that takes an order: what of it the kitchen can't make any more. */
export function UnservedNote({ order }: { order: OnlineOrder }) {
  const names = useUnserved(order.status === 'PENDING')(order);
  return names ? (
    <Callout
      variant="warning"
      title={`Ya no está a la venta: ${names}`}
      description="Acordá con el cliente qué va en su lugar antes de seguir."
    />
  ) : null;
}
