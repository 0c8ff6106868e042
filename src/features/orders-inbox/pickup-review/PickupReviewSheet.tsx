import CircleDollarSign from 'lucide-react-native/icons/circle-dollar-sign';
import CreditCard from 'lucide-react-native/icons/credit-card';
import ListChecks from 'lucide-react-native/icons/list-checks';
import User from 'lucide-react-native/icons/user';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { resolveInboxStatus } from '@/domain/orders/online/inboxStatus';
import type { OnlineOrder } from '@/domain/orders/online/types';
import {
  Button,
  Card,
  DetailCard,
  DetailRow,
  PosBottomSheet,
  SheetFooter,
  Text,
  tabularNums,
} from '@/ui';
import { space } from '@/ui/tokens';
import { onlineItemLabel } from '../online/onlineItemLabel';
import { paymentStatusLabel } from '../online/paymentStatusLabel';
import { ScheduledOrderNote } from '../online/ScheduledOrderNote';
import { usePaymentStatus } from '../online/usePaymentStatus';
import type { PickupAction } from './pickupPrimaryAction';

type PickupReviewSheetProps = {
  order: OnlineOrder | null;
  action: PickupAction;
  isProcessing: boolean;
  onClose: () => void;
  onPrimaryAction: () => void;
};

/** Who has come for what, and the one thing to do about it. Nothing shows without an order. */
export function PickupReviewSheet({
  order,
  action,
  isProcessing,
  onClose,
  onPrimaryAction,
}: PickupReviewSheetProps) {
  if (!order) return null;
  return (
    <PosBottomSheet
      visible
      title="Revisar retiro"
      description={order.customerName ?? undefined}
      // Whoever left meanwhile would not see what came of it.
      onClose={() => !isProcessing && onClose()}
      footer={
        <SheetFooter>
          <Button title={TITLES[action](order)} loading={isProcessing} onPress={onPrimaryAction} />
        </SheetFooter>
      }
    >
      <DetailCard>
        <DetailRow icon={User} label="Cliente" value={order.customerName || 'Sin nombre'} />
        <DetailRow icon={CircleDollarSign} label="Total" value={formatCLP(order.total)} />
        <PaymentRow order={order} />
        <DetailRow icon={ListChecks} label="Estado" value={resolveInboxStatus(order).label} />
      </DetailCard>
      {order.items.length > 0 ? <PickupItems items={order.items} /> : null}
      <ScheduledOrderNote scheduledAt={order.scheduledAt} />
    </PosBottomSheet>
  );
}

const TITLES: Readonly<Record<PickupAction, (order: OnlineOrder) => string>> = {
  deliver: () => 'Entregar',
  'collect-prepay': ({ total }) => `Cobrar ${formatCLP(total)}`,
  'go-to-detail': () => 'Ver detalle',
};

function PaymentRow({ order }: { order: OnlineOrder }) {
  const status = usePaymentStatus(order);
  return <DetailRow icon={CreditCard} label="Pago" value={paymentStatusLabel(status)} />;
}

const PickupItems = ({ items }: Pick<OnlineOrder, 'items'>) => (
  <View style={styles.items}>
    <Text variant="caption" tone="muted">{`Ítems (${items.length})`}</Text>
    <Card style={styles.card}>
      {items.map((item) => (
        <View key={item.id} style={styles.item}>
          <Text numberOfLines={1} style={styles.name}>
            {onlineItemLabel(item)}
          </Text>
          <Text tone="muted" style={tabularNums}>
            {formatCLP(item.lineTotal)}
          </Text>
        </View>
      ))}
    </Card>
  </View>
);

const styles = StyleSheet.create({
  items: { gap: space.sm },
  card: { gap: space.sm },
  item: { flexDirection: 'row', gap: space.md },
  name: { flex: 1 },
});
