import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { MayBePaidNote } from '@/domain/orders/online/PaidOnWebNote';
import { balanceDue } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { PaidDeposits } from '@/domain/room/reservations/PaidDeposits';
import { NameDebtNote } from '@/domain/room/tables/NameDebtNote';
import type { DiningTable, SettleTableResult } from '@/domain/room/tables/types';
import { ChargeAction } from '@/features/checkout/ChargeAction';
import { CheckoutSheet } from '@/features/checkout/CheckoutSheet';
import { OtherSumNote } from '@/features/checkout/OtherSumNote';
import { Callout, Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { OrdersToAccept } from '../qr-orders/OrdersToAccept';
import { SettleTableForm } from './SettleTableForm';
import { useTableCharge } from './useTableCharge';

type SettleTableSheetProps = {
  table: DiningTable;
  /** The tables joined to it. */
  joined: readonly DiningTable[];
  /** What is open at all of them, without the divided orders. */
  orders: readonly PosOrder[];
  /** Those have to be charged in their parts. */
  divided: readonly PosOrder[];
  /** Leaves for those of one order. */
  onShowParts: (orderId: string) => void;
  onSettled: () => void;
  onClose: () => void;
};

/** One payment for all that a table owes. Draw it while it is open. */
export function SettleTableSheet(props: SettleTableSheetProps) {
  const charge = useTableCharge(props);
  const { account, failed, problem, isCharging } = charge;
  const accounts = `${account.length} ${account.length === 1 ? 'cuenta' : 'cuentas'} en un solo pago`;
  const { isLow } = useBreakpoint();
  /** On a turned phone, a footer that grows covers the ways to pay. */
  const notes = (
    <>
      <PaidDeposits
        isBrief
        orders={props.orders}
        wayOff="Para descontarlo, cobrá pedido por pedido."
      />
      <MayBePaidNote orders={account} />
      <NameDebtNote orders={account} style={styles.centered} />
      {charge.isPricing ? null : (
        <OtherSumNote
          accounts={account.map((order) => ({
            id: order.id,
            label: orderLabel(order),
            due: balanceDue(order.total, order.amountPaid),
            paid: Number(order.amountPaid ?? 0),
          }))}
          pressed={charge.pressed}
        />
      )}
    </>
  );
  return (
    <CheckoutSheet
      title={`Cobrar mesa ${props.table.code}`}
      description={accounts}
      figure={formatCLP(charge.total)}
      // Whoever left meanwhile would not hear whether it was paid, and might charge it again.
      onClose={() => !isCharging && props.onClose()}
      footer={
        <>
          {/* Read late, they move nothing that somebody is about to press. */}
          {isLow ? null : notes}
          <ChargeAction
            alert={
              problem && (
                <Text role="alert" tone="danger" style={styles.centered}>
                  {problem}
                </Text>
              )
            }
            tender={charge.tender}
            total={charge.total}
            title={charge.missing ?? `Cobrar todo · ${formatCLP(charge.total)}`}
            due={charge.due}
            waiterId={charge.waiterId}
            largestBill={charge.largestBill}
            loading={isCharging}
            disabled={!charge.canCharge}
            problem={charge.tender.tipProblem}
            onPress={() => void charge.charge()}
          />
        </>
      }
    >
      <OrdersToAccept table={props.table} />
      {props.divided.map((order) => (
        <Callout
          key={order.id}
          title={`La ${orderLabel(order)} está dividida`}
          description="Se cobra por partes, así que no entra en este pago."
          action={{
            label: `Ver las partes de la ${orderLabel(order)}`,
            onPress: () => !isCharging && props.onShowParts(order.id),
          }}
        />
      ))}
      {failed.length > 0 ? (
        <FailedOrders failed={failed} orders={account} begun={charge.begun} />
      ) : null}
      <SettleTableForm charge={charge} notes={isLow ? notes : null} />
    </CheckoutSheet>
  );
}

const HAS_BEGUN = 'Tiene otro cobro a medias: cobrala por separado.';

type FailedOrdersProps = {
  failed: SettleTableResult['failed'];
  orders: readonly PosOrder[];
  begun: ReturnType<typeof useTableCharge>['begun'];
};

function FailedOrders({ failed, orders, begun }: FailedOrdersProps) {
  /** The service may take nothing in place of a payment that was begun, and call that too much. */
  const reasonOf = ({ orderId, message }: SettleTableResult['failed'][number]) =>
    begun.some((one) => one.orderId === orderId) ? HAS_BEGUN : message;
  const labelOf = (id: string) =>
    orderLabel(orders.find((order) => order.id === id) ?? { id, orderNumber: null });
  return (
    <View role="alert">
      <Callout variant="warning" title={`Quedaron ${failed.length} sin cobrar`}>
        {failed.map((one) => (
          <Text key={one.orderId} variant="caption">
            {[labelOf(one.orderId), reasonOf(one)].filter(Boolean).join(' · ')}
          </Text>
        ))}
        <Text variant="caption" tone="muted">
          Las que sí se cobraron ya están pagadas. Reintentá sólo estas.
        </Text>
      </Callout>
    </View>
  );
}

const styles = StyleSheet.create({
  centered: { textAlign: 'center' },
});
