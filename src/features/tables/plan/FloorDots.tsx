/*
 * Draws the floor's dots as one sheet that follows the camera and wraps round by whole gaps, so
 * that the pattern seems to go on without end.
 */
import { StyleSheet } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import Svg, { Circle, Defs, Pattern, Rect } from 'react-native-svg';
import { colors } from '@/ui/tokens';
import { DOT_GAP, DOT_OFFSET, dotSheet, type FloorCamera, type FloorSize } from './floorGeometry';

type FloorDotsProps = { view: FloorSize; camera: SharedValue<FloorCamera> };

/** As large as the view: a picture of the whole floor would take more memory than a phone has. */
export function FloorDots({ view, camera }: FloorDotsProps) {
  const place = useAnimatedStyle(() => {
    const { x, y, scale } = dotSheet(camera.value);
    return { transform: [{ translateX: x }, { translateY: y }, { scale }] };
  });
  // `dotSheet` moves the sheet left and up by less than one scaled gap, so one more gap on each
  // axis keeps the right and lower edges covered.
  const width = view.w + DOT_GAP;
  const height = view.h + DOT_GAP;
  return (
    <Animated.View style={[styles.sheet, { width, height }, place]} aria-hidden>
      <Svg width={width} height={height}>
        <Defs>
          <Pattern id="floor-dots" width={DOT_GAP} height={DOT_GAP} patternUnits="userSpaceOnUse">
            <Circle cx={DOT_OFFSET} cy={DOT_OFFSET} r={1} fill={colors.textFaint} />
          </Pattern>
        </Defs>
        <Rect width={width} height={height} fill="url(#floor-dots)" opacity={0.2} />
      </Svg>
    </Animated.View>
  );
}

/**
 * Scaling from the corner matches the sums in `dotSheet`; from the centre, the dots would drift
 * off the floor's grid.
 */
const styles = StyleSheet.create({
  sheet: {
    position: 'absolute',
    left: 0,
    top: 0,
    transformOrigin: 'top left',
    pointerEvents: 'none',
  },
});
