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
   * Asks for the permissions it needs, and rejects without them. Until `task` ends, timers go on in
   * the background, and not only its own.
   */
  start: (
    notice: ForegroundNotice,
    task: (isRunning: () => boolean) => Promise<void>,
  ) => Promise<void>;
  stop: () => Promise<void>;
};
