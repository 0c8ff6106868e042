/*
 * A row with a label, an optional hint and a Toggle at its end. It works out whether it is locked,
 * fades accordingly and passes the same answer to the Toggle, which handles the press. The value
 * is the caller's, so the switch moves only when a new one comes in.
 */
import { StyleSheet, View } from 'react-native';
import { useIsReadOnly } from '@/core/permissions/accessLevels';
import { Faded } from '../motion/Faded';
import { Text } from '../text/Text';
import { colors, font, radius, space } from '../tokens';
import { Toggle } from './Toggle';

export type SwitchRowProps = {
  label: string;
  /**
   * Drawn as a polite live region, so a change such as "Guardando…" can be announced without
   * interrupting.
   */
  hint?: string;
  value: boolean;
  onValueChange: (value: boolean) => void;
  /** Without it the row follows the access scope around it. */
  disabled?: boolean;
};

export function SwitchRow({ label, hint, value, onValueChange, disabled }: SwitchRowProps) {
  const isReadOnly = useIsReadOnly();
  // Only undefined falls back to the scope; an explicit false keeps the switch usable in a
  // read-only one.
  const isDisabled = disabled ?? isReadOnly;
  return (
    <Faded isFaded={isDisabled} style={styles.row}>
      <View style={styles.texts}>
        <Text style={styles.label}>{label}</Text>
        {hint ? (
          <Text variant="caption" tone="muted" aria-live="polite">
            {hint}
          </Text>
        ) : null}
      </View>
      <Toggle
        label={label}
        hint={hint}
        value={value}
        disabled={isDisabled}
        onValueChange={onValueChange}
      />
    </Faded>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.lg,
    minHeight: 56,
    paddingHorizontal: space.lg,
    paddingVertical: space.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  texts: { flex: 1, gap: 2 },
  label: { fontWeight: font.weight.medium },
});
