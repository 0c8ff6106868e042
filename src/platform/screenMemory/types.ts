export type ScreenMemory = {
  /** How many apps keep the screens that people have visited. */
  apps: number;
};
