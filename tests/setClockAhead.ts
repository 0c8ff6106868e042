const { now } = Date;

/** Sets the device's clock, and lets it go on from there: one that stands still looks as if it were set back. */
export const setClockAhead = (milliseconds: number) =>
  jest.spyOn(Date, 'now').mockImplementation(() => now() + milliseconds);
