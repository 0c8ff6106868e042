/*
 * Draws a one-line bar with the active filters and the number of products, and hands a tap to its
 * caller.
 */
import ArrowUp from 'lucide-react-native/icons/arrow-up';
import ListFilter from 'lucide-react-native/icons/list-filter';
import { StyleSheet } from 'react-native';
import { Text, tabularNums, useAppColor } from '@/ui';
import { Appear } from '@/ui/motion/Appear';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space } from '@/ui/tokens';

type FilterReminderProps = { summary: string; count: number; onPress: () => void };

/** Says why products are missing from the list while the filters are out of sight. */
export function FilterReminder({ summary, count, onPress }: FilterReminderProps) {
  const appColor = useAppColor();
  // The label replaces the contents for screen readers, so it has to repeat the summary and the
  // count and say what a tap does. A long summary is cut to one line.
  return (
    <Appear duration={140}>
      <Pressable
        role="button"
        aria-label={`Filtrando por ${summary}. ${count} productos. Tocá para volver a los filtros.`}
        onPress={onPress}
        style={({ pressed }) => [styles.bar, pressed && styles.pressed]}
      >
        <ListFilter size={16} color={appColor} />
        <Text variant="caption" numberOfLines={1} style={styles.summary}>
          {summary}
        </Text>
        <Text variant="caption" tone="muted" style={tabularNums}>
          {count}
        </Text>
        <ArrowUp size={16} color={colors.textMuted} />
      </Pressable>
    </Appear>
  );
}

/**
 * The summary's flex takes the space left over, which keeps the count and the arrow at the end and
 * makes a long text shrink instead of pushing them out.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 44,
    paddingHorizontal: space.lg,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surfaceAlt,
  },
  pressed: { backgroundColor: colors.surface },
  summary: { flex: 1, fontWeight: font.weight.medium },
});
