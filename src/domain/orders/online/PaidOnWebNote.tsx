import { formatCLP } from '@/core/money/money';
import { Callout, Text } from '@/ui';
import { colors } from '@/ui/tokens';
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

type MaybePaid = { paidOnWeb?: ServerAmount | null };

/** For whoever is about to charge what may be paid, where the service doesn't let them look, or not in time. */
export const MayBePaidNote = ({ orders }: { orders: readonly MaybePaid[] }) =>
  orders.some(({ paidOnWeb }) => paidOnWeb === null) ? (
    <Text style={{ color: colors.warning, textAlign: 'center' }}>
      No pudimos ver si ya se pagó en línea: preguntale al cliente antes de cobrar.
    </Text>
  ) : null;
