/*
 * Lays out the kitchen's board: a scroll view with notices, a summary and the tickets, and the
 * station picker floating over it. The heights of the picker and the notices are measured here and
 * turned into the padding of the content and into `top`, from which `Tickets` works out which
 * tickets are near enough to draw. On a low screen nothing floats: the picker scrolls with the
 * content and the notices go below the tickets.
 */
import { LinearGradient } from 'expo-linear-gradient';
import UtensilsCrossed from 'lucide-react-native/icons/utensils-crossed';
import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, {
  Extrapolation,
  interpolate,
  useAnimatedRef,
  useAnimatedStyle,
  useScrollOffset,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { KdsOrder } from '@/domain/kitchen/screens/types';
import { SCREEN_HEADER_HEIGHT, StateView, useDockClearance } from '@/ui';
import { placeOf } from '@/ui/layout/placeOf';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { useSight } from '@/ui/list/useSight';
import { scrollsDown } from '@/ui/screen/scrollsDown';
import { colors, space } from '@/ui/tokens';
import { BoardSummary } from '../../tickets/BoardSummary';
import { LowStockStrip } from '../low-stock/LowStockStrip';
import { Tickets } from './Tickets';

type KdsBoardProps = {
  orders: readonly KdsOrder[];
  /**
   * In minutes: `Tickets` hands it to the cards as `alertAfterMinutes`.
   */
  alertAfter: number;
  screenId: string;
  /**
   * Changes only the space kept free below the tickets.
   */
  immersive: boolean;
  /** The branch sends its orders to no screen. */
  isSwitchedOff: boolean;
  /** New tickets may be missing. */
  isOutdated: boolean;
  /** Floats over the tickets, so that it is seen wherever they are scrolled to. */
  picker: ReactNode;
  notices: ReactNode;
};

/**
 * What stands in place of the tickets when there are none. The order of the checks matters: a
 * branch that is switched off gets no tickets even with a connection, so that reason wins when
 * both flags are true.
 */
function emptyText({
  isSwitchedOff,
  isOutdated,
}: Pick<KdsBoardProps, 'isSwitchedOff' | 'isOutdated'>) {
  if (isSwitchedOff) {
    return 'Esta sucursal tiene apagado «KDS activo»: las comandas no llegan a esta pantalla.';
  }
  return isOutdated
    ? 'Las comandas nuevas aparecen cuando vuelva la conexión.'
    : 'Sin comandas activas. Las nuevas aparecen solas.';
}

/**
 * `board` keeps the four props not named here: `screenId`, `immersive`, `isSwitchedOff` and
 * `isOutdated`.
 */
export function KdsBoard({ orders, picker, notices, alertAfter, ...board }: KdsBoardProps) {
  const insets = useSafeAreaInsets();
  const dockClearance = useDockClearance();
  const { isLow, isTablet } = useBreakpoint();
  // The width of the window, from which `Tickets` picks its columns. It measures the board's own
  // width itself.
  const { width } = useWindowDimensions();
  // Has to be attached to the scroll view below, since `useLiftedByScroll` reads the offset
  // through it.
  const scrollView = useAnimatedRef<Animated.ScrollView>();
  const floatingPicker = useRef<View>(null);
  // Zero until measured. The backdrop waits for it, and the content gets its padding from it.
  const [pickerHeight, setPickerHeight] = useState(0);
  // Part of `top` for `Tickets`. When a notice comes or goes, the tickets move by as much, and
  // each of them checks again whether it is in sight and may be touched.
  const [noticesHeight, setNoticesHeight] = useState(0);
  const lifted = useLiftedByScroll(scrollView);
  // The two belong together: `scrolling` goes to the scroll view, and `isNear` answers for that
  // same view.
  const { isNear, scrolling } = useSight();
  // `onLayout` tells after the first paint, and the tickets would jump.
  useLayoutEffect(() => setPickerHeight(placeOf(floatingPicker.current).height), []);
  // Where the screen's header ends, measured from the top of the window. The picker begins here,
  // and its backdrop reaches back up by the same amount to cover what scrolls behind the header.
  const headerEnd = insets.top + SCREEN_HEADER_HEIGHT;
  // Applied to both the scroll view's style and its content, and `paddingTop` also counts towards
  // `top`. A low screen adds nothing for the picker, which is then part of the content. In
  // immersive mode the bottom leaves out the dock and the safe area and keeps a plain margin.
  const room = {
    paddingTop: headerEnd + (isLow ? 0 : pickerHeight + space.sm),
    paddingBottom: board.immersive ? space.xl : dockClearance + insets.bottom,
  };
  // The picker comes after the scroll view so that it is painted over the tickets. With
  // `box-none`, touches between its buttons still reach the tickets underneath.
  return (
    <View style={styles.fill}>
      <Animated.ScrollView
        ref={scrollView}
        {...scrolling}
        style={[styles.fill, scrollsDown(room)]}
        contentContainerStyle={[styles.content, room]}
      >
        <View
          onLayout={({ nativeEvent }) => setNoticesHeight(nativeEvent.layout.height)}
          style={styles.notices}
        >
          {isLow ? picker : null}
          {isTablet ? null : <LowStockStrip />}
          {isLow ? null : notices}
          <View style={isTablet && styles.line}>
            <BoardSummary orders={orders} alertAfter={alertAfter} isOutdated={board.isOutdated} />
            {/* Stock runs low at any time, and the tickets stay where they are. */}
            {isTablet ? <LowStockStrip /> : null}
          </View>
        </View>
        <StateView
          empty={orders.length === 0}
          emptyIcon={UtensilsCrossed}
          emptyLabel={emptyText(board)}
        >
          <Tickets
            orders={orders}
            alertAfter={alertAfter}
            screenId={board.screenId}
            width={width}
            top={room.paddingTop + noticesHeight}
            isNear={isNear}
          />
        </StateView>
        {/* A turned phone shows one row of tickets, and they go first. */}
        {isLow ? <View style={styles.notices}>{notices}</View> : null}
      </Animated.ScrollView>
      {isLow ? null : (
        <Animated.View
          ref={floatingPicker}
          onLayout={({ nativeEvent }) => setPickerHeight(nativeEvent.layout.height)}
          // A browser heeds it only here, not in an animated style.
          pointerEvents="box-none"
          style={[styles.picker, { top: headerEnd }, lifted]}
        >
          {pickerHeight > 0 ? (
            <LinearGradient
              colors={BACKDROP}
              locations={BACKDROP_STOPS}
              style={[styles.backdrop, { top: -headerEnd }]}
            />
          ) : null}
          {picker}
        </Animated.View>
      )}
    </View>
  );
}

/**
 * Moves the floating picker up a little as the tickets scroll, a third of the distance: 24
 * scrolled gives -8, and from 48 on it stays at -16. The clamp also keeps it at 0 when the list is
 * pulled down past its start.
 */
function useLiftedByScroll(scrollView: ReturnType<typeof useAnimatedRef<Animated.ScrollView>>) {
  const offset = useScrollOffset(scrollView);
  // Reads the offset inside the animated style, so scrolling moves the picker without drawing the
  // board again.
  return useAnimatedStyle(() => ({
    transform: [{ translateY: interpolate(offset.value, [0, 48], [0, -16], Extrapolation.CLAMP) }],
  }));
}

/** Half a ticket number or half a button between the stations would only mislead. */
const BACKDROP = [colors.bg, colors.bg, `${colors.bg}00`] as const;
/**
 * One stop for each colour above, so the two lists must keep the same length. The background is
 * solid down to 95% of the height and fades out over the rest: with a height of 200, over the last
 * 10.
 */
const BACKDROP_STOPS = [0, 0.95, 1] as const;

/**
 * `content` grows to fill the screen even with few tickets. The negative `bottom` of `backdrop`
 * stretches it below the picker by the same `space.sm` that the content's padding adds there.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { flexGrow: 1, gap: space.md, paddingHorizontal: space.lg },
  notices: { gap: space.md },
  line: { minHeight: 40, flexDirection: 'row', alignItems: 'center', gap: space.lg },
  picker: {
    position: 'absolute',
    left: 0,
    right: 0,
    gap: space.sm,
    paddingHorizontal: space.lg,
  },
  backdrop: { position: 'absolute', left: 0, right: 0, bottom: -space.sm },
});
