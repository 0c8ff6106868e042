/*
 * Draws one delivery under way: what it is, who carries it, where it goes, how long ago it was
 * assigned, and what can be done about it. DeliveryRow works out the texts and the lateness, then
 * passes the handlers on untouched to RowEnd, which asks the delivery rules whether to show
 * buttons or a status word. A failed delivery gets an extra line for contacting the customer.
 */
import Package from 'lucide-react-native/icons/package';
import { StyleSheet, View } from 'react-native';
import { formatElapsed, minutesSinceIso } from '@/core/dates/dates';
import { DELIVERY_ROW_STATUS_LABEL } from '@/domain/orders/couriers/deliveryRowStatusLabel';
import {
  canCancelDeliveryAssignment,
  canReassignDeliveryAssignment,
  entregaDemorada,
} from '@/domain/orders/couriers/deliveryRules';
import type { DeliveryAssignment } from '@/domain/orders/couriers/types';
import { Text, useAppColor } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { orderLabel } from '../deliveryTexts';
import { deliveryColor } from '../statusLooks';
import { FailedDelivery } from './FailedDelivery';
import { RowAction } from './RowAction';
import { StatusTile } from './StatusTile';

type DeliveryRowProps = {
  assignment: DeliveryAssignment;
  /**
   * The page's clock, handed in so that lateness and elapsed time are reckoned from the same
   * moment.
   */
  now: number;
  onCancel: (assignment: DeliveryAssignment) => void;
  /**
   * Only the id is needed here, because the page stores it to open the sheet; onCancel gets the
   * whole assignment.
   */
  onReassign: (id: string) => void;
  /** It is being cancelled. */
  busy: boolean;
};

export function DeliveryRow({ assignment, now, ...actions }: DeliveryRowProps) {
  const { status, courierName, deliveryAddress, assignedAt } = assignment;
  // Being late overrides the status colour of the tile and also tints the elapsed time.
  const isLate = entregaDemorada(assignment, now);
  // ASSIGNED is worded as not picked up yet. Both wordings count from assignedAt, and without that
  // date the line is left out.
  const since = status === 'ASSIGNED' ? 'Sin retirar hace' : 'Asignada hace';
  // The label is null without an order number and is then filtered out: 42 gives "Pedido #42",
  // none gives just "Pedido".
  const order = ['Pedido', orderLabel(assignment)].filter(Boolean).join(' ');
  return (
    <View role="group" aria-label={order} style={styles.row}>
      <StatusTile icon={Package} color={isLate ? colors.warning : deliveryColor(status)} />
      <View style={styles.content}>
        <View style={styles.texts}>
          <Text numberOfLines={2} style={styles.strong}>
            {`${order} · ${courierName || 'Sin repartidor'}`}
          </Text>
          <Text variant="caption" tone="muted" numberOfLines={2}>
            {deliveryAddress || 'Sin dirección'}
          </Text>
          {assignedAt ? (
            <Text variant="caption" tone="faint" style={isLate && styles.late}>
              {`${since} ${formatElapsed(minutesSinceIso(assignedAt, now))}`}
            </Text>
          ) : null}
          {status === 'FAILED' ? <FailedDelivery assignment={assignment} /> : null}
        </View>
        <RowEnd assignment={assignment} {...actions} />
      </View>
    </View>
  );
}

/** What can be done, or else how far the delivery is. */
function RowEnd({ assignment, onCancel, onReassign, busy }: Omit<DeliveryRowProps, 'now'>) {
  // Read before the early return below, since hooks have to run in the same order on each render.
  const appColor = useAppColor();
  const { id, status } = assignment;
  const canCancel = canCancelDeliveryAssignment(status);
  const canReassign = canReassignDeliveryAssignment(status);
  // The status is spelled out only where neither action is allowed; one that has no label shows
  // its raw code.
  if (!canCancel && !canReassign) {
    return (
      <Text variant="caption" style={{ color: deliveryColor(status) }}>
        {DELIVERY_ROW_STATUS_LABEL[status] ?? status}
      </Text>
    );
  }
  // While a cancellation runs both buttons are disabled, so the same delivery can't be reassigned
  // from this row in the meantime.
  return (
    <View style={styles.actions}>
      {canReassign ? (
        <RowAction
          label="Reasignar"
          color={appColor}
          disabled={busy}
          onPress={() => onReassign(id)}
        />
      ) : null}
      {canCancel ? (
        <RowAction
          label={busy ? 'Cancelando…' : 'Cancelar'}
          color={colors.danger}
          disabled={busy}
          onPress={() => onCancel(assignment)}
        />
      ) : null}
    </View>
  );
}

/**
 * The texts ask for 180 before they grow, so the actions wrap to the next line once 180, the gap
 * and the buttons no longer fit side by side.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.md, paddingVertical: space.md },
  // On a narrow screen the actions stand below the texts.
  content: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: space.lg,
  },
  texts: { flexGrow: 1, flexShrink: 1, flexBasis: 180, minWidth: 0, gap: 2 },
  strong: { fontWeight: font.weight.bold },
  late: { color: colors.warning },
  // They are taller than they look.
  actions: { flexDirection: 'row', gap: space.xl, marginVertical: -space.sm },
});
