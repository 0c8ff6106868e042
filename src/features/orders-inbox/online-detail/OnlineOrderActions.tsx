/*
 * Splits what staff can do with an online order between two panels, chosen by whether its status
 * is PENDING. The answer to the order, the charge without an answer and the state of the
 * collecting sheet are held here, above both panels, so a change of status swaps the panel without
 * losing them. Both sheets stand beside the panel for the same reason.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { space } from '@/ui/tokens';
import { CollectPrepaySheet } from '../acceptance/CollectPrepaySheet';
import { OnlineOrderApprovalSheet } from '../acceptance/OnlineOrderApprovalSheet';
import { useUnheardPrepay } from '../acceptance/unheardPrepay';
import { AcceptedOrderActions } from './AcceptedOrderActions';
import { PendingOrderActions } from './PendingOrderActions';
import { useOnlineOrderActions } from './useOnlineOrderActions';

/** All that staff can do with an order. */
export function OnlineOrderActions({ order }: { order: OnlineOrder }) {
  const answer = useOnlineOrderActions(order.id);
  const unheard = useUnheardPrepay(order.id);
  // Only a flag is kept: the sheet gets the current order on each render, and null closes it.
  const [isCollecting, setCollecting] = useState(false);
  return (
    <View style={styles.actions}>
      {order.status === 'PENDING' ? (
        <PendingOrderActions
          order={order}
          answer={answer}
          unheard={unheard}
          onCollect={() => setCollecting(true)}
        />
      ) : (
        <AcceptedOrderActions order={order} />
      )}
      {/* It outlives the pending order: whoever was paid still wants the receipt. */}
      <CollectPrepaySheet
        order={isCollecting ? order : null}
        onClose={() => setCollecting(false)}
      />
      <OnlineOrderApprovalSheet acceptance={answer.acceptance} />
    </View>
  );
}

const styles = StyleSheet.create({ actions: { gap: space.md } });
