export type Clock = {
  now: () => Date;
  iso: () => string;
  /** Sets the clock to an instant, from which it goes on. */
  set: (instant: Date) => void;
};

export function createClock(): Clock {
  let offset = 0;
  const now = () => new Date(Date.now() + offset);
  return {
    now,
    iso: () => now().toISOString(),
    set: (instant) => {
      offset = instant.getTime() - Date.now();
    },
  };
}
