import { LinearGradient } from 'expo-linear-gradient';
import { ScrollView, StyleSheet, View } from 'react-native';
import { colors, withAlpha } from '@/ui/tokens';
import { DockButton, type DockLook } from './DockButton';
import type { DockItem } from './dockItems';
import { useDockScroll } from './useDockScroll';

type DockRowProps = {
  readonly items: readonly DockItem[];
  readonly look: DockLook;
};

/** The shortcuts. Where not all have room the open screen's is in sight, and the ends tell of more. */
export function DockRow({ items, look }: DockRowProps) {
  const { scrollView, hasMoreBefore, hasMoreAfter, onScroll, onSize, onPlace } = useDockScroll(
    items.find(({ active }) => active)?.key,
  );
  return (
    <View style={[styles.row, { flexGrow: items.length }]}>
      <ScrollView
        ref={scrollView}
        horizontal
        bounces={false}
        overScrollMode="never"
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.slots}
        scrollEventThrottle={32}
        onScroll={({ nativeEvent }) => onScroll(nativeEvent.contentOffset.x)}
        onLayout={({ nativeEvent }) => onSize({ viewport: nativeEvent.layout.width })}
        onContentSizeChange={(content) => onSize({ content })}
      >
        {items.map((item) => (
          <DockButton
            key={item.key}
            it={item}
            grows
            onLayout={({ nativeEvent }) => onPlace(item.key, nativeEvent.layout)}
            {...look}
          />
        ))}
      </ScrollView>
      {hasMoreBefore ? (
        <LinearGradient {...FADE} start={RIGHT} end={LEFT} style={[styles.fade, styles.before]} />
      ) : null}
      {hasMoreAfter ? (
        <LinearGradient {...FADE} start={LEFT} end={RIGHT} style={[styles.fade, styles.after]} />
      ) : null}
    </View>
  );
}

const SLOT_GAP = 4;
const FADE_WIDTH = 24;
const LEFT = { x: 0, y: 0 };
const RIGHT = { x: 1, y: 0 };
/** Solid at the very end, where half a letter would seem to belong to the label beside it. */
const FADE = {
  colors: [withAlpha(colors.dockSurface, 0), colors.dockSurface],
  locations: [0, 0.65],
} as const;

const styles = StyleSheet.create({
  row: { flexShrink: 1 },
  slots: {
    flexGrow: 1,
    alignItems: 'center',
    gap: SLOT_GAP,
    paddingHorizontal: SLOT_GAP,
    paddingVertical: 3,
  },
  // Where the row ends within a pixel, the rest of that pixel has to be covered, too.
  before: { left: -1 },
  after: { right: -1 },
  fade: { position: 'absolute', top: 0, bottom: 0, width: FADE_WIDTH, pointerEvents: 'none' },
});
