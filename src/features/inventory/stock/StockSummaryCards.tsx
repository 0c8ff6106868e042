import { formatCLP } from '@/core/money/money';
import { formatQuantity } from '@/core/text/quantity';
import { StatStrip } from '@/ui';
import { colors } from '@/ui/tokens';

type StockSummaryCardsProps = {
  count: number;
  countLabel: string;
  belowReorderCount: number;
  inventoryValue: string;
  /** Whether only what runs low is listed. */
  isOnlyLow?: boolean;
  /** Missing where the list has no such filter. */
  onToggleLow?: () => void;
};

export const StockSummaryCards = ({
  count,
  countLabel,
  belowReorderCount,
  inventoryValue,
  isOnlyLow = false,
  onToggleLow,
}: StockSummaryCardsProps) => (
  <StatStrip
    items={[
      { label: countLabel, value: formatQuantity(count) },
      {
        label: 'Bajo mínimo',
        value: formatQuantity(belowReorderCount),
        tone: belowReorderCount > 0 ? colors.danger : colors.textFaint,
        selected: isOnlyLow,
        // What was filtered can be shown whole again, also once nothing is low any more.
        onPress: belowReorderCount > 0 || isOnlyLow ? onToggleLow : undefined,
      },
      { label: 'Valor', value: formatCLP(inventoryValue), tone: colors.info },
    ]}
  />
);
