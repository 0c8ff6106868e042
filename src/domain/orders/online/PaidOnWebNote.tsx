import { formatCLP } from '@/core/money/money';
import { Callout } from '@/ui';
import { useOrder } from '../orderQueries';
import type { ServerAmount } from '../types';

export const GuestPaidNote = ({ amount }: { amount: ServerAmount }) => (
  <Callout
    variant="warning"
    title={`Hay que devolver ${formatCLP(amount)} al cliente`}
    description="Ya pagó este pedido: devolvele la plata por el mismo medio."
  />
);

/** For whoever calls off a sale that was paid on the web: the service lets them, and gives nothing back. */
export function PaidOnWebNote({ orderId }: { orderId: string }) {
  const { data: order } = useOrder(orderId);
  return order?.paidOnWeb ? <GuestPaidNote amount={order.paidOnWeb} /> : null;
}
