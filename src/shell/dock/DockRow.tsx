import { LinearGradient } from 'expo-linear-gradient';
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useCenteredChip } from '@/ui/chips/useCenteredChip';
import { colors, withAlpha } from '@/ui/tokens';
import { DockButton, type DockLook } from './DockButton';
import type { DockItem } from './dockItems';

type DockRowProps = {
  readonly items: readonly DockItem[];
  readonly look: DockLook;
};

/** The shortcuts. Where not all have room the open screen's is in sight, and the ends tell of more. */
export function DockRow({ items, look }: DockRowProps) {
  const activeKey = items.find(({ active }) => active)?.key ?? null;
  const { row, place, center } = useCenteredChip(activeKey, activeKey === null);
  const { hasMoreBefore, hasMoreAfter, learn } = useMoreAtEnds();
  return (
    <View style={[styles.row, { flexGrow: items.length }]}>
      <ScrollView
        ref={row.ref}
        horizontal
        bounces={false}
        overScrollMode="never"
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.slots}
        scrollEventThrottle={32}
        onScroll={({ nativeEvent }) => learn({ offset: nativeEvent.contentOffset.x })}
        onLayout={(event) => {
          row.onLayout(event);
          learn({ viewport: event.nativeEvent.layout.width });
        }}
        onContentSizeChange={(content) => {
          row.onContentSizeChange(content);
          learn({ content });
        }}
      >
        {items.map((item) => (
          <DockButton
            key={item.key}
            it={item}
            grows
            onLayout={({ nativeEvent }) => {
              place(item.key, nativeEvent.layout);
              if (item.active) center(item.key);
            }}
            {...look}
          />
        ))}
      </ScrollView>
      {hasMoreBefore ? (
        <LinearGradient {...SIDEWAYS} colors={FADE_IN} style={styles.start} />
      ) : null}
      {hasMoreAfter ? <LinearGradient {...SIDEWAYS} colors={FADE_OUT} style={styles.end} /> : null}
    </View>
  );
}

function useMoreAtEnds() {
  const sizes = useRef({ offset: 0, viewport: 0, content: 0 });
  const [hasMoreBefore, setMoreBefore] = useState(false);
  const [hasMoreAfter, setMoreAfter] = useState(false);
  const learn = (news: Partial<typeof sizes.current>) => {
    Object.assign(sizes.current, news);
    const { offset, viewport, content } = sizes.current;
    setMoreBefore(offset > SLOT_GAP);
    setMoreAfter(viewport > 0 && offset + viewport < content - SLOT_GAP);
  };
  return { hasMoreBefore, hasMoreAfter, learn };
}

const SLOT_GAP = 4;
const FADE_WIDTH = 24;
const SIDEWAYS = { start: { x: 0, y: 0 }, end: { x: 1, y: 0 } };
const FADE_IN = [colors.dockSurface, withAlpha(colors.dockSurface, 0)] as const;
const FADE_OUT = [withAlpha(colors.dockSurface, 0), colors.dockSurface] as const;

const fade = {
  position: 'absolute',
  top: 0,
  bottom: 0,
  width: FADE_WIDTH,
  pointerEvents: 'none',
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
  start: { ...fade, left: 0 },
  end: { ...fade, right: 0 },
});
