/*
 * Divides an order among people by its products, then charges the parts one by one.
 * `useSplitByItemState` reads the division and names the view: drawing the parts, charging them,
 * or a notice why the order can't be divided. This component picks header, body and footer to
 * match, and opens `ChargeOrderSheet` on top for the part being charged. Changes go out through
 * `onChanged`, and the caller has to pass the fresh order back in.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { balanceDue } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { OthersChargeNote } from '@/domain/sales/payments/blocks/OthersChargeNote';
import { useChargedByOthers } from '@/domain/sales/payments/useChargedByOthers';
import { ChargeOrderSheet } from '@/features/checkout/charge-order/ChargeOrderSheet';
import { OtherSumNote } from '@/features/checkout/OtherSumNote';
import { FormSheet, SheetFooter, StateView } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { space } from '@/ui/tokens';
import { AlreadyPaidNotice, SingleLineNotice } from './components/NotDivisible';
import { SplitChargeFooter } from './components/SplitChargeFooter';
import { SplitChargeHeader } from './components/SplitChargeHeader';
import { SplitChargeList } from './components/SplitChargeList';
import { SplitDrawingFooter } from './components/SplitDrawingFooter';
import { SplitDrawingList } from './components/SplitDrawingList';
import { SplitPartsBar } from './components/SplitPartsBar';
import { useSplitByItemState } from './useSplitByItemState';

type SplitByItemProps = {
  /** As the server has it now: pass on what is read again after `onChanged`. */
  order: PosOrder;
  onClose: () => void;
  /** The order was divided, is whole again, or one of its parts is paid. */
  onChanged: () => void;
  /** Closes this sheet and charges what is left of the order. */
  onGoToCharge?: () => void;
};

export function SplitByItem({ order, onClose, onChanged, ...props }: SplitByItemProps) {
  // While this is set, nobody gets on to the balance from here: `onGoToCharge` is dropped for
  // every child, and `mayCharge` further down is false.
  const others = useChargedByOthers(order.waiterId);
  const onGoToCharge = others ? undefined : props.onGoToCharge;
  const { view, splits, drawing, charges, readAgain } = useSplitByItemState(order, onChanged);
  const due = balanceDue(order.total, order.amountPaid);
  // `useState` without its setter keeps what was due when the sheet opened, while `due` follows
  // the order. `OtherSumNote` gets both, so the two can be told apart when the sum changes during
  // the drawing.
  const [pressed] = useState(due);
  const { isLow } = useBreakpoint();
  const { charging } = charges;
  const isDrawing = view === 'drawing';
  const isCharging = view === 'charging';

  // In the other views, such as loading, error or the notices, this and `footer` are false. The
  // checks below then leave the slots of the sheet empty.
  const header =
    (isDrawing && <SplitPartsBar drawing={drawing} />) ||
    (isCharging && <SplitChargeHeader summary={charges.summary} />);
  const footer =
    (isDrawing && <SplitDrawingFooter drawing={drawing} />) ||
    (isCharging && <SplitChargeFooter charges={charges} />);

  // The charge sheet gets the order with its total replaced by that of the part, and `splitId` to
  // say which part it is. Without the replaced total it would start from the whole order's sum.
  // `charging` is passed back to the handlers, so they act on the part for which the sheet was
  // opened.
  return (
    <FormSheet
      title="Dividir por ítems"
      description={
        isCharging ? 'Cobrá cada parte por separado' : 'Elegí una persona y asignale sus productos'
      }
      fullScreen={view !== 'single-line' && view !== 'already-paid'}
      onClose={onClose}
      headerAccessory={header && !isLow ? <View style={styles.margins}>{header}</View> : undefined}
      footer={
        footer &&
        !isLow && (
          <View style={styles.margins}>
            <SheetFooter>{footer}</SheetFooter>
          </View>
        )
      }
      sheets={
        charging && (
          <ChargeOrderSheet
            order={{ ...order, total: charging.total }}
            splitId={charging.id}
            onLeaveToBalance={() => charges.leaveToBalance(charging)}
            onClose={charges.closeCharge}
            onDone={() => charges.finishCharge(charging)}
          />
        )
      }
    >
      {/* Fixed above and below the lines, they would leave a turned phone no room for them. */}
      {isLow ? header : null}
      {isDrawing ? null : <OthersChargeNote amount={0} waiterId={order.waiterId} />}
      <StateView
        loading={view === 'loading'}
        error={view === 'error'}
        errorLabel="No se pudo verificar la división. Actualizá antes de continuar."
        onRetry={readAgain}
      >
        {view === 'single-line' ? <SingleLineNotice onGoToCharge={onGoToCharge} /> : null}
        {view === 'already-paid' ? (
          <AlreadyPaidNotice amountPaid={order.amountPaid} due={due} onGoToCharge={onGoToCharge} />
        ) : null}
        {isDrawing ? (
          <>
            <OtherSumNote accounts={[{ id: order.id, due, paid: 0 }]} pressed={pressed} />
            <SplitDrawingList items={order.items} drawing={drawing} />
          </>
        ) : null}
        {isCharging ? (
          <SplitChargeList
            items={order.items}
            splits={splits}
            charges={charges}
            mayCharge={others === null}
            onGoToCharge={onGoToCharge}
          />
        ) : null}
      </StateView>
      {isLow ? footer : null}
    </FormSheet>
  );
}

const styles = StyleSheet.create({
  margins: { paddingHorizontal: space.lg },
});
