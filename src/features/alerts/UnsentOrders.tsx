import { formatCLP } from '@/core/money/money';
import { useWhetherElsewhere } from '@/core/session/useIsElsewhere';
import type { DiningTable } from '@/domain/room/tables/types';
import { useOfflineSales } from '@/domain/sales/offline-queue/decisions/useOfflineSales';
import { useIsOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { Callout } from '@/ui';
import { guestsText, unpaidSum } from './held-up-orders/heldUpTexts';
import { lineText } from './saleTexts';

type UnsentOrdersProps = {
  /** One, or all that are joined. Without any, all orders of the branch are told, by whose they are. */
  tables?: readonly Pick<DiningTable, 'id'>[];
};

/**
 * What guests ordered during an outage that goes on. Whoever can't read it enters it once more to charge it, and the
 * kitchen makes it twice.
 */
export function UnsentOrders({ tables }: UnsentOrdersProps) {
  const { sales } = useOfflineSales();
  const isOnline = useIsOnline();
  const isElsewhere = useWhetherElsewhere();
  const orders = sales.filter(
    ({ unpaid, isHeldUp, tableId, branchId }) =>
      unpaid !== undefined &&
      !isHeldUp &&
      (tables ? tables.some(({ id }) => id === tableId) : !isElsewhere(branchId)),
  );
  if (isOnline || orders.length === 0) return null;
  const contents = tables
    ? orders.flatMap(({ lines }) => lines.map((line) => lineText(line, undefined)))
    : orders.map((order) => `${guestsText(order)} ${formatCLP(order.unpaid ?? 0)}`);
  return (
    <Callout
      variant="warning"
      title={`Guardado sin conexión · ${formatCLP(unpaidSum(orders))}`}
      description={`${contents.join(', ')}. Falta en la ${tables ? 'cuenta' : 'lista'} y sube solo: no lo cargues otra vez. Si se van antes, recibí el pago y anotá cuánto y con qué medio: cobralo acá cuando vuelva la conexión.`}
    />
  );
}
