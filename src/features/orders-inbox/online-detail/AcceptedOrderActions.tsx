/*
 * Offers the next steps for an online order that no longer waits for an answer. The outer
 * component waits for the sale the order became, and adds a note if money has to go back.
 * SaleActions then combines the progress of the sale, the courier and the user's rights into a
 * plan with one main action and some secondary ones. A single open value decides which form or
 * sheet is showing, so there is never more than one.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { refresh } from '@/core/cache/refresh';
import { formatCLP } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import { useMinute } from '@/domain/live/clock/useMinute';
import { AssignCourierSheet } from '@/domain/orders/couriers/AssignCourierSheet';
import { CourierNote } from '@/domain/orders/couriers/CourierNote';
import { onlineOrderLabel } from '@/domain/orders/online/onlineOrderLabel';
import { ooKeys } from '@/domain/orders/online/onlineOrderQueries';
import { PaidOnWebNote } from '@/domain/orders/online/PaidOnWebNote';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { useOnlineOrderProgress } from '@/domain/orders/online/useOnlineOrderProgress';
import { useOrder } from '@/domain/orders/orderQueries';
import type { OrderStatus } from '@/domain/orders/types';
import { lookForOwedCards } from '@/domain/sales/checkout/payment/settleGiftCard';
import { ChargedByOthers } from '@/domain/sales/payments/blocks/ChargedByOthers';
import { useChargedByOthers } from '@/domain/sales/payments/useChargedByOthers';
import { RefundSheet } from '@/features/order-detail/RefundSheet';
import { Button, StateView, Text } from '@/ui';
import { useAsSold } from '../online/useAsSold';
import { ChargeOnlineOrderSheet } from './ChargeOnlineOrderSheet';
import { MoneyToReturn } from './MoneyToReturn';
import { acceptedPlan, type OnlineOrderAction } from './onlineOrderActionPlan';
import { ReasonForm } from './ReasonForm';
import { SecondaryActions } from './SecondaryActions';
import { useOrderCourier } from './useOrderCourier';

/** Where the web's payment is one of the sale, it is refunded instead. */
const CALLED_OFF_UNPAID: readonly OrderStatus[] = ['CANCELLED', 'VOIDED'];

/** What is left to do once nobody has to answer the order any more. */
export function AcceptedOrderActions({ order }: { order: OnlineOrder }) {
  const { data, isError, refetch } = useOrder(order.convertedToPosOrderId);
  // Whoever hands it over has read what it holds.
  const { isLoading } = useAsSold(order);
  // This is the payment made on the web, not the state of the sale. If the sale was cancelled or
  // voided, the order is handed to MoneyToReturn as CANCELLED, so that it says the customer had
  // already paid instead of showing the note for a paid order that still stands.
  const isPaid = order.paymentStatus === 'PAID';
  // An order without a sale has nothing to wait for and goes straight on. Where there is one, its
  // data counts for more than an error, so a failed refetch doesn't take the buttons away.
  if ((data && !isLoading) || !order.convertedToPosOrderId) {
    return (
      <>
        {order.status === 'CANCELLED' && !data ? <MoneyToReturn order={order} /> : null}
        {isPaid && data && CALLED_OFF_UNPAID.includes(data.status) ? (
          <MoneyToReturn order={{ ...order, status: 'CANCELLED' }} />
        ) : null}
        <SaleActions order={order} />
      </>
    );
  }
  // Neither data nor an error yet also counts as loading, which avoids a blank moment before the
  // first answer.
  return (
    <StateView
      loading={isLoading || !isError}
      skeletonRows={2}
      error={isError}
      errorLabel="No se pudo cargar la venta de este pedido."
      onRetry={() => void refetch()}
    />
  );
}

