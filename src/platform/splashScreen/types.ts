/** The picture that the system shows while the app starts. */
export type SplashScreen = {
  /** Leaves it up until `hide`, instead of until the first thing is drawn. */
  keep: () => void;
  hide: () => void;
};
