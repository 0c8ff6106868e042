import { StyleSheet, View } from 'react-native';
import Animated, { LinearTransition } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { SCREEN_HEADER_HEIGHT } from '../screen/contentSpace';
import { space } from '../tokens';
import { useIsSheetAbove } from './sheetTops';
import { ToastCard } from './ToastCard';
import { useToastFloor } from './toastFloor';
import { dismissToast, removeToast, useToasts } from './toasts';

const MAKE_ROOM = LinearTransition.springify().damping(24).stiffness(240);

/** Of a notice with a line or two. */
const CARD_HEIGHT = 90;

/**
 * The notices over everything else, where they cover rows that scroll rather than buttons: above the
 * dock, else below the header. Mounted once, after the `OverlayHost`.
 */
export function ToastHost() {
  const toasts = useToasts();
  const edge = useSafeAreaInsets().top;
  const top = edge + space.sm;
  const isOverSheet = useIsSheetAbove(top + CARD_HEIGHT);
  const hasSheet = useIsSheetAbove(Number.POSITIVE_INFINITY);
  const floor = useToastFloor();
  const placeOnScreen = floor === null ? { top: edge + SCREEN_HEADER_HEIGHT } : { bottom: floor };
  if (toasts.length === 0) return null;
  return (
    <View style={[styles.column, hasSheet ? { top } : placeOnScreen]}>
      {toasts.map((toast, depth) => (
        <Animated.View
          key={toast.id}
          layout={MAKE_ROOM}
          style={[styles.slot, isOverSheet && styles.besideClose]}
        >
          <ToastCard item={toast} depth={depth} onDismiss={dismissToast} onExited={removeToast} />
        </Animated.View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  column: {
    position: 'absolute',
    left: 0,
    right: 0,
    gap: space.sm,
    paddingHorizontal: space.md,
    pointerEvents: 'box-none',
  },
  slot: { width: '100%', maxWidth: 560, alignSelf: 'center', pointerEvents: 'box-none' },
  // A sheet is as wide as the column, and its close button stays in reach.
  besideClose: { paddingRight: 52 },
});