/** Moves the sale on that the order became. */
function SaleActions({ order }: { order: OnlineOrder }) {
  const { convertedToPosOrderId: saleId } = order;
  // Null means that only the buttons show. Since one value covers the cancel form and the sheets,
  // opening one replaces the other.
  const [open, setOpen] = useState<OnlineOrderAction | null>(null);
  const client = useQueryClient();
  const { needsCourier, hasReachedCustomer } = useOrderCourier(order);
  const progress = useOnlineOrderProgress(saleId, hasReachedCustomer);
  const now = useMinute();
  const canValidate = useCan('ONLINE_ORDER_VALIDATE');
  // If the sale is for others to charge, canSell turns false even with the permission, and the
  // plan is made without that right. ChargedByOthers below gets the same value while a balance is
  // due.
  const others = useChargedByOthers(useOrder(saleId).data?.waiterId);
  const canSell = useCan('POS_CREATE_ORDER') && !others;
  const canRefund = useCan('POS_REFUND');
  const rights = { canValidate, canSell, canRefund };
  // The plan only names the actions. Main is drawn as the large button below, and the rest go to
  // SecondaryActions, which reports taps to takeUp.
  const { main, others: rest } = acceptedPlan(order, { ...progress, needsCourier }, rights, now);
  const charge = `Cobrar ${formatCLP(progress.balanceDue)}`;

  // Completing needs no further input and runs at once. Other actions first open their form or
  // sheet, which does the work.
  function takeUp(action: OnlineOrderAction) {
    if (action === 'complete') void progress.complete();
    else setOpen(action);
  }

  // Looks at the status of the sale and not at the answer to the cancel request, so it also holds
  // when the request went through but its answer was lost. A sale cancelled elsewhere while the
  // form is closed does not start the search for owed cards.
  const isCancelled = open === 'cancel' && progress.posStatus === 'CANCELLED';
  useEffect(() => {
    if (isCancelled && saleId) void lookForOwedCards(saleId);
  }, [isCancelled, saleId]);

  // An attempt without an answer may have cancelled it, or a colleague charged it: nothing is left to confirm.
  if (open === 'cancel' && progress.canCancel) {
    // The form takes the place of all the buttons, so nothing else can be started meanwhile. This
    // return has to stay below the hooks, which must run in the same order on every render. Once
    // canCancel turns false, the normal view comes back although open is still "cancel", as no
    // sheet there answers to that value.
    return (
      <>
        {saleId ? <PaidOnWebNote orderId={saleId} /> : null}
        {saleId ? <CourierNote orderId={saleId} /> : null}
        <ReasonForm
          label="Motivo de la cancelación"
          placeholder="Ej. sin stock, el cliente se arrepintió…"
          confirmLabel="Confirmar cancelación"
          loading={progress.isPending}
          onBack={() => setOpen(null)}
          onConfirm={(reason) => void progress.cancel(reason)}
        />
      </>
    );
  }
  // Sheets sit next to the buttons instead of replacing them, and each needs a saleId. A balance
  // of 0 hides the note about who charges the sale.
  return (
    <>
      {main === 'advance' ? (
        <Button
          title={progress.nextLabel ?? ''}
          loading={progress.isPending}
          onPress={() => void progress.advance()}
        />
      ) : null}
      {main === 'complete' ? (
        <Button
          title="Completar venta"
          loading={progress.isPending}
          onPress={() => void progress.complete()}
        />
      ) : null}
      {main === 'charge' ? <Button title={charge} onPress={() => setOpen('charge')} /> : null}
      {progress.balanceDue ? <ChargedByOthers others={others} /> : null}
      <SecondaryActions order={order} actions={rest} chargeTitle={charge} onPress={takeUp} />
      <SaleState label={progress.currentLabel} isClosed={progress.isClosed} />
      {open === 'charge' && saleId ? (
        <ChargeOnlineOrderSheet posOrderId={saleId} onClose={() => setOpen(null)} />
      ) : null}
      {open === 'assign-courier' && saleId ? (
        <AssignCourierSheet
          posOrderId={saleId}
          orderLabel={onlineOrderLabel(order)}
          onAssigned={() => {}}
          onClose={() => setOpen(null)}
        />
      ) : null}
      {open === 'refund' && saleId ? (
        <RefundSheet
          orderId={saleId}
          onRefunded={() => refresh(client, ooKeys.all)}
          onClose={() => setOpen(null)}
        />
      ) : null}
    </>
  );
}

type SaleStateProps = { label: string | null; isClosed: boolean };

function SaleState({ label, isClosed }: SaleStateProps) {
  // Without a label there is no state to tell, so not even an empty line is announced.
  if (!label) return null;
  return (
    <Text variant="caption" tone="faint" aria-live="polite" style={styles.state}>
      {isClosed
        ? `La venta de este pedido ya está ${label.toLowerCase()}: no queda estado por mover.`
        : `Ahora: ${label}`}
    </Text>
  );
}

const styles = StyleSheet.create({ state: { textAlign: 'center' } });
