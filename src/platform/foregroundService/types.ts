export type ForegroundNotice = {
  title: string;
  message: string;
  /** What a touch on the notice opens. */
  link: string;
  color: string;
};

/** Keeps the app working while nobody looks at it, under a notice that stays. */
export type ForegroundService = {
  /**
   * Rejects without the permissions it needs, for which it asks once until `stop`. Until `task` ends,
   * timers go on in the background, and not only its own.
   */
  start: (
    notice: ForegroundNotice,
    task: (isRunning: () => boolean) => Promise<void>,
  ) => Promise<void>;
  stop: () => Promise<void>;
};
