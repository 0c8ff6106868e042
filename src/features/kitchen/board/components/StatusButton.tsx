import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

type StatusButtonProps = {
  title: string;
  /** What it is called where the title alone doesn't tell. */
  label?: string;
  color: string;
  onPress: () => void;
  /** On its way to the server. */
  busy: boolean;
  disabled?: boolean;
  /** For the whole ticket. */
  solid?: boolean;
};

/** Large enough for a wet finger, and answers at once however slow the line is. */
export function StatusButton({
  title,
  label = title,
  color,
  onPress,
  busy,
  disabled = false,
  solid = false,
}: StatusButtonProps) {
  const ink = solid ? colors.onAccent : color;
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={busy}
      aria-disabled={busy || disabled}
      disabled={busy || disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        solid ? styles.solid : styles.tinted,
        solid ? { backgroundColor: color } : tint(color),
        (pressed || busy) && styles.dimmed,
      ]}
    >
      <Text numberOfLines={2} style={[styles.title, { color: ink }, busy && styles.hidden]}>
        {title}
      </Text>
      {busy ? (
        <View style={styles.spinner}>
          <ActivityIndicator color={ink} />
        </View>
      ) : null}
    </Pressable>
  );
}

const tint = (color: string) => ({
  backgroundColor: withAlpha(color, 0.14),
  borderColor: withAlpha(color, 0.45),
});

const styles = StyleSheet.create({
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    paddingHorizontal: space.sm,
  },
  solid: { flex: 1, minHeight: 56 },
  // Large text widens it.
  tinted: { minWidth: 100, minHeight: 52, borderWidth: 1 },
  title: { fontSize: font.size.md, fontWeight: font.weight.bold, textAlign: 'center' },
  dimmed: { opacity: 0.5 },
  hidden: { opacity: 0 },
  spinner: { position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center' },
});
