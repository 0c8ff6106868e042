export type FontFiles = {
  /** Resolves once texts can be drawn in the app's own type, and rejects when that can't be. */
  load: () => Promise<unknown>;
};
