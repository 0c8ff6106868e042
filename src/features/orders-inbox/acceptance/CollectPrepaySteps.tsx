/*
 * Takes one open order through two stages: first the sum, the payment methods and the charge
 * button, then, as soon as the flow holds a collected result, what was paid and a way to print the
 * receipt. useCollectPrepayFlow keeps the state of both, and what is drawn here follows from it.
 * The stages are separate returns, so the button that charges is gone once the order is known to
 * be paid. The sheet cannot be closed while a charge is pending.
 */
import { formatCLP } from '@/core/money/money';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { useOrder } from '@/domain/orders/orderQueries';
import { PaidDepositsOfQrOrder } from '@/domain/room/reservations/PaidDeposits';
import { isSameSum } from '@/domain/sales/checkout/payment/refuseOtherTotal';
import { ChargeAmountHero } from '@/domain/sales/payments/blocks/ChargeAmountHero';
import { OthersChargeNote } from '@/domain/sales/payments/blocks/OthersChargeNote';
import { useWhoCharges } from '@/domain/sales/payments/useWhoCharges';
import { ChargeButton } from '@/features/checkout/ChargeButton';
import { ChargeHint } from '@/features/checkout/ChargeHint';
import { PrintReceiptButton } from '@/printing/receipts/PrintReceiptButton';
import { Button, Callout, PosBottomSheet, SheetFooter, Text } from '@/ui';
import { UnservedNote } from '../online/UnservedNote';
import { useUnserved } from '../online/useUnserved';
import { PaidAlreadyNote } from './PaidAlreadyNote';
import { PrepayMethods } from './PrepayMethods';
import { UnheardPrepayNote } from './UnheardPrepayNote';
import { useCollectPrepayFlow } from './useCollectPrepayFlow';

type CollectPrepayStepsProps = {
  order: OnlineOrder;
  onClose: () => void;
  /** It is paid and in the kitchen. The sheet stays until the cashier has seen so. */
  onCollected?: () => void;
};

export function CollectPrepaySteps({
  order: opened,
  onClose,
  onCollected,
}: CollectPrepayStepsProps) {
  // The flow may hand back a newer order than the one opened, with another total. Name, title,
  // button and due sum are all read from that one; taking any of them from the prop could show one
  // sum and charge another.
  const flow = useCollectPrepayFlow(opened, onCollected);
  const { order } = flow;
  // It may turn out to be paid under a finger that is about to charge it.
  const isNew = useChangedJustNow(flow.collected !== null);
  const unserved = useUnserved([order]);
  const name = order.shortCode ? `#${order.shortCode}` : 'pedido';
  const total = formatCLP(order.total);
  // Any answer but null only turns the button secondary. It does not disable it, so this person
  // can still charge.
  const isLeftToOthers = useWhoCharges()({ amount: Number(order.total) }) !== null;
  const { data: sale } = useOrder(flow.collected?.posOrderId);
  // Compares what was booked with what the sheet shows. If the table doubled an order of 10000
  // while the payment was on its way, the sale says 20000 and the callout names that sum. Until
  // the sale is loaded, there is no warning.
  const isOtherSum = sale && !isSameSum(Number(sale.total), Number(order.total));

  if (flow.collected) {
    const printed = flow.collected.isPrintedHere
      ? ' y la comanda salió por la impresora de este equipo'
      : '';
    return (
      <PosBottomSheet visible title={`Cobrado ${name}`} onClose={onClose}>
        <Text>{`Cobrado ${total}. El pedido ya está en preparación${printed}.`}</Text>
        {flow.collected.isReadAgain ? (
          <PaidAlreadyNote
            posOrderId={flow.collected.posOrderId}
            methods={flow.methods}
            chosenId={flow.selectedId}
          />
        ) : null}
        {isOtherSum ? (
          <Callout
            variant="warning"
            title={`Quedaron registrados ${formatCLP(sale.total)}`}
            description="El pedido cambió mientras cobrabas. Revisá la diferencia con el cliente."
          />
        ) : null}
        <PrintReceiptButton orderId={flow.collected.posOrderId} />
        <Button title="Listo" variant="ghost" disabled={isNew} onPress={onClose} />
      </PosBottomSheet>
    );
  }
  // The charging stage. The button needs a chosen method and nothing missing in its tender. An
  // error of this attempt takes the place of the note on an earlier unheard payment, so that the
  // two do not give advice on the same money side by side.
  return (
    <PosBottomSheet
      visible
      title={`Cobrar ${name}`}
      // Whoever left meanwhile would not hear whether it was paid.
      onClose={() => !flow.isPending && onClose()}
      footer={
        <SheetFooter>
          {/* Read late, it moves nothing that somebody is about to press. */}
          <PaidDepositsOfQrOrder tableCode={order.tableCode} createdAt={order.createdAt} />
          {flow.error ? (
            <Text role="alert" tone="danger">
              {flow.error}
            </Text>
          ) : null}
          <ChargeHint missing={flow.missing} isCharging={false} />
          <ChargeButton
            title={`Cobrar ${total}`}
            variant={isLeftToOthers ? 'secondary' : 'primary'}
            due={Number(order.total)}
            loading={flow.isPending}
            disabled={!flow.selectedId || flow.missing !== null}
            onPress={flow.collect}
          />
        </SheetFooter>
      }
    >
      <ChargeAmountHero boxed caption={`Pedido ${name} · a cobrar`} amount={Number(order.total)} />
      <Text variant="caption" tone="muted">
        Al cobrar, el pedido entra a cocina y sale la comanda. Es una sola acción: no queda cobrado
        sin entrar, ni entra sin cobrar.
      </Text>
      {flow.error ? null : <UnheardPrepayNote unheard={flow.unheard} />}
      <OthersChargeNote amount={Number(order.total)} />
      <PrepayMethods flow={flow} />
      <UnservedNote names={unserved.namesIn(order)} />
    </PosBottomSheet>
  );
}
