/*
 * Lays the quick actions out as a grid of three columns and turns a press on a tile into
 * navigation to its href.
 */
import { StyleSheet, View } from 'react-native';
import { space } from '@/ui/tokens';
import type { QuickActionItem } from '../dashboard/quickActions';
import { QuickAction, TILE_WIDTH } from './QuickAction';

type QuickActionsProps = {
  actions: readonly QuickActionItem[];
  onNavigate: (href: string) => void;
};

/**
 * Keys for the blank tiles; a row that has begun lacks two at most.
 */
const SPACERS = ['second', 'third'] as const;

/** Three in a row; the last row begins on the left, too. */
export function QuickActions({ actions, onNavigate }: QuickActionsProps) {
  // 7 actions leave 1 in the last row and need 2 spacers, 8 need 1, and 6 need none, which the
  // outer remainder turns from 3 into 0.
  const missing = (3 - (actions.length % 3)) % 3;
  return (
    <View style={styles.grid}>
      {actions.map(({ key, href, ...action }) => (
        <QuickAction key={key} {...action} onPress={() => onNavigate(href)} />
      ))}
      {SPACERS.slice(0, missing).map((place) => (
        <View key={place} style={styles.spacer} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  grid: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    rowGap: space.md,
  },
  spacer: { width: TILE_WIDTH },
});
