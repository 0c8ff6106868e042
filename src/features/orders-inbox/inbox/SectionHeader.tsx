/*
 * Shows the title of a section with its count on one baseline, and a hint below if there is one.
 * The colour applies to the label alone, and a count of 0 is still written out.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

type SectionHeaderProps = { label: string; count: number; color?: string; hint?: string };

export const SectionHeader = ({ label, count, color = colors.text, hint }: SectionHeaderProps) => (
  <View>
    <View style={styles.row}>
      <Text role="heading" aria-level={2} style={[styles.label, { color }]}>
        {label}
      </Text>
      <Text tone="faint">{count}</Text>
    </View>
    {hint ? (
      <Text variant="caption" tone="muted">
        {hint}
      </Text>
    ) : null}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'baseline', gap: space.sm },
  label: { fontWeight: font.weight.bold },
});
