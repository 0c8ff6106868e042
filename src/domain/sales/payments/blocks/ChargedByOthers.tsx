/*
 * Shows who charges as a centred sentence, or nothing without a text; the full stop is added here,
 * so callers omit it.
 */
import type { StyleProp, TextStyle } from 'react-native';
import { Text } from '@/ui';

type ChargedByOthersProps = { others: string | null; style?: StyleProp<TextStyle> };

/** In place of a button that charges. */
export const ChargedByOthers = ({ others, style }: ChargedByOthersProps) =>
  others ? (
    <Text variant="caption" tone="muted" style={[{ textAlign: 'center' }, style]}>
      {`${others}.`}
    </Text>
  ) : null;
