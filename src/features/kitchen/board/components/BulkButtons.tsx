/*
 * Offers a ticket's bulk presses and keeps the notices about cancelled orders informed of them.
 * Both presses note their lines as begun before the change is sent. Finishing asks first, and then
 * also hands the order over to be checked for a cancellation, since it is about to leave the
 * board.
 */
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import type { KdsOrder } from '@/domain/kitchen/screens/types';
import { showDialog } from '@/ui/dialog/showDialog';
import { space } from '@/ui/tokens';
import { lookAfter, noteBegun } from '../cancelled/leftTickets';
import { STATUS_COLOR } from '../status/itemStatus';
import { type BulkChange, resolveOrderBulkActions } from '../status/orderBulkActions';
import { useOrderBulkStatus } from '../status/useOrderBulkStatus';
import { StatusButton } from './StatusButton';
import { ticketNumber } from './ticketNumber';

type BulkButtonsProps = { order: KdsOrder; screenId: string };

/** One press for all lines of a ticket. */
export function BulkButtons({ order, screenId }: BulkButtonsProps) {
  const { run, isRunning } = useOrderBulkStatus(screenId);
  const { start, finish } = resolveOrderBulkActions(order.items, useCan('KDS_MARK_READY'));
  if (!start && !finish) return null;
  function change(changes: readonly BulkChange[]) {
    // Noted before the request, so the lines count as begun even if it fails and they still read
    // as pending.
    noteBegun(changes);
    run(changes);
  }
  async function askToFinish() {
    const isSure = await showDialog({
      title: `¿Orden ${ticketNumber(order)} lista?`,
      message:
        'Todos sus productos pasan a listo y la pantalla de retiro se la anuncia al cliente.',
      confirmLabel: 'Todo listo',
      cancelLabel: 'Volver',
    });
    // Both the order and the lines to finish are those from the moment of the press, not from the
    // answer.
    if (!isSure || !finish) return;
    change(finish);
    // It may have been cancelled under the question.
    const items = order.items.map((item) => ({ ...item, kdsStatus: 'READY' as const }));
    // With every line marked ready, the check looks only for a cancellation and asks for no
    // payments.
    lookAfter({ ...order, items });
  }
  return (
    <View style={styles.row}>
      {start ? (
        <StatusButton
          title="Empezar todo"
          color={STATUS_COLOR.IN_PROGRESS}
          busy={isRunning}
          solid
          onPress={() => change(start)}
        />
      ) : null}
      {finish ? (
        <StatusButton
          title="Todo listo"
          color={STATUS_COLOR.READY}
          busy={isRunning}
          solid
          onPress={() => void askToFinish()}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', gap: space.sm } });
