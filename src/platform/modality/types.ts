import type { View, ViewProps } from 'react-native';

export type Modality = {
  /** Props of a view that keyboard and screen reader skip while something modal lies over it. */
  dormant: (isDormant: boolean) => ViewProps;
  /** Listens to Android's back button, or to Escape in a browser. Answers how to stop. */
  onBackRequest: (handler: () => void) => () => void;
  /** Ends typing into a field that is about to be covered, so that the keyboard covers nothing. */
  leaveField: () => void;
  /** Marks the control inside such a view that gets the keyboard focus first. */
  initialFocus: ViewProps;
  /** Takes the keyboard focus into a view that has just come up. Answers how to give it back. */
  holdFocus: (view: View) => () => void;
};
