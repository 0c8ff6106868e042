/*
 * Draws the actions, notes and sheets that belong to one order. Facts about the order are turned
 * into a layout saying which actions appear, and separate specs say what they do. `OrderActionBar`
 * joins the two and hands back a bar and a menu. Those are combined with the notes and the open
 * sheet, then passed to `children`, which decides where each half goes.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useLasts } from '@/core/timing/useLasts';
import { isPaid } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { DebtNotes } from '@/domain/room/tables/DebtNotes';
import { ChargedByOthers } from '@/domain/sales/payments/blocks/ChargedByOthers';
import { sheetOnDemand, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { buildOrderActions } from './actions/buildOrderActions';
import { DELIVERY_STATUS_LABEL } from './actions/deliveryStatusLabel';
import { OrderActionBar } from './actions/OrderActionBar';
import type { OpenOrderSheet } from './actions/openOrderSheet';
import { useOrderActionSpecs } from './actions/useOrderActionSpecs';
import { PATIENCE_MS, useOrderFacts } from './actions/useOrderFacts';
import { OwedAgainNote } from './refund/OwedAgainNote';

/**
 * The sheet's module is imported on demand, so an order can be shown without loading it first.
 */
const OrderActionSheet = sheetOnDemand(
  async () => (await import('./actions/OrderActionSheet')).OrderActionSheet,
);

/**
 * Completes the "Reparto:" line when there is no delivery to read a status from but the facts say
 * that the trip is unknown. A known delivery takes precedence.
 */
const UNKNOWN_TRIP = 'no pudimos ver si alguien lo tiene';

type OrderDetailActionsProps = {
  order: PosOrder;
  /** Something was done to the order, which has to be read again. */
  onChanged: () => void;
  /** Takes the place of going to the terminal's own screen. */
  onGoToTerminal?: () => void;
  /** Hears when the menu or one of the sheets opens, and when it closes. */
  onSheetToggle?: (isOpen: boolean) => void;
  /** Places the bar and the sheets, such as inside another sheet. */
  children?: (bar: ReactNode, sheets: ReactNode) => ReactNode;
};

/** Everything that can be done with one order. Keep it drawn while one of its sheets is open. */
export function OrderDetailActions({
  order,
  onChanged,
  onGoToTerminal,
  onSheetToggle,
  children = inSequence,
}: OrderDetailActionsProps) {
  // A single value, so one sheet at most is open at a time and opening another replaces it. Null
  // means that none is open.
  const [sheet, setSheet] = useState<OpenOrderSheet | null>(null);
  const { facts, delivery, note, isWaiting, chargedByOthers } = useOrderFacts(order);
  // The strict comparison turns an undefined fact into a plain false. The result only governs the
  // note about checking for a split bill, not the buttons.
  const isUnverified = useLasts(facts.mayBeChargeable === true, PATIENCE_MS);
  // Open and close sheets through here and not through `setSheet`, or the parent isn't told. Going
  // straight from one sheet to another reports true again, without a false in between.
  function show(next: OpenOrderSheet | null) {
    setSheet(next);
    onSheetToggle?.(next !== null);
  }
  const specs = useOrderActionSpecs({
    order,
    delivery,
    hasLiveSplits: facts.hasLiveSplits,
    onOpen: show,
    onChanged,
    onGoToTerminal,
  });
  // `layout.primary` also picks the notes: debts are mentioned when it is 'charge', and the hint
  // about handing over at the till appears only when there is no primary action. A paid order in
  // an AWAITING_ status that still has a primary action therefore gets no hint.
  const layout = buildOrderActions(facts);
  // Only the till completes it, with its customer there.
  const isHandedOverAtTill = order.status.startsWith('AWAITING_') && isPaid(order);
  // The menu reports to the same listener as the sheets, so a parent hears both through one
  // callback and can't tell them apart. The sheet and the menu are passed apart from the bar,
  // which lets a parent that is itself a sheet place them outside its own content.
  return (
    <OrderActionBar layout={layout} specs={specs} note={note} onMenuToggle={onSheetToggle}>
      {(bar, menu) =>
        children(
          <>
            {delivery || facts.isTripUnknown ? (
              <Text variant="caption" tone="muted" style={styles.note}>
                {`Reparto: ${delivery ? (DELIVERY_STATUS_LABEL[delivery.status] ?? '') : UNKNOWN_TRIP}`}
              </Text>
            ) : null}
            {isWaiting ? (
              <Text variant="caption" tone="muted" style={styles.note}>
                Espera revisión: llega a la cocina cuando alguien la envíe.
              </Text>
            ) : null}
            {isHandedOverAtTill && !layout.primary ? (
              <Text variant="caption" tone="muted" style={styles.note}>
                Ya está pagada. Cuando el cliente la reciba, escaneá su código en el terminal, o usá
                ahí “Buscar orden” en las acciones rápidas.
              </Text>
            ) : null}
            {isUnverified ? (
              <Text variant="caption" tone="muted" aria-live="polite" style={styles.note}>
                Verificando si la cuenta está dividida…
              </Text>
            ) : null}
            {layout.primary === 'charge' ? (
              <>
                <OwedAgainNote order={order} onAnswer={() => show({ name: 'refund' })} />
                <DebtNotes order={order} style={styles.note} />
              </>
            ) : null}
            <ChargedByOthers others={chargedByOthers} style={styles.note} />
            {bar}
          </>,
          <>
            {sheet ? (
              <OrderActionSheet
                order={order}
                sheet={sheet}
                onOpen={show}
                onClose={() => show(null)}
                onChanged={onChanged}
              />
            ) : null}
            {menu}
          </>,
        )
      }
    </OrderActionBar>
  );
}

/**
 * The default for `children`, putting the sheets right after the bar. It may be declared below the
 * component because the default is looked up when the component renders, by which time the module
 * has finished loading.
 */
const inSequence = (bar: ReactNode, sheets: ReactNode) => (
  <>
    {bar}
    {sheets}
  </>
);

/** Right above the buttons. */
const styles = StyleSheet.create({ note: { marginBottom: space.xs } });
