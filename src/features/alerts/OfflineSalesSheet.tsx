/*
 * Shows the queued sales in three parts: held-up orders, the sale made last if somebody came for
 * it, and the rest in groups. The queue hook supplies the sales and sends or removes them;
 * useWaysOn adds what can be done about an obstacle and holds the state of the sheets for a PIN,
 * another tender or another product, which open over the list. A sale that waits alone gets a
 * card, and several with the same way on share one that can be unfolded into the same cards.
 */
import { StyleSheet, View } from 'react-native';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import { ApprovalPinSheet } from '@/domain/sales/approvals/ApprovalPinSheet';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { discardingOf } from '@/domain/sales/offline-queue/decisions/saleRights';
import { useOfflineSales } from '@/domain/sales/offline-queue/decisions/useOfflineSales';
import { Button, PosBottomSheet, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { discardWithUndo } from './discardWithUndo';
import { HeldUpOrders } from './held-up-orders/HeldUpOrders';
import { OtherProductSheet } from './OtherProductSheet';
import { OtherTenderSheet } from './OtherTenderSheet';
import { SaleCard } from './SaleCard';
import { SaleGroupCard } from './SaleGroupCard';
import { groupSales } from './saleGroups';
import { insteadOfDiscarding, plural } from './saleTexts';
import { useReader } from './useReader';
import { useWaysOn } from './useWaysOn';

type OfflineSalesSheetProps = {
  /** For whoever has come to take back the sale that was made last: it stands first, by itself. */
  lastSaleKey?: string | null;
  /**
   * Also called when somebody leaves for another screen from a held-up order.
   */
  onClose: () => void;
};

/** The sales that wait for the server, with a way on or an end for each. */
export function OfflineSalesSheet({ lastSaleKey, onClose }: OfflineSalesSheetProps) {
  const queue = useOfflineSales();
  const { sales, failedCount, retryAll, retry, discard } = queue;
  const reader = useReader();
  // Its actions work on the same queue object as the buttons below, so both follow one state.
  const { wayOn, isAtWork, approval, withoutTender, withoutDish, ...ways } = useWaysOn(
    queue,
    reader,
  );
  // Sending the whole queue is left out on purpose: isSendingAll only makes the button on top
  // spin, so people can go on deciding about single sales.
  const isBusy = queue.isBusy || isAtWork;
  // Undefined without a key, once the sale has left the queue, or if it is held up, as it then
  // stands among the held-up orders.
  const lastSale = sales.find(({ key, isHeldUp }) => key === lastSaleKey && !isHeldUp);
  // Each sale appears in one part only. Comparing objects works because both lists come from the
  // same array.
  const others = sales.filter((sale) => sale !== lastSale && !sale.isHeldUp);
  // One line without a name is enough to load the products; otherwise the request is spared.
  const nameNow = useNamesNow(sales.some(({ lines }) => lines.some(({ name }) => !name)));
  // Used for single sales and for those inside a group. What can be done takes a list, so a lone
  // sale is passed as a list of one. Discarding first asks for the right to do so and runs the
  // discard with its undo only when that goes on.
  const cardOf = (sale: OfflineSale) => (
    <SaleCard
      key={sale.key}
      sale={sale}
      nameNow={nameNow}
      disabled={isBusy}
      wayOn={wayOn([sale])}
      onRetry={() => retry([sale])}
      insteadOfDiscarding={insteadOfDiscarding(sale, reader)}
      onDiscard={() => void ways.askToDiscard(sale, () => void discardWithUndo(sale, discard))}
    />
  );
  return (
    <PosBottomSheet visible onClose={onClose} title="Ventas sin conexión">
      {sales.length === 0 ? (
        <Text tone="muted">No hay ventas pendientes de sincronizar.</Text>
      ) : (
        <>
          <View style={styles.row}>
            <Text variant="caption" tone="muted" style={styles.grows}>
              {countText(sales.length, failedCount)}
            </Text>
            {sales.every((sale) => sale.isHeldUp && sale.status === 'failed') ? null : (
              <Button
                title="Reintentar todo"
                size="md"
                fullWidth={false}
                loading={isBusy || queue.isSendingAll}
                onPress={retryAll}
              />
            )}
          </View>
          {sales.some(isPaidAndComing) ? (
            <Text variant="caption" tone="muted">
              Si alguien devuelve su compra ahora, entregale su dinero y avisá a la cocina. Anotá el
              reembolso en Pedidos cuando la venta haya subido.
            </Text>
          ) : null}
          <HeldUpOrders
            queue={queue}
            orders={sales.filter(({ isHeldUp }) => isHeldUp)}
            nameNow={nameNow}
            disabled={isBusy}
            bookAsOther={(sale) => ways.bookAsOther([sale])}
            approve={(sale) => ways.askApproval([sale])}
            askToDiscard={(sale, goOn) => void ways.askToDiscard(sale, goOn)}
            onLeave={onClose}
          />
          {lastSale ? (
            <>
              <Text variant="label">Última venta</Text>
              {cardOf(lastSale)}
            </>
          ) : null}
          {lastSale && others.length > 0 ? <Text variant="label">Las demás</Text> : null}
          {groupSales(others, reader).map((group) =>
            group.length === 1 ? (
              cardOf(group[0])
            ) : (
              <SaleGroupCard
                key={`group of ${group[0].key}`}
                group={group}
                disabled={isBusy}
                wayOn={wayOn(group)}
                onRetry={() => retry(group)}
              >
                {group.map(cardOf)}
              </SaleGroupCard>
            ),
          )}
        </>
      )}
      {approval ? <ApprovalPinSheet {...approval} /> : null}
      {withoutTender ? (
        <OtherTenderSheet
          group={withoutTender}
          onSend={() => {
            // Closes the tender sheet before sending. The group is still at hand afterwards, as
            // withoutTender keeps its value from this render.
            ways.leaveTender();
            void retry(withoutTender);
          }}
          onClose={ways.leaveTender}
          onChoose={(method, offeredIds) => ways.chooseTender(withoutTender, method, offeredIds)}
        />
      ) : null}
      {withoutDish ? (
        <OtherProductSheet
          group={withoutDish}
          onClose={ways.leaveDish}
          onChoose={(place, product) => ways.chooseDish(withoutDish, place, product)}
        />
      ) : null}
    </PosBottomSheet>
  );
}

/** For sales whose records have no names. */
function useNamesNow(isNeeded: boolean) {
  // Only active products are asked for, so the name stays undefined for one that was switched off,
  // and for any until the list has loaded.
  const { data } = useAllProducts({ isActive: true }, { enabled: isNeeded });
  return (productId: string) => data?.items.find(({ id }) => id === productId)?.name;
}

/**
 * Paid and not to be discarded by anybody, so it will still go up. Money handed back now can be
 * noted only after that, which is what the hint in the list says.
 */
const isPaidAndComing = (sale: OfflineSale) =>
  sale.payments.length > 0 && discardingOf(sale) === 'by nobody';

/**
 * Failed sales are part of the count: 2 waiting with 1 of them failed gives "2 pendientes · 1 con
 * error". Without failures the second half is dropped.
 */
const countText = (count: number, failedCount: number) =>
  `${plural(count, 'pendiente')}${failedCount > 0 ? ` · ${failedCount} con error` : ''}`;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  grows: { flex: 1 },
});
