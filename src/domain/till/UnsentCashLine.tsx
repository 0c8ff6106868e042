import { formatCLP } from '@/core/money/money';
import { Text } from '@/ui';
import { colors } from '@/ui/tokens';

/** Below the expected cash, of which it is a part. */
export const UnsentCashLine = ({ cash }: { cash: number }) =>
  cash > 0 ? (
    <Text variant="caption" style={{ color: colors.warning }}>
      {`Incluye ${formatCLP(cash)} de ventas sin subir`}
    </Text>
  ) : null;
