import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useSteady } from '@/core/timing/useSteady';
import { SPRINGS } from '@/ui/motion/springs';
import { colors } from '@/ui/tokens';
import { CLOSED_WITHIN, type DrawerRelease, drawerRelease } from './drawerRelease';

const DRAWER_PANEL_WIDTH = 300;
/** A closed drawer can only be taken at the edge: the rest of the screen keeps its touches. */
const EDGE = 36;
const MIN_DRAG = 14;

/**
 * The content layer as a drawer: dragged aside from its left edge it uncovers what lies behind. While
 * there is a screen to go back to, the same swipe means that instead.
 */
export function useDrawerGesture(
  open: boolean,
  setOpen: (open: boolean) => void,
  width = DRAWER_PANEL_WIDTH,
  canBack = false,
  onBack?: () => void,
) {
  const x = useSharedValue(open ? width : 0);
  const dragStart = useSharedValue(0);
  const touchX = useSharedValue(0);
  const isArmed = useSharedValue(false);
  // The gesture is built once and reads these: handing a new one to the animation thread with every
  // change of screen would slow the change down.
  const openWidth = useSharedValue(width);
  const meansBack = useSharedValue(canBack);

  useEffect(() => {
    openWidth.set(width);
    meansBack.set(canBack);
  }, [width, canBack, openWidth, meansBack]);

  useEffect(() => {
    x.set(withSpring(open ? width : 0, SPRINGS.drawer));
  }, [open, width, x]);

  const answer = useSteady((release: DrawerRelease) => {
    if (release === 'back') onBack?.();
    else setOpen(release === 'open');
  });

  const [panGesture] = useState(() =>
    Gesture.Pan()
      .activeOffsetX([-MIN_DRAG, MIN_DRAG])
      .failOffsetY([-MIN_DRAG, MIN_DRAG])
      .onTouchesDown((event, gesture) => {
        const touch = event.allTouches[0];
        if (touch && touch.x >= EDGE && x.get() <= CLOSED_WITHIN) gesture.fail();
      })
      .onBegin((event) => {
        touchX.set(event.absoluteX);
        isArmed.set(event.x < EDGE || x.get() > CLOSED_WITHIN);
      })
      .onStart(() => {
        dragStart.set(x.get());
      })
      // Counted from where the drag was recognised, so that the content does not jump to the finger.
      .onUpdate(({ translationX }) => {
        if (!isArmed.get() || (meansBack.get() && x.get() <= 0)) return;
        x.set(Math.min(openWidth.get(), Math.max(0, dragStart.get() + translationX)));
      })
      .onEnd(({ absoluteX, velocityX }, isComplete) => {
        if (!isArmed.get()) return;
        const width = openWidth.get();
        const release = drawerRelease({
          x: x.get(),
          width,
          // The system takes a swipe over that means its own way back.
          travelX: isComplete ? absoluteX - touchX.get() : 0,
          velocityX: isComplete ? velocityX : 0,
          canBack: meansBack.get(),
        });
        x.set(withSpring(release === 'open' ? width : 0, SPRINGS.drawer));
        if (release !== 'stay') scheduleOnRN(answer, release);
      }),
  );

  const shift = useAnimatedStyle(() => ({ transform: [{ translateX: x.value }] }));
  const shade = useAnimatedStyle(() => ({ opacity: (0.5 * x.value) / openWidth.value }));
  return {
    panGesture,
    contentStyle: [styles.content, shift],
    dimStyle: [styles.dim, shade],
  };
}

const styles = StyleSheet.create({
  content: { flex: 1, backgroundColor: colors.bg },
  dim: { position: 'absolute', inset: 0, backgroundColor: '#000000', pointerEvents: 'none' },
});
