import { formatQuantity } from '@/core/text/quantity';
import { Text } from '../text/Text';

/** Below the first rows of a long choice: `count` more are found by typing. */
export const UnlistedNote = ({ count }: { count: number }) =>
  count > 0 ? (
    <Text variant="caption" tone="muted">
      {`y ${formatQuantity(count)} más — escribí para filtrar.`}
    </Text>
  ) : null;
