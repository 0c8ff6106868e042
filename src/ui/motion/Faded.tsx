import type { ViewProps } from 'react-native';
import Animated from 'react-native-reanimated';

type FadedProps = ViewProps & { isFaded: boolean };

const HIDDEN_WAIT_MS = 250;

/** What can't be used now looks faint, but not for the moment that a quick save takes. */
export const Faded = ({ isFaded, style, ...view }: FadedProps) => (
  <Animated.View
    {...view}
    style={[
      style,
      {
        opacity: isFaded ? 0.55 : 1,
        transitionProperty: 'opacity',
        transitionDuration: 160,
        transitionDelay: isFaded ? HIDDEN_WAIT_MS : 0,
      },
    ]}
  />
);
