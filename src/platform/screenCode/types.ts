export type ScreenCode = {
  /** Brings the code of a route's screen, which can then be drawn at once. */
  load: (route: string) => Promise<unknown>;
  /**
   * Brings that of all others while the app has nothing to do, and what was lost on its way. The screen
   * of `first` comes before them, with the sheets that it opens.
   */
  loadRest: (first: string) => Promise<void>;
};
