/*
 * Draws a field's label as plain themed text.
 */
import { Text } from '@/ui';
import { authColors } from '@/ui/tokens';

/**
 * Shared with the web variant, which needs inputId for htmlFor; this one ignores it.
 */
export type FieldLabelProps = { text: string; inputId: string };

export function FieldLabel({ text }: FieldLabelProps) {
  return (
    <Text variant="label" style={{ color: authColors.textLabel }}>
      {text}
    </Text>
  );
}
