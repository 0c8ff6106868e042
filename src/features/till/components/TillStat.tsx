/*
 * Draws a tinted icon, a caption and a value in the same colour, stacked and centred. The same
 * content goes into a plain view or into a pressable one, depending on whether a press handler was
 * given.
 */
import { StyleSheet, View } from 'react-native';
import { IconTile, Text, tabularNums } from '@/ui';
import type { Icon } from '@/ui/icon';
import { PressableScale } from '@/ui/motion/PressableScale';
import { FittingText } from '@/ui/text/FittingText';
import { font, radius } from '@/ui/tokens';

type TillStatProps = {
  icon: Icon;
  label: string;
  value: string;
  color: string;
  onPress?: () => void;
};

/** One figure of a till; several stand side by side. */
export function TillStat({ icon, label, value, color, onPress }: TillStatProps) {
  const face = (
    <>
      <IconTile icon={icon} tint={color} size={32} />
      <Text variant="caption" tone="faint" numberOfLines={1} style={styles.label}>
        {label}
      </Text>
      <FittingText minimumFontScale={0.6} style={[styles.value, tabularNums, { color }]}>
        {value}
      </FittingText>
    </>
  );
  // Without a handler there must be no button role, or screen readers would announce something to
  // press that does nothing.
  if (!onPress) return <View style={styles.stat}>{face}</View>;
  // The label joins caption and value, so that the button is read out as one phrase, such as
  // "Ventas: $5.000".
  return (
    <PressableScale
      role="button"
      aria-label={`${label}: ${value}`}
      onPress={onPress}
      style={styles.stat}
    >
      {face}
    </PressableScale>
  );
}

/**
 * With flex 1 and minWidth 0, neighbours share the width equally and a long value can't push the
 * others aside. The value is stretched to the full width so that its text has a definite space to
 * shrink into.
 */
const styles = StyleSheet.create({
  stat: { flex: 1, minWidth: 0, alignItems: 'center', gap: 4, borderRadius: radius.md },
  label: { fontSize: font.size.xs },
  value: { alignSelf: 'stretch', textAlign: 'center', fontWeight: font.weight.bold },
});
