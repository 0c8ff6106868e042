/*
 * Shows a found pickup in a bottom sheet: customer, payment, status, dishes, and one button whose
 * title follows from `action`. The sheet decides nothing itself; its owner supplies the action,
 * the processing flag and the handlers. The payment rows and the item list each read the order
 * through `useAsSold`, so that amounts and dishes follow the sale once there is one.
 */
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
  Callout,
  Card,
  DetailCard,
  DetailRow,
  PosBottomSheet,
  SheetFooter,
  StateView,
  Text,
  tabularNums,
} from '@/ui';
import { space } from '@/ui/tokens';
import { DishesNote } from '../online/DishesNote';
import { onlineItemLabel } from '../online/onlineItemLabel';
import { ScheduledOrderNote } from '../online/ScheduledOrderNote';
import { useAsSold } from '../online/useAsSold';
import { usePaymentState } from '../online/usePaymentState';
import { isHandedOver, type PickupAction } from './pickupPrimaryAction';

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
  // Hooks can't follow this early return, so those that need an order are in the components below,
  // which mount only when there is one.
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
        <PaymentRows order={order} />
        <DetailRow icon={ListChecks} label="Estado" value={resolveInboxStatus(order).label} />
      </DetailCard>
      <HandedOverNote order={order} />
      <PickupItems order={order} />
      <ScheduledOrderNote scheduledAt={order.scheduledAt} />
    </PosBottomSheet>
  );
}

/**
 * A new `PickupAction` doesn't compile until it has a title here. The amount to collect comes
 * straight from the order, without `useAsSold`, because `pickupPrimaryAction` picks a prepay only
 * for an order that has no sale yet.
 */
const TITLES: Readonly<Record<PickupAction, (order: OnlineOrder) => string>> = {
  deliver: () => 'Entregar',
  'collect-prepay': ({ total }) => `Cobrar ${formatCLP(total)}`,
  'go-to-detail': () => 'Ver detalle',
};

function PaymentRows({ order }: { order: OnlineOrder }) {
  // The sale's total once it has been read, and the order's own until then: an order of 10.000
  // whose sale has grown to 12.000 reads 12.000.
  const { total } = useAsSold(order).order;
  const { label } = usePaymentState(order);
  return (
    <>
      <DetailRow icon={CircleDollarSign} label="Total" value={formatCLP(total)} />
      <DetailRow icon={CreditCard} label="Pago" value={label} />
    </>
  );
}

/** Its code still opens it, and nobody may hand it over a second time. */
function HandedOverNote({ order }: { order: OnlineOrder }) {
  // Goes by the status of the sale as well, so an order completed at the till gets the warning
  // even if its own status lags behind. A cancelled order doesn't get it.
  if (!isHandedOver(order)) return null;
  return (
    <Callout
      variant="warning"
      title={`Este pedido ya está ${resolveInboxStatus(order).label.toLowerCase()}`}
      description="Preguntale al cliente si ya lo retiró."
    />
  );
}

/**
 * The prop is renamed to keep apart what was ordered and what it has become. A skeleton holds the
 * place of the dishes while the sale is awaited; if that wait is given up, the dishes of the order
 * itself are listed. Line totals cover the units that are left: of 3 units sold for 9.000, the 2
 * that the guest keeps read 6.000.
 */
function PickupItems({ order: ordered }: { order: OnlineOrder }) {
  const { order, isLoading } = useAsSold(ordered);
  const { items } = order;
  return (
    <View style={styles.items}>
      {isLoading ? <StateView loading skeletonRows={2} /> : null}
      <DishesNote saleId={order.convertedToPosOrderId} />
      {items.length > 0 && !isLoading ? (
        <>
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
        </>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  items: { gap: space.sm },
  card: { gap: space.sm },
  item: { flexDirection: 'row', gap: space.md },
  name: { flex: 1 },
});
