import { formatCLP } from '@/core/money/money';
import type { DiningTable } from '@/domain/room/tables/types';
import { useOfflineSales } from '@/domain/sales/offline-queue/decisions/useOfflineSales';
import { useIsOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { unpaidSum } from '@/features/alerts/held-up-orders/heldUpTexts';
import { lineText } from '@/features/alerts/saleTexts';
import { Callout } from '@/ui';

type UnsentOrdersProps = {
  /** One, or all that are joined. */
  tables: readonly Pick<DiningTable, 'id'>[];
};

/**
 * What guests ordered during an outage that goes on. Whoever can't read it enters it once more to charge it, and the
 * kitchen makes it twice.
 */
export function UnsentOrders({ tables }: UnsentOrdersProps) {
  const { sales } = useOfflineSales();
  const isOnline = useIsOnline();
  const orders = sales.filter(
    ({ unpaid, isHeldUp, tableId }) =>
      unpaid !== undefined && !isHeldUp && tables.some(({ id }) => id === tableId),
  );
  if (isOnline || orders.length === 0) return null;
  const dishes = orders.flatMap(({ lines }) => lines.map((line) => lineText(line, undefined)));
  return (
    <Callout
      variant="warning"
      title={`Guardado sin conexión · ${formatCLP(unpaidSum(orders))}`}
      description={`${dishes.join(', ')}. Falta en la cuenta y sube solo: no lo cargues otra vez. Si se van antes, recibí el pago y anotá cuánto y con qué medio: cobralo acá cuando vuelva la conexión.`}
    />
  );
}
