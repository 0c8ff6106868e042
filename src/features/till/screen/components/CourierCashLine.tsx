import { formatCLP, toDecimal } from '@/core/money/money';
import { useCourierCash } from '@/domain/till/courierCash';
import type { PosSession } from '@/domain/till/types';
import { Text } from '@/ui';
import { colors } from '@/ui/tokens';

/** Below the expected cash, of which it is a part that isn't in the drawer yet. */
export function CourierCashLine({ session }: { session: PosSession }) {
  const { carried } = useCourierCash(session);
  const cash = carried
    .filter(({ isOpen }) => isOpen)
    .reduce((sum, courier) => sum.plus(courier.cash), toDecimal(0));
  if (cash.isZero()) return null;
  return (
    <Text variant="caption" style={{ color: colors.warning }}>
      {`Incluye ${formatCLP(cash)} que tienen los repartidores`}
    </Text>
  );
}
