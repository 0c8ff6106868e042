/*
 * Draws a row of round badges, one per entry of DAY_ORDER, over a fixed sentence about opening
 * hours. It takes no props, so the picture is the same whatever hours the user enters; only the
 * app colour changes it.
 */
import { StyleSheet, View } from 'react-native';
import { DAY_LABEL, DAY_ORDER } from '@/domain/branches/opening-hours/week';
import { Text, useAppColor } from '@/ui';
import { font, radius, withAlpha } from '@/ui/tokens';
import { Drawing, PreviewCard } from './PreviewCard';

/**
 * Each badge shows the first character of the day's label, so two days may share a letter; the day
 * itself is therefore the key.
 */
export function HoursPreview() {
  const appColor = useAppColor();
  return (
    <PreviewCard>
      <Drawing>
        {DAY_ORDER.map((day) => (
          <View key={day} style={[styles.day, { backgroundColor: withAlpha(appColor, 0.16) }]}>
            <Text variant="caption" style={[styles.initial, { color: appColor }]}>
              {DAY_LABEL[day].charAt(0)}
            </Text>
          </View>
        ))}
      </Drawing>
      <Text variant="caption" tone="muted">
        Cada turno, a su hora. Tu tienda sabe cuándo recibir pedidos y cuándo descansar.
      </Text>
    </PreviewCard>
  );
}

const styles = StyleSheet.create({
  day: {
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
  },
  initial: { fontWeight: font.weight.bold },
});
