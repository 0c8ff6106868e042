/*
 * Draws a field that looks like an input but opens something else when pressed. It shows the text
 * it is given and leaves both the choosing and the sheet to the caller's onPress. A problem found
 * by useFieldProblem appears below the field and is tied to it for screen readers.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { type ReactNode, useId, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useIsReadOnly } from '@/core/permissions/accessLevels';
import { Pressable } from '../motion/Pressable';
import { useFieldProblem } from '../sheet/useFieldProblem';
import { FieldError } from '../text/FieldError';
import { Text } from '../text/Text';
import { colors, radius, space } from '../tokens';

type PickerFieldProps = {
  label?: string;
  /** What a screen reader calls the field. */
  name: string;
  /**
   * Shown as it is and read out after the name, as in "name: text". It must therefore also say
   * something when nothing is chosen.
   */
  text: string;
  /** Nothing is chosen yet: the text says so. */
  isEmpty: boolean;
  /** The small picture before the text. */
  tile: ReactNode;
  onPress: () => void;
};

/** A field whose value is chosen in a sheet. */
export function PickerField({ label, name, text, isEmpty, tile, onPress }: PickerFieldProps) {
  // There is no disabled prop: only the access scope around the field locks and fades it.
  const isReadOnly = useIsReadOnly();
  // Points at the pressable and not at the group, so useFieldProblem gets the part people can act
  // on.
  const fieldRef = useRef<View>(null);
  const refused = useFieldProblem({ label, value: text, fieldRef });
  // Links the field to its FieldError; the link is set only while there is a problem to read.
  const errorId = useId();
  return (
    <View style={styles.group}>
      {label ? (
        <Text variant="label" tone="muted" style={styles.label}>
          {label}
        </Text>
      ) : null}
      <Pressable
        ref={fieldRef}
        role="button"
        aria-label={`${name}: ${text}`}
        aria-describedby={refused && errorId}
        accessibilityHint={refused}
        aria-disabled={isReadOnly}
        disabled={isReadOnly}
        onPress={onPress}
        style={({ pressed }) => [
          styles.field,
          pressed && styles.pressed,
          isReadOnly && styles.disabled,
        ]}
      >
        {tile}
        <Text tone={isEmpty ? 'faint' : 'default'} style={styles.text}>
          {text}
        </Text>
        <ChevronRight size={18} color={colors.textFaint} />
      </Pressable>
      <FieldError id={errorId} text={refused} />
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: space.xs },
  label: { marginLeft: 2 },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 52,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderRadius: radius.md,
    backgroundColor: colors.field,
  },
  pressed: { backgroundColor: colors.fieldFocus },
  disabled: { opacity: 0.5 },
  text: { flex: 1 },
});
