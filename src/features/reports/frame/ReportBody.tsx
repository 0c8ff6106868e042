import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { type CSSTransitionProperties } from 'react-native-reanimated';
import { space } from '@/ui/tokens';

type ReportBodyProps = {
  /** Newer figures, or those of another period, are on their way. */
  isOutdated?: boolean;
  children: ReactNode;
};

export const ReportBody = ({ isOutdated = false, children }: ReportBodyProps) => (
  <Animated.View
    aria-busy={isOutdated}
    style={[styles.body, FADING, isOutdated && styles.outdated]}
  >
    {children}
  </Animated.View>
);

/** Only a slow answer lets the last figures fade. */
const FADING: CSSTransitionProperties = {
  transitionProperty: 'opacity',
  transitionDuration: 200,
  transitionDelay: 200,
};

const styles = StyleSheet.create({
  body: { gap: space.xl },
  outdated: { opacity: 0.45 },
});
