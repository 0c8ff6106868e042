import { StyleSheet, View } from 'react-native';
import Animated, { LinearTransition } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { space } from '../tokens';
import { ToastCard } from './ToastCard';
import { dismissToast, removeToast, useToasts } from './toasts';

const MAKE_ROOM = LinearTransition.springify().damping(24).stiffness(240);

/** The notices over everything else. Mounted once, after the `OverlayHost`. */
export function ToastHost() {
  const toasts = useToasts();
  const topInset = useSafeAreaInsets().top;
  if (toasts.length === 0) return null;
  return (
    <View style={[styles.column, { paddingTop: topInset + space.sm }]}>
      {toasts.map((toast, depth) => (
        <Animated.View key={toast.id} layout={MAKE_ROOM} style={styles.slot}>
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
});
