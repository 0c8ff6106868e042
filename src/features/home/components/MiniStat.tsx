/*
 * Shows a small figure under its caption, with an optional icon tile to the left. It is read out
 * as one element.
 */
import { StyleSheet, View } from 'react-native';
import { IconTile, Text, tabularNums } from '@/ui';
import type { Icon } from '@/ui/icon';
import { colors, space } from '@/ui/tokens';

type MiniStatProps = { label: string; value: string; icon?: Icon };

export function MiniStat({ label, value, icon }: MiniStatProps) {
  return (
    <View accessible style={styles.stat}>
      {icon ? <IconTile icon={icon} tint={colors.accent} size={36} /> : null}
      <View style={styles.texts}>
        <Text variant="caption" tone="faint" numberOfLines={1}>
          {label}
        </Text>
        <Text variant="subtitle" numberOfLines={1} style={tabularNums}>
          {value}
        </Text>
      </View>
    </View>
  );
}

/**
 * Neighbours share a row equally through flex: 1, and minWidth: 0 lets the texts become narrower
 * than their content, so they are cut to one line.
 */
const styles = StyleSheet.create({
  stat: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.sm },
  texts: { flex: 1, minWidth: 0 },
});
