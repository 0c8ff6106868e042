/*
 * Draws a pill that works as a switch for comparing with the previous period. It holds no state: a
 * press reports the opposite of value, and the look changes once the parent passes the new value
 * back.
 */
import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import { StyleSheet } from 'react-native';
import { Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

type CompareSwitchProps = { value: boolean; onChange: (value: boolean) => void };

export function CompareSwitch({ value, onChange }: CompareSwitchProps) {
  const appColor = useAppColor();
  // Icon and label share this colour; the pill's border and faint fill follow value separately in
  // the style below.
  const color = value ? appColor : colors.textMuted;
  return (
    <Pressable
      role="switch"
      aria-label="Comparar contra el período anterior"
      aria-checked={value}
      onPress={() => onChange(!value)}
      style={[
        styles.pill,
        value && { backgroundColor: withAlpha(appColor, 0.16), borderColor: appColor },
      ]}
    >
      <ArrowLeftRight size={14} color={color} />
      <Text variant="caption" style={[styles.label, { color }]}>
        Comparar vs. período anterior
      </Text>
    </Pressable>
  );
}

/**
 * The label may shrink, so that long text wraps inside the pill on narrow screens.
 */
const styles = StyleSheet.create({
  pill: {
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 44,
    paddingHorizontal: space.lg,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: colors.border,
  },
  label: { flexShrink: 1, fontWeight: font.weight.medium },
});
