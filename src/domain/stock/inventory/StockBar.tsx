import { View } from 'react-native';
import { colors } from '@/ui/tokens';

/** An empty bar would look like none. */
const LEAST_FILL = 0.04;

/** How full the stock is. Draws nothing without a ratio. */
export function StockBar({
  ratio,
  color,
  height = 3,
}: {
  ratio: number | null;
  color: string;
  height?: number;
}) {
  if (ratio === null) return null;
  const shape = { height, borderRadius: height / 2 };
  return (
    <View style={{ ...shape, overflow: 'hidden', backgroundColor: colors.border }}>
      <View
        style={{
          ...shape,
          width: `${Math.max(LEAST_FILL, ratio) * 100}%`,
          backgroundColor: color,
        }}
      />
    </View>
  );
}
