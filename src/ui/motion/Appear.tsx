/*
 * Plays a CSS entrance when the view mounts: a fade alone, or one joined by a slide of 12 up into
 * place. With reduced motion the content stands there at once, without even the delay.
 */
import type { ReactNode } from 'react';
import type { StyleProp, ViewProps, ViewStyle } from 'react-native';
import Animated, { css, useReducedMotion } from 'react-native-reanimated';

type AppearProps = Pick<ViewProps, 'aria-live'> & {
  /** Milliseconds. */
  duration: number;
  delay?: number;
  /** Also slides up into its place. */
  rises?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

const FADE = css.keyframes({ from: { opacity: 0 }, to: { opacity: 1 } });
const RISE = css.keyframes({
  from: { opacity: 0, transform: [{ translateY: 12 }] },
  to: { opacity: 1, transform: [{ translateY: 0 }] },
});

/** Fades its content in when it is first drawn. */
export function Appear({ duration, delay = 0, rises, style, children, ...rest }: AppearProps) {
  const isStill = useReducedMotion();
  // During the delay "backwards" already holds the first keyframe; otherwise the content would
  // show, vanish and only then fade in.
  const entrance = {
    animationName: rises ? RISE : FADE,
    animationDuration: duration,
    animationDelay: delay,
    animationFillMode: 'backwards',
    animationTimingFunction: 'ease-out',
  } as const;
  return (
    <Animated.View {...rest} style={isStill ? style : [style, entrance]}>
      {children}
    </Animated.View>
  );
}
