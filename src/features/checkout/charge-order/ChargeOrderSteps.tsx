/*
 * Draws the sheet that charges an order the server already has, or one part of it, and afterwards
 * the confirmation that it is paid. The object from useChargeOrder is the shared state: the form,
 * the footer's button and the sheet for several tenders read the same tender and sums from it. It
 * is handed finish, which shows the confirmation for a whole order but gives a part straight back
 * to the caller. The sheet for several tenders skips finish and goes to the confirmation directly.
 * Which sheet lies on top, if one does, is kept here in upper.
 */
import CircleCheck from 'lucide-react-native/icons/circle-check';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { CourierCollectsNote } from '@/domain/orders/couriers/CourierNote';
import { MayBePaidNote } from '@/domain/orders/online/PaidOnWebNote';
import { orderLabel } from '@/domain/orders/orderLabels';
import { PaidDepositsOfOrder } from '@/domain/room/reservations/PaidDeposits';
import { endCheckIn } from '@/domain/room/tables/checkInOrder';
import { DebtNotesOfOrder } from '@/domain/room/tables/DebtNotes';
import { useTableCode } from '@/domain/room/tables/tableQueries';
import { accountTitle } from '@/domain/sales/cart/accountName';
import { changeToCount, endLastChange, tellCharged } from '@/domain/sales/checkout/end/tellCharged';
import { PaymentToComeNote } from '@/domain/sales/offline-queue/decisions/PaymentToComeNote';
import { noteChangeGiven } from '@/domain/sales/payments/changeGiven';
import { IssueDteButton } from '@/features/order-detail/tax-documents/IssueDteButton';
import { PrintKitchenTicketButton } from '@/printing/kitchen-tickets/PrintKitchenTicketButton';
import { PrintReceiptButton } from '@/printing/receipts/PrintReceiptButton';
import { printPaidReceipt } from '@/printing/receipts/paidReceipt';
import { Button, PosBottomSheet, ScanCameraSheet, Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { colors, space } from '@/ui/tokens';
import { ChargeAction } from '../ChargeAction';
import { CheckoutSheet, useIsTight } from '../CheckoutSheet';
import { OtherSumNote } from '../OtherSumNote';
import { captionBesideTitle } from './chargeCaption';
import { ChargeOrderForm } from './components/ChargeOrderForm';
import { SplitAccountSheet } from './SplitAccountSheet';
import { type OrderToCharge, useChargeOrder } from './useChargeOrder';
import { useOthersAtWork } from './useOthersAtWork';

/**
 * Without splitId the whole order is charged. close() calls onClose and belongs to the time before
 * payment; every way out of the confirmation calls onDone instead.
 */
type ChargeOrderStepsProps = {
  /**
   * Its id is that of the whole order even when a part is charged: receipt, check-in and notes all
   * go by it.
   */
  order: OrderToCharge;
  /** Charges this part of the order only. */
  splitId?: string;
  /** Leaves that part to the end, when several tenders can pay it. */
  onLeaveToBalance?: () => void;
  /** The order turns out to be divided: shows its parts instead. */
  onDivided?: () => void;
  /** Nothing was charged. */
  onClose: () => void;
  /** It is paid. After a whole order, the cashier has seen so: keep the sheet until then. */
  onDone: () => void;
};

export function ChargeOrderSteps({
  order,
  splitId,
  onLeaveToBalance,
  onDivided,
  onClose,
  onDone,
}: ChargeOrderStepsProps) {
  // Null as long as the charge is open; once set, the confirmation replaces the form. Nothing here
  // sets it back: the key in ChargeOrderSheet mounts a fresh component for another order or part.
  const [paid, setPaid] = useState<{ total: number; cash: number } | null>(null);
  // Neither call is awaited, so a slow printer does not hold back the confirmation or onDone. It
  // runs after each paid part as well.
  function endCharge() {
    void printPaidReceipt(order.id);
    void endCheckIn(order.id);
  }
  // Reached from finish for a whole order, and from the split sheet, which passes 0 as cash.
  function showPaid(total: number, cash: number) {
    endLastChange();
    setPaid({ total, cash });
    endCharge();
  }
  function finish(total: number, cash: number) {
    // Stands before the branch because a part can be paid in cash just like a whole order.
    noteChangeGiven(order.id, total, cash);
    // A whole order stops here and leaves onDone to the buttons of the confirmation. A part goes
    // on and calls onDone at once.
    if (!splitId) return showPaid(total, cash);
    endCharge();
    // Its caller shows that it is paid, but not what goes back.
    if (changeToCount(total, cash)) tellCharged({ amount: total, tip: 0, cash });
    else endLastChange();
    onDone();
  }
  // Has to come before useOthersAtWork, which reads the sums and the busy flags from it.
  const charge = useChargeOrder(order, splitId, finish, onDivided);
  const [upper, setUpper] = useState<'split' | 'scanner' | null>(null);
  // An open split sheet counts as busy, an open scanner does not: that one only fills in a gift
  // card code.
  useOthersAtWork(charge.split.sale, {
    base: charge.base,
    isBusy: charge.isPricing || charge.isCharging || paid !== null || upper === 'split',
    tell: charge.tellOfOthers,
  });
  // An order number that is undefined becomes null, while any other value, 0 included, stays as it
  // is.
  const numbered = { ...order, orderNumber: order.orderNumber ?? null };
  const label = orderLabel(numbered);
  // The code reaches the title only when the order has no name; an empty name counts as none. The
  // hook runs either way, since React forbids calling it conditionally.
  const tableCode = useTableCode(order.tableId);
  // The title of a phone's sheet has no room for both.
  const title = accountTitle(numbered, order.orderName ? null : tableCode);
  // On a tight screen the sum moves into the sheet's header as its figure. ChargeOrderForm asks
  // the same hook and leaves its large sum out, so that the two must keep agreeing.
  const isTight = useIsTight();
  const { isLow } = useBreakpoint();

  // This early return has to stay below all the hooks, because React needs the same ones in the
  // same order on each render.
  if (paid !== null) {
    const change = changeToCount(paid.total, paid.cash);
    return (
      <PosBottomSheet visible title={`Cobrado ${title}`} onClose={onDone}>
        <View accessible role="alert" style={styles.charged}>
          <CircleCheck size={48} color={colors.success} />
          {change ? <Text variant="heading">{change.text}</Text> : null}
          <Text style={styles.centered}>Orden cobrada por {formatCLP(paid.total)}.</Text>
        </View>
        <PrintReceiptButton orderId={order.id} />
        <PrintKitchenTicketButton orderId={order.id} />
        <IssueDteButton orderId={order.id} orderStatus="COMPLETED" />
        <Button title="Listo" variant="ghost" onPress={onDone} />
      </PosBottomSheet>
    );
  }
  // Whoever left meanwhile would not hear whether it was paid, and might charge it again.
  function close() {
    if (charge.isCharging) return;
    // Not awaited, so the sheet closes without waiting for what leaving still has to do.
    void charge.leave();
    onClose();
  }
  /** On a turned phone, a footer that grows covers the ways to pay. */
  const otherSum = charge.isPricing ? null : (
    <OtherSumNote accounts={[charge.account]} pressed={charge.pressed} />
  );
  // Built once and placed once: inside the form on a low screen, in the footer otherwise. The note
  // on another sum comes first in the form and last in the footer, next to the button it concerns.
  const notes = (
    <>
      {isLow ? otherSum : null}
      <PaidDepositsOfOrder orderId={order.id} />
      <MayBePaidNote orders={[order]} />
      <CourierCollectsNote order={order} />
      <DebtNotesOfOrder orderId={order.id} part={splitId ? Number(order.total) : undefined} />
      {isLow ? null : otherSum}
    </>
  );
  // Scanned text is trimmed and put in capitals, so " ab12 " is entered as "AB12". The code is
  // only filled in here, and true is answered for each text.
  async function takeGiftCard(text: string) {
    charge.tender.setGiftCardCode(text.trim().toUpperCase());
    return true;
  }
  // "Pasar al saldo" depends on the caller: without onLeaveToBalance neither the hint nor the
  // button appears. With it, a gift card that is too small brings both, and a split in the way
  // brings the button alone.
  return (
    <CheckoutSheet
      title={splitId ? `Cobrar parte · ${title}` : `Cobrar ${title}`}
      description={isTight ? captionBesideTitle(charge, splitId !== undefined) : undefined}
      figure={isTight ? formatCLP(charge.total) : undefined}
      onClose={close}
      footer={
        <>
          {/* Read late, they move nothing that somebody is about to press. */}
          {isLow ? null : notes}
          {charge.isCardTooSmall && onLeaveToBalance ? (
            <Text variant="caption" tone="muted" style={styles.centered}>
              Una parte se paga con un solo medio. Si la pasás al saldo, al final se cobra con la
              gift card y otro medio.
            </Text>
          ) : null}
          {(charge.isCardTooSmall || charge.split.inTheWay) && onLeaveToBalance ? (
            <Button title="Pasar al saldo" variant="secondary" onPress={onLeaveToBalance} />
          ) : null}
          <ChargeAction
            alert={
              charge.problem && (
                <Text role="alert" tone="danger" style={styles.centered}>
                  {charge.problem}
                </Text>
              )
            }
            tender={charge.tender}
            total={charge.total}
            missing={charge.missing}
            title={charge.tender.selected ? `Cobrar · ${formatCLP(charge.total)}` : 'Cobrar'}
            due={charge.due}
            waiterId={charge.waiterId}
            loading={charge.isCharging}
            disabled={!charge.canCharge}
            problem={charge.tender.tipProblem}
            onPress={() => void charge.charge()}
          />
        </>
      }
      sheets={
        <>
          {upper === 'split' && (
            <SplitAccountSheet
              {...charge.split}
              onClose={() => {
                // Closing the split sheet returns to this one, which stays open because the
                // account is not fully paid. From here on the split no longer counts as busy.
                setUpper(null);
                void charge.leaveSplit();
              }}
              onDone={(total) => showPaid(total, 0)}
            />
          )}
          <ScanCameraSheet
            visible={upper === 'scanner'}
            onClose={() => setUpper(null)}
            onScan={takeGiftCard}
          />
        </>
      }
    >
      <PaymentToComeNote orderId={order.id} orderName={charge.orderName} />
      <ChargeOrderForm
        charge={charge}
        label={label}
        isPart={splitId !== undefined}
        notes={isLow ? notes : null}
        onSplit={() => setUpper('split')}
        onScanGiftCard={() => setUpper('scanner')}
      />
    </CheckoutSheet>
  );
}

const styles = StyleSheet.create({
  charged: { alignItems: 'center', gap: space.md },
  centered: { textAlign: 'center' },
});
