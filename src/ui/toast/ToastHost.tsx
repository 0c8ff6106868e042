import { StyleSheet, View } from 'react-native';
import Animated, { LinearTransition } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { space } from '../tokens';
import { useIsSheetAbove } from './sheetTops';
import { ToastCard } from './ToastCard';
import { dismissToast, removeToast, useToasts } from './toasts';

const MAKE_ROOM = LinearTransition.springify().damping(24).stiffness(240);

/** Of a notice with a line or two. */
const CARD_HEIGHT = 90;

/** The notices over everything else. Mounted once, after the `OverlayHost`. */
export function ToastHost() {
  const toasts = useToasts();
  const top = useSafeAreaInsets().top + space.sm;
  const isOverSheet = useIsSheetAbove(top + CARD_HEIGHT);
  if (toasts.length === 0) return null;
  return (
    <View style={[styles.column, { paddingTop: top }]}>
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
    top: 0,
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
