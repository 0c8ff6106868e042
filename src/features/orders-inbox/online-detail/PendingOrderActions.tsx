/*
 * Offers the steps for an order that nobody has accepted yet: one main button and a card with the
 * rest. pendingPlan picks them from the order, the rights of whoever is signed in, the current
 * minute and whether this order must be paid first. Accepting and rejecting go through the answer
 * that the parent holds, collecting goes up to the parent's sheet, and a transfer is confirmed by
 * its own flow. Choosing to reject replaces all of it with a form for the reason.
 */
import { useState } from 'react';
import { formatCLP } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { useMinute } from '@/domain/live/clock/useMinute';
import { isFutureScheduledOrder } from '@/domain/orders/online/scheduledOrder';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { ChargedByOthers } from '@/domain/sales/payments/blocks/ChargedByOthers';
import { useChargedByOthers } from '@/domain/sales/payments/useChargedByOthers';
import { scannedOnlineOrderAction } from '@/domain/sales/scanning/scannedOrderAction';
import { ChargeButton } from '@/features/checkout/ChargeButton';
import { Button, StateView, Text } from '@/ui';
import { UnheardPrepayNote } from '../acceptance/UnheardPrepayNote';
import type { useUnheardPrepay } from '../acceptance/unheardPrepay';
import { isAwaitingTransfer } from '../online/awaitingTransfer';
import { UnservedNote } from '../online/UnservedNote';
import { useConfirmTransferFlow } from '../online/useConfirmTransferFlow';
import { usePaidFirst } from '../online/usePaidFirst';
import { useUnserved } from '../online/useUnserved';
import { MoneyToReturn } from './MoneyToReturn';
import { pendingPlan } from './onlineOrderActionPlan';
import { ReasonForm } from './ReasonForm';
import { SecondaryActions } from './SecondaryActions';
import { TransferReview } from './TransferReview';
import type { useOnlineOrderActions } from './useOnlineOrderActions';

type PendingOrderActionsProps = {
  order: OnlineOrder;
  /**
   * Accepting and rejecting share its isPending, so the main button and the rejection form both
   * show it as loading.
   */
  answer: ReturnType<typeof useOnlineOrderActions>;
  /** A charge that had no answer. */
  unheard: ReturnType<typeof useUnheardPrepay>;
  /**
   * Only asks for the sheet to open; the parent owns it, and no money is taken here.
   */
  onCollect: () => void;
};

export function PendingOrderActions({
  order,
  answer,
  unheard,
  onCollect,
}: PendingOrderActionsProps) {
  // Lives only in this panel: going back from the form, or the panel being swapped for the
  // accepted one, drops it.
  const [isRejecting, setRejecting] = useState(false);
  const transfer = useConfirmTransferFlow(order);
  // The plan and the check for a future order both use this same moment, so they can't disagree
  // within a render.
  const now = useMinute();
  const unserved = useUnserved([order]);
  const canValidate = useCan('ONLINE_ORDER_VALIDATE');
  const isPrepaid = scannedOnlineOrderAction(order) === 'prepay';
  const others = useChargedByOthers();
  // Whoever may create orders still can't sell here while others is set. The reason is shown
  // further down by ChargedByOthers, for orders that are paid beforehand and are not for later.
  const canSell = useCan('POS_CREATE_ORDER') && !others;
  const canReject = useCan('ONLINE_ORDER_REJECT');
  const { isPaidFirst, isLoading } = usePaidFirst();
  const rights = { canValidate, canSell, canReject };
  // The plan's others are renamed, since that name is already taken by those who charge.
  const { main, others: rest } = pendingPlan(order, rights, now, isPaidFirst(order));
  const isOtherMain = useChangedJustNow(main);
  // While this is true the main button is disabled and the rows do nothing. A tap meant for
  // "Aceptar pedido" could otherwise land on a button for charging that has just taken its place,
  // or accept dishes whose availability has just changed.
  const hasMoved = unserved.hasMoved || isOtherMain;
  const isForLater = isFutureScheduledOrder(order, now);
  // The amount is in the title itself, so whoever taps sees what will be asked for: a total of
  // 7900 reads "Cobrar $7.900".
  const charge = `Cobrar ${formatCLP(order.total)}`;

  // Its main button may become another one.
  if (isLoading) return <StateView loading skeletonRows={2} />;
  // The money to return is told before the reason is asked for, while there is still a way back.
  if (isRejecting) {
    return (
      <>
        <MoneyToReturn order={order} />
        <ReasonForm
          label="Motivo del rechazo"
          placeholder="Ej. sin stock, fuera de horario…"
          confirmLabel="Confirmar rechazo"
          loading={answer.isPending}
          onBack={() => setRejecting(false)}
          onConfirm={(reason) => void answer.reject(reason)}
        />
      </>
    );
  }
  // At most one of the three main buttons is drawn, since main holds a single value. When it holds
  // none of them, only the notes and the secondary rows remain.
  return (
    <>
      <UnheardPrepayNote unheard={unheard} />
      <UnservedNote names={unserved.namesIn(order)} />
      {isForLater ? (
        <Text variant="caption" tone="muted">
          Encargo para una hora futura. No se ofrece aceptación inmediata ni entrega anticipada.
        </Text>
      ) : null}
      {isAwaitingTransfer(order) && !isForLater ? (
        <TransferReview order={order} canChat={canValidate} />
      ) : null}
      {main === 'confirm-transfer' ? (
        <ChargeButton
          title="Confirmar transferencia"
          due={Number(order.total)}
          loading={transfer.isPending}
          disabled={hasMoved}
          onPress={() => void transfer.confirm()}
        />
      ) : null}
      {main === 'collect' ? (
        <Button title={charge} disabled={hasMoved} onPress={onCollect} />
      ) : null}
      {main === 'accept' ? (
        <Button
          title="Aceptar pedido"
          loading={answer.isPending}
          disabled={hasMoved}
          onPress={answer.accept}
        />
      ) : null}
      {isPrepaid && !isForLater ? <ChargedByOthers others={others} /> : null}
      <SecondaryActions
        order={order}
        actions={rest}
        chargeTitle={`${charge} y enviar a cocina`}
        onPress={(action) => {
          // The rows have no disabled state of their own, so the press is dropped here. Printing
          // and writing to the customer never reach this handler and keep working.
          if (hasMoved) return;
          // Rejecting only opens the form; the order is not touched until a reason is confirmed
          // there.
          if (action === 'collect') onCollect();
          if (action === 'accept') answer.accept();
          if (action === 'reject') setRejecting(true);
        }}
      />
    </>
  );
}
