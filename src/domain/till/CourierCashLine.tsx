import { formatCLP, toDecimal } from '@/core/money/money';
import type { PosSession } from '@/domain/open-till/types';
import { Text } from '@/ui';
import { colors } from '@/ui/tokens';
import { useCourierCash } from './courierCash';

/** Below the expected cash, of which it is a part that may not be in the drawer yet. */
export function CourierCashLine({ session }: { session: PosSession }) {
  const { carried } = useCourierCash(session);
  const cash = carried.reduce((sum, courier) => sum.plus(courier.cash), toDecimal(0));
  if (cash.isZero()) return null;
  // Who may not see the couriers' accounts can't know whether they have handed it over.
  const isWithThem = carried.every(({ isOpen }) => isOpen);
  return (
    <Text variant="caption" style={{ color: colors.warning }}>
      {`Incluye ${formatCLP(cash)} que ${isWithThem ? 'tienen' : 'cobraron'} los repartidores`}
    </Text>
  );
}
