/*
 * Shows one figure with an icon, a caption and an optional hint, laid out in a row within a
 * HomeCard.
 */
import { StyleSheet, View } from 'react-native';
import { IconTile, Text, tabularNums } from '@/ui';
import type { Icon } from '@/ui/icon';
import { font, space } from '@/ui/tokens';
import { HomeCard } from './HomeCard';

type StatCardProps = {
  label: string;
  value: string;
  hint?: string;
  icon: Icon;
  tint: string;
  onPress?: () => void;
};

export function StatCard({ label, value, hint, icon, tint, onPress }: StatCardProps) {
  // No title is passed, so a card that can be pressed shows no chevron. No label is passed either,
  // which leaves the button to be named by its texts.
  return (
    <HomeCard onPress={onPress} style={styles.card}>
      <IconTile icon={icon} tint={tint} />
      <View style={styles.texts}>
        <Text variant="caption" tone="muted" numberOfLines={1}>
          {label}
        </Text>
        <Text variant="subtitle" numberOfLines={1} style={[styles.value, tabularNums]}>
          {value}
        </Text>
        {hint ? (
          <Text variant="caption" tone="faint" numberOfLines={1}>
            {hint}
          </Text>
        ) : null}
      </View>
    </HomeCard>
  );
}

/**
 * minWidth: 0 lets the texts shrink beside the icon and be cut to their single line.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  texts: { flex: 1, minWidth: 0 },
  value: { fontWeight: font.weight.bold },
});
