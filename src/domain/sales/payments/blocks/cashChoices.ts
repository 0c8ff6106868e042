const NOTES = [1000, 2000, 5000, 10_000, 20_000];
const NOTES_SHOWN = 4;

/** What customers hand over: the exact amount, in whole pesos, or the next notes above it. */
export const cashChoices = (total: number) => ({
  exact: Math.ceil(total),
  notes: NOTES.filter((note) => note > total).slice(0, NOTES_SHOWN),
});
