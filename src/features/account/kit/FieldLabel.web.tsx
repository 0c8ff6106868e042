import { Text } from '@/ui';
import { authColors } from '@/ui/tokens';
import type { FieldLabelProps } from './FieldLabel';

/** A browser and its password managers know a field by its label element. */
export function FieldLabel({ text, inputId }: FieldLabelProps) {
  return (
    <label htmlFor={inputId}>
      <Text variant="label" style={{ color: authColors.textLabel }}>
        {text}
      </Text>
    </label>
  );
}
