/*
 * Shows the day's takings as a percentage of a goal, with a bar below, or a link to set a goal
 * where there is none. Both the link and the goal's amount call onSetGoal. One rounded percentage
 * drives the text, the bar's width and its colour, so these change together.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { ServerAmount } from '@/domain/orders/types';
import { Text, tabularNums } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space } from '@/ui/tokens';

type DailyGoalProps = { total: ServerAmount; goal: number | null; onSetGoal: () => void };

/**
 * In percent of the track, so that a day without sales still shows a stub of a bar.
 */
const SMALLEST_BAR = 3;
/**
 * In percent; caps the text, while the bar stops at 100.
 */
const LARGEST_SHOWN = 999;

/** How much of what the day should bring is in. */
export function DailyGoal({ total, goal, onSetGoal }: DailyGoalProps) {
  // Also keeps zero out of the division below.
  if (!goal || goal <= 0) {
    return (
      <Pressable
        role="button"
        aria-label="Fijar meta del día"
        hitSlop={6}
        onPress={onSetGoal}
        style={({ pressed }) => [styles.link, pressed && styles.pressed]}
      >
        <Text variant="caption" tone="accent" style={styles.strong}>
          Fijá tu meta del día
        </Text>
      </Pressable>
    );
  }
  // A total that doesn't read as a number counts as 0. With 45000 in and a goal of 60000 this
  // gives 75.
  const percent = Math.round(((Number(total) || 0) / goal) * 100);
  // Judged after rounding: 59800 of 60000 is 99.67, becomes 100 and counts as reached.
  const isReached = percent >= 100;
  // Held between 3 and 100: 1 percent draws 3, 75 draws 75 and 140 draws 100, though the text then
  // says 140%.
  const width = Math.max(SMALLEST_BAR, Math.min(100, percent));
  return (
    <View style={styles.goal}>
      <View style={styles.line}>
        <Text variant="caption" tone="muted" style={[styles.progress, tabularNums]}>
          {`Meta del día · ${isReached ? '¡lograda! ' : ''}${Math.min(percent, LARGEST_SHOWN)}%`}
        </Text>
        <Pressable
          role="button"
          aria-label="Editar meta del día"
          hitSlop={6}
          onPress={onSetGoal}
          style={({ pressed }) => [styles.link, pressed && styles.pressed]}
        >
          <Text variant="caption" style={[styles.strong, tabularNums]}>
            {`${formatCLP(goal)} ✎`}
          </Text>
        </Pressable>
      </View>
      <View aria-hidden style={styles.track}>
        <View
          style={[
            styles.bar,
            { width: `${width}%`, backgroundColor: isReached ? colors.success : colors.accent },
          ]}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // With the touch margin a finger has 44 points to hit.
  link: { alignSelf: 'flex-start', minHeight: 32, justifyContent: 'center', borderRadius: 4 },
  pressed: { opacity: 0.6 },
  strong: { fontWeight: font.weight.bold },
  goal: { gap: space.xs },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  progress: { flex: 1 },
  track: {
    height: 6,
    overflow: 'hidden',
    borderRadius: radius.pill,
    backgroundColor: 'rgba(255,255,255,0.08)',
  },
  bar: { height: 6, borderRadius: radius.pill },
});
