/*
 * Lists the orders that are held up, one HeldUpOrderCard each, and connects their buttons to what
 * follows. A chosen way out goes to useWaysOut, which may ask for another table: leavesTable then
 * opens the sheet, and moveTo or stay answers it. Cancelling goes through askToDiscard first and
 * reaches discardWithUndo only from its callback.
 */
import { StyleSheet } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { useWhetherElsewhere } from '@/core/session/useIsElsewhere';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import type { UnsentSales } from '@/domain/sales/offline-queue/decisions/useOfflineSales';
import { Text } from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { space } from '@/ui/tokens';
import { discardWithUndo } from '../discardWithUndo';
import { whereToDecide } from '../saleTexts';
import { HeldUpOrderCard } from './HeldUpOrderCard';
import { OtherTableSheet } from './OtherTableSheet';
import { useWaysOut } from './useWaysOut';

/**
 * What isn't named below is gathered as "elsewhere" and handed on to useWaysOut, so a prop added
 * to that hook's second parameter has to be supplied by this component's caller too.
 */
type HeldUpOrdersProps = Parameters<typeof useWaysOut>[1] & {
  queue: UnsentSales;
  orders: readonly OfflineSale[];
  nameNow: (productId: string) => string | undefined;
  disabled: boolean;
};

/** What is paid later and didn't reach the kitchen. Whoever takes orders decides about it. */
export function HeldUpOrders({
  queue,
  orders,
  nameNow,
  disabled,
  ...elsewhere
}: HeldUpOrdersProps) {
  const mayOrder = useCan('POS_CREATE_ORDER');
  const isElsewhere = useWhetherElsewhere();
  const { take, isAtWork, leavesTable, stay, moveTo } = useWaysOut(queue, elsewhere);
  // Has to stay below the hooks, which React needs in the same order on each render.
  if (orders.length === 0) return null;
  // Null means that whoever looks may decide. The branch is checked first: even with the
  // permission, an order of another branch is only pointed to where it belongs.
  const whoDecides = ({ branchId }: OfflineSale) => {
    if (isElsewhere(branchId)) return whereToDecide(branchId);
    return mayOrder ? null : 'Lo resuelve quien toma pedidos.';
  };
  return (
    <>
      <Text variant="label">Pedidos que no salieron</Text>
      <SettlingRows order={orders.map(({ key }) => key).join()} style={styles.orders}>
        {orders.map((sale) => (
          <HeldUpOrderCard
            key={sale.key}
            sale={sale}
            nameNow={nameNow}
            disabled={disabled || isAtWork}
            leftTo={whoDecides(sale)}
            onTake={(way) => take(way, sale)}
            onCancel={() =>
              elsewhere.askToDiscard(sale, () => void discardWithUndo(sale, queue.discard))
            }
          />
        ))}
      </SettlingRows>
      {leavesTable ? <OtherTableSheet onClose={stay} onChoose={moveTo} /> : null}
    </>
  );
}

const styles = StyleSheet.create({ orders: { gap: space.lg } });
