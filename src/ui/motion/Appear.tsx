import type { ReactNode } from 'react';
import type { StyleProp, ViewProps, ViewStyle } from 'react-native';
import Animated, { useReducedMotion } from 'react-native-reanimated';

type AppearProps = Pick<ViewProps, 'aria-live'> & {
  /** Milliseconds. */
  duration: number;
  delay?: number;
  /** How far below its place it starts. */
  rise?: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** Fades its content in when it is first drawn. */
export function Appear({ duration, delay = 0, rise = 0, style, children, ...rest }: AppearProps) {
  const isStill = useReducedMotion();
  const entrance = {
    animationName: {
      from: { opacity: 0, transform: [{ translateY: rise }] },
      to: { opacity: 1, transform: [{ translateY: 0 }] },
    },
    animationDuration: duration,
    animationDelay: delay,
    animationFillMode: 'backwards' as const,
    animationTimingFunction: 'ease-out' as const,
  };
  return (
    <Animated.View {...rest} style={isStill ? style : [style, entrance]}>
      {children}
    </Animated.View>
  );
}
