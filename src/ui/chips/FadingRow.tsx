/*
 * Wraps a horizontal scroll view and lays a gradient over an end while chips are hidden there.
 * Layout, content size and scroll events all feed `learn`, which keeps the latest numbers in a ref
 * and turns them into two booleans that decide which gradients are drawn. The caller owns the
 * scroll view's ref and can listen to the same two size events.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { type ReactNode, type RefObject, useRef, useState } from 'react';
import { type LayoutChangeEvent, ScrollView, StyleSheet, View, type ViewStyle } from 'react-native';

export const FADE_WIDTH = 28;

type FadingRowProps = {
  children: ReactNode;
  scrollViewRef: RefObject<ScrollView | null>;
  /** The "#RRGGBB" colour behind the row, into which the chips run out. */
  bg: string;
  /** The free space after the last chip: nothing is hidden there. */
  endSpace: number;
  /**
   * The right padding comes from `endSpace`, which the sum for the right fade subtracts; padding
   * from elsewhere would put that sum out.
   */
  style: Omit<ViewStyle, 'paddingRight'>;
  onLayout?: (event: LayoutChangeEvent) => void;
  onContentSizeChange?: (width: number) => void;
};

/** Scrolls sideways, and fades out at each end that has more behind it. */
export function FadingRow({
  children,
  scrollViewRef,
  bg,
  endSpace,
  style,
  onLayout,
  onContentSizeChange,
}: FadingRowProps) {
  // A ref, since a scroll brings many numbers and a redraw is due just when a fade comes or goes.
  const sizes = useRef({ viewport: 0, content: 0, x: 0 });
  const [hasBefore, setHasBefore] = useState(false);
  const [hasAfter, setHasAfter] = useState(false);
  // Events bring one number at a time; the others keep their last value.
  const learn = (news: Partial<typeof sizes.current>) => {
    Object.assign(sizes.current, news);
    const { viewport, content, x } = sizes.current;
    // The 1 of slack keeps a fraction of a pixel from leaving a fade on at an end.
    setHasBefore(x > 1);
    // With content 600, end space 28 and viewport 360, the fade shows at x 0 (212 left) and is
    // gone at x 212, though the row can still move to 240. Before the first layout the viewport is
    // 0 and nothing shows.
    setHasAfter(viewport > 0 && content - endSpace - viewport - x > 1);
  };
  return (
    <View>
      <ScrollView
        ref={scrollViewRef}
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        scrollEventThrottle={50}
        onScroll={({ nativeEvent }) => learn({ x: nativeEvent.contentOffset.x })}
        onLayout={(event) => {
          learn({ viewport: event.nativeEvent.layout.width });
          onLayout?.(event);
        }}
        onContentSizeChange={(content) => {
          learn({ content });
          onContentSizeChange?.(content);
        }}
        contentContainerStyle={[style, { paddingRight: endSpace }]}
      >
        {children}
      </ScrollView>
      {hasBefore ? (
        <LinearGradient {...SIDEWAYS} colors={[bg, `${bg}00`]} style={[styles.fade, styles.left]} />
      ) : null}
      {hasAfter ? (
        <LinearGradient
          {...SIDEWAYS}
          colors={[`${bg}00`, bg]}
          style={[styles.fade, styles.right]}
        />
      ) : null}
    </View>
  );
}

/**
 * Both fades run left to right and differ in the order of their colours. The clear end is `bg`
 * with "00" added as its alpha, which works for six-digit colours but not for names or short
 * forms.
 */
const SIDEWAYS = { start: { x: 0, y: 0 }, end: { x: 1, y: 0 } };

/**
 * The fades lie over the chips, so they must let touches through to them.
 */
const styles = StyleSheet.create({
  fade: { position: 'absolute', top: 0, bottom: 0, width: FADE_WIDTH, pointerEvents: 'none' },
  left: { left: 0 },
  right: { right: 0 },
});
