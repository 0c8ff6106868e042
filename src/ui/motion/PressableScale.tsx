/*
 * Wraps the app's `Pressable` so that it shrinks on a spring while held and springs back on
 * release: the press handlers set one shared value, and the animated style reads it.
 */
import type { ComponentProps } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Animated, {
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withSpring,
} from 'react-native-reanimated';
import { haptics } from '@/platform/haptics';
import { Pressable } from './Pressable';
import { SPRINGS } from './springs';

type PressableScaleProps = Omit<ComponentProps<typeof Pressable>, 'style'> & {
  /**
   * Plain styles only, because the animated one is put after it in an array.
   */
  style?: StyleProp<ViewStyle>;
  /** The size while pressed. */
  scaleTo?: number;
  /** A light impact on press-in. */
  haptic?: boolean;
};

/**
 * Made once, outside the component: one created during a render would be a new type each time and
 * remount.
 */
const AnimatedPressable = Animated.createAnimatedComponent(Pressable);

export function PressableScale({
  style,
  scaleTo = 0.97,
  haptic = false,
  onPressIn,
  onPressOut,
  ...rest
}: PressableScaleProps) {
  // With reduced motion the scale stays at 1 and its style is left off; haptics and the caller's
  // handlers still run.
  const isStill = useReducedMotion();
  const scale = useSharedValue(1);
  const scaled = useAnimatedStyle(() => ({ transform: [{ scale: scale.value }] }));
  return (
    <AnimatedPressable
      {...rest}
      style={isStill ? style : [style, scaled]}
      onPressIn={(event) => {
        if (!isStill) scale.set(withSpring(scaleTo, SPRINGS.press));
        if (haptic) haptics.tap();
        onPressIn?.(event);
      }}
      onPressOut={(event) => {
        if (!isStill) scale.set(withSpring(1, SPRINGS.press));
        onPressOut?.(event);
      }}
    />
  );
}
