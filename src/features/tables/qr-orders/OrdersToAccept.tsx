import { router } from 'expo-router';
import { formatCLP } from '@/core/money/money';
import { onlineOrderLabel } from '@/domain/orders/online/onlineOrderLabel';
import type { DiningTable } from '@/domain/room/tables/types';
import { Callout } from '@/ui';

type OrdersToAcceptProps = {
  table: DiningTable;
  /** Leaves what covers the order's own page. Without it, the orders are only named. */
  onLeave?: () => void;
};

/** What the guests of a table ordered by its code: it is on no account before somebody accepts it. */
export function OrdersToAccept({ table: { toAccept = [] }, onLeave }: OrdersToAcceptProps) {
  const oldest = toAccept.at(-1);
  if (!oldest) return null;
  const isOne = toAccept.length === 1;
  const names = toAccept.map((order) => `${onlineOrderLabel(order)} · ${formatCLP(order.total)}`);
  return (
    <Callout
      variant="warning"
      title={
        isOne
          ? 'Un pedido por QR espera que lo acepten'
          : `${toAccept.length} pedidos por QR esperan que los acepten`
      }
      description={`${names.join(', ')}. La cuenta de la mesa todavía no ${isOne ? 'lo' : 'los'} incluye.`}
      action={
        onLeave && {
          label: 'Ver pedido',
          onPress() {
            onLeave();
            router.push({ pathname: '/pos-online-orders/[id]', params: { id: oldest.id } });
          },
        }
      }
    />
  );
}
