import type { ViewProps } from 'react-native';

/** In a browser, a press beside a field ends the typing. */
export const KEEPS_FOCUS = {
  onMouseDown: (event: Event) => event.preventDefault(),
} as ViewProps;
