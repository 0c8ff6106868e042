/*
 * Lays a band over the top of a sheet, in layers: the cover, the drag area with its grabber, the
 * titles and, on top, the buttons. Titles and the gaps between buttons take no touches, so a
 * finger there reaches the drag area beneath. The gesture and the `dragging` value come from the
 * owner, and the grabber only mirrors that value.
 */
import X from 'lucide-react-native/icons/x';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector, type PanGesture } from 'react-native-gesture-handler';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { Pressable } from '../motion/Pressable';
import { COVER_FADE, ScrollCover } from '../screen/ScrollCover';
import { Glass } from '../state/Glass';
import { colors, space } from '../tokens';
import { SheetTitles, type SheetTitlesProps } from './SheetTitles';
import { SHEET_SCRIM } from './sheetTokens';

const GRABBER_REST_W = 36;
const GRABBER_ACTIVE_W = 52;
const TOUCH_SIZE = 44;

type SheetHeaderProps = SheetTitlesProps & {
  onClose: () => void;
  /**
   * Without it an empty box as wide as a button takes its place; otherwise `space-between` would
   * put the lone close button on the left.
   */
  left?: ReactNode;
  /** 0 at rest, 1 while the sheet is dragged. */
  dragging: SharedValue<number>;
  dragGesture: PanGesture;
  /**
   * SheetPanel gives the same number to the content as its inset or as a spacer, so the two must
   * change together.
   */
  height: number;
};

/** The band over the top of a sheet: whatever is no control in it drags the sheet. */
export function SheetHeader({
  onClose,
  left,
  dragging,
  dragGesture,
  height,
  ...titles
}: SheetHeaderProps) {
  // The order of the children matters: later ones lie on top, so the drag area must stay before
  // the controls or it would take their presses.
  return (
    <View style={[styles.band, { height }]}>
      <ScrollCover color={SHEET_SCRIM} />
      <GestureDetector gesture={dragGesture}>
        <View style={styles.dragArea}>
          <Grabber dragging={dragging} />
        </View>
      </GestureDetector>
      <SheetTitles {...titles} />
      <View style={styles.controls}>
        {left ?? <View style={styles.noLeft} />}
        <CloseButton onPress={onClose} />
      </View>
    </View>
  );
}

function Grabber({ dragging }: { dragging: SharedValue<number> }) {
  // Runs with the shared value and needs no render while the finger moves. Halfway, at 0.5, the
  // grabber is 44 wide and has an opacity of 0.44.
  const look = useAnimatedStyle(() => ({
    width: GRABBER_REST_W + (GRABBER_ACTIVE_W - GRABBER_REST_W) * dragging.value,
    opacity: 0.28 + 0.32 * dragging.value,
  }));
  return <Animated.View style={[styles.grabber, look]} />;
}

function CloseButton({ onPress }: { onPress: () => void }) {
  return (
    <Pressable
      role="button"
      aria-label="Cerrar"
      hitSlop={8}
      onPress={onPress}
      style={({ pressed }) => pressed && styles.pressed}
    >
      <Glass style={styles.close}>
        <X size={20} color={colors.text} />
      </Glass>
    </Pressable>
  );
}

/**
 * In `dragArea`, `bottom` overrules `inset`, so the area that drags ends `COVER_FADE` above the
 * band's lower end.
 */
const styles = StyleSheet.create({
  band: { position: 'absolute', top: 0, left: 0, right: 0, pointerEvents: 'box-none' },
  dragArea: {
    position: 'absolute',
    inset: 0,
    bottom: COVER_FADE,
    alignItems: 'center',
    paddingTop: 10,
  },
  grabber: { height: 5, borderRadius: 3, backgroundColor: '#FFFFFF' },
  controls: {
    position: 'absolute',
    top: 12,
    left: space.md,
    right: space.md,
    height: 40,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  noLeft: { width: TOUCH_SIZE, pointerEvents: 'none' },
  close: {
    width: TOUCH_SIZE,
    height: TOUCH_SIZE,
    borderRadius: TOUCH_SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { opacity: 0.7 },
});
