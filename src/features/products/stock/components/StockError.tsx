import { Text } from '@/ui';

/** Stands below the buttons: going away, it would put another one under a second tap. */
export const StockError = ({ text }: { text: string | null }) =>
  text ? (
    <Text role="alert" aria-live="polite" variant="caption" tone="danger">
      {text}
    </Text>
  ) : null;
