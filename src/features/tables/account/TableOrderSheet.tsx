import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useCurrentUser } from '@/core/session/currentUserStore';
import { useLasts } from '@/core/timing/useLasts';
import { canOrderMore } from '@/domain/orders/orderActions';
import { useOrder } from '@/domain/orders/orderQueries';
import type { PosOrder } from '@/domain/orders/types';
import { PaidDeposits } from '@/domain/room/reservations/PaidDeposits';
import { PartyNotes } from '@/domain/room/reservations/PartyNotes';
import { owedOrders } from '@/domain/room/tables/accountTotal';
import { joinedText } from '@/domain/room/tables/joinedTables';
import type { DiningTable } from '@/domain/room/tables/types';
import { usePromotionsOnOpening } from '@/domain/sales/discounts/usePromotionsOnOpening';
import { useIsOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { useDividedIds } from '@/domain/sales/order-splits/splitQueries';
import { useChargedByOthers } from '@/domain/sales/payments/useChargedByOthers';
import { UnsentOrders } from '@/features/alerts/UnsentOrders';
import { CheckoutSheet } from '@/features/checkout/CheckoutSheet';
import { useAddItems } from '@/features/order-detail/actions/useAddItems';
import { OrderDetailActions } from '@/features/order-detail/OrderDetailActions';
import { SplitByItemSheet } from '@/features/order-detail/SplitByItemSheet';
import { Button, Callout, StateView } from '@/ui';
import { space } from '@/ui/tokens';
import { OrdersToAccept } from '../qr-orders/OrdersToAccept';
import { SettleTableSheet } from './SettleTableSheet';
import { TableAccount } from './TableAccount';
import { TableOrderLines } from './TableOrderLines';
import { noteOwnChange, useAccountEnd } from './useAccountEnd';

type TableOrderSheetProps = {
  /** Once it is gone, the sheet goes on with what it had. */
  table: DiningTable | undefined;
  /** The tables joined to it. */
  joined: readonly DiningTable[];
  /** What is open at all of them, the oldest first. */
  openOrders: readonly PosOrder[];
  onClose: () => void;
  onChanged: () => void;
  onGoToTerminal: () => void;
};

/** What is open at a table, one order at a time, and all of it in one payment. */
export function TableOrderSheet({ table: current, ...props }: TableOrderSheetProps) {
  const [table, setTable] = useState(current);
  if (current && current !== table) setTable(current);
  return table ? <TableOrders table={table} {...props} /> : null;
}

/** After that, people can ask again. What they wait for is shown all the same. */
const PATIENCE_MS = 5000;

type Shown = {
  orderId: string | undefined;
  /** The sheet above: that of the whole table, the parts of a divided order, or another of its own. */
  above: 'settle' | 'parts' | 'order' | null;
};

function TableOrders({
  table,
  joined,
  openOrders,
  onClose,
  onChanged,
  onGoToTerminal,
}: TableOrderSheetProps & { table: DiningTable }) {
  // That of a check-in may have stayed empty.
  const firstId = (openOrders.find(({ items }) => items.length > 0) ?? openOrders[0])?.id;
  const [{ orderId, above }, setShown] = useState<Shown>({ orderId: firstId, above: null });
  // A paid order leaves the list while people still look at its success and print its receipt.
  const isKept = above !== null || openOrders.some(({ id }) => id === orderId);
  const shownId = isKept ? orderId : firstId;
  const { data: order, isLoading, isError, refetch } = useOrder(shownId);
  const isLong = useLasts(isLoading, PATIENCE_MS);
  const isOnline = useIsOnline();
  const isUnread = !order && (isError || isLong || !isOnline);
  /** As the list of the room has it. */
  const known = openOrders.find(({ id }) => id === shownId);
  /** The parts of an order that can't be read have no sheet. */
  const hasSheet = (sheet: Shown['above']) => sheet !== null && (sheet !== 'parts' || !!order);

  // Once a colleague has charged the others, a divided order that is left alone is still charged in parts.
  const asksForParts = openOrders.length > 1 || above === 'settle';
  const dividedIds = useDividedIds(asksForParts ? openOrders.map(({ id }) => id) : []);
  const divided = owedOrders(openOrders).filter(({ id }) => dividedIds.has(id));
  const chargedAtOnce = openOrders.filter(({ id }) => !dividedIds.has(id));

  const owed = owedOrders(chargedAtOnce);
  const userId = useCurrentUser()?.id;
  const others = useChargedByOthers(
    owed.find(({ waiterId }) => waiterId && waiterId !== userId)?.waiterId,
  );

  usePromotionsOnOpening(openOrders);

  // The actions leave room for the system's bar, as the sheet's footer does.
  const { bottom } = useSafeAreaInsets();

  const isOver = !hasSheet(above) && openOrders.length === 0;
  const tellOfEnd = useAccountEnd(table, openOrders);
  const end = useEffectEvent(() => {
    tellOfEnd();
    onClose();
  });
  useEffect(() => {
    if (isOver) end();
  }, [isOver]);

  function showChange() {
    noteOwnChange(table.id);
    void refetch();
    onChanged();
  }
  const closeAbove = () => setShown({ orderId: shownId, above: null });

  /** Of two quick taps, only one opens a sheet. */
  const change = (next: Partial<Shown>) =>
    setShown((shown) => (hasSheet(shown.above) ? shown : { ...shown, above: null, ...next }));

  return (
    <CheckoutSheet
      title={`Mesa ${table.code}`}
      description={[table.area, joinedText(joined), openCount(openOrders.length)]
        .filter(Boolean)
        .join(' · ')}
      onClose={onClose}
      footer={
        order ? (
          <View style={{ marginBottom: -Math.max(bottom, space.lg) }}>
            <OrderDetailActions
              key={order.id}
              order={order}
              onChanged={showChange}
              onGoToTerminal={onGoToTerminal}
              onSheetToggle={(isOpen) =>
                setShown({ orderId: order.id, above: isOpen ? 'order' : null })
              }
            />
          </View>
        ) : (
          <View style={styles.noActions}>
            {isUnread && known && canOrderMore(known) ? (
              <AddItemsButton order={known} onGoToTerminal={onGoToTerminal} />
            ) : null}
          </View>
        )
      }
      sheets={
        above === 'settle' ? (
          <SettleTableSheet
            table={table}
            joined={joined}
            orders={chargedAtOnce}
            divided={divided}
            onShowParts={(id) => setShown({ orderId: id, above: 'parts' })}
            onSettled={showChange}
            onClose={closeAbove}
          />
        ) : above === 'parts' && order ? (
          <SplitByItemSheet order={order} onChanged={showChange} onClose={closeAbove} />
        ) : null
      }
    >
      <OrdersToAccept table={table} onLeave={onClose} />
      <UnsentOrders tables={[table, ...joined]} />
      {openOrders.length > 1 ? (
        <TableAccount
          orders={openOrders}
          shownId={shownId}
          onShow={(id) => change({ orderId: id })}
          onSettle={owed.length > 0 && !others ? () => change({ above: 'settle' }) : undefined}
        />
      ) : null}
      {/* Read late, they move nothing that somebody is about to press. */}
      <PartyNotes orders={openOrders} />
      <PaidDeposits orders={openOrders} />
      {isUnread && known ? (
        <>
          <Callout
            variant="warning"
            title="No se pudo cargar la cuenta."
            description="Así estaba la última vez que se leyó: puede faltar algo."
            action={{ label: 'Reintentar', onPress: () => void refetch() }}
          />
          <TableOrderLines order={known} />
        </>
      ) : (
        <StateView
          loading={isLoading && !isUnread}
          error={isUnread}
          errorLabel="No se pudo cargar la cuenta."
          onRetry={() => void refetch()}
        >
          {order ? <TableOrderLines order={order} /> : null}
        </StateView>
      )}
    </CheckoutSheet>
  );
}

type AddItemsButtonProps = { order: PosOrder; onGoToTerminal: () => void };

/** Without a network its guests still order. */
function AddItemsButton({ order, onGoToTerminal }: AddItemsButtonProps) {
  const addItems = useAddItems(order, onGoToTerminal);
  return <Button title="Agregar productos" onPress={() => void addItems()} />;
}

const openCount = (count: number) =>
  count === 1 ? '1 pedido abierto' : `${count} pedidos abiertos`;

const styles = StyleSheet.create({
  // The footer keeps its height from one order to the next.
  noActions: { height: 52 },
});
