import type { BlurEvent, TextInputProps, View, ViewProps } from 'react-native';

export type Modality = {
  /** Props of a view that keyboard and screen reader skip while something modal lies over it. */
  dormant: (isDormant: boolean) => ViewProps;
  /** Listens to the back button of Android or a browser, and to Escape there. Answers how to stop. */
  onBackRequest: (handler: () => void) => () => void;
  /** The same for a screen with steps, which Escape doesn't leave. `false` does as elsewhere. */
  onScreenBack: (handler: () => boolean) => () => void;
  /** Has a browser ask before its tab is closed or loaded anew while there is work to lose. Answers how to stop. */
  onTabClose: (hasWork: () => boolean) => () => void;
  /** Goes on once a screen is in front again and nothing takes the way there for a press on back. Answers how to stop. */
  afterReturn: (goOn: () => void) => () => void;
  /** Ends typing into a field that is about to be covered, so that the keyboard covers nothing. */
  leaveField: () => void;
  /** Whether a field loses the focus only for a while: people get it back where they were, and go on typing. */
  isInterrupted: (event: BlurEvent) => boolean;
  /** Marks the control inside such a view that gets the keyboard focus first. */
  initialFocus: ViewProps;
  /** For a field in which people go on typing after "Enter", where that doesn't put away a keyboard on the screen. */
  staysOnEnter: TextInputProps;
  /** Takes the keyboard focus into a view that has just come up. Answers how to give it back. */
  holdFocus: (view: View) => () => void;
};
