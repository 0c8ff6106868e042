import { cashDue } from '../cashReceived';

const NOTES = [1000, 2000, 5000, 10_000, 20_000];
const NOTES_SHOWN = 4;

/** What customers hand over: the exact amount or the next notes above it. */
export function cashChoices(total: number) {
  const exact = cashDue(total).toNumber();
  return { exact, notes: NOTES.filter((note) => note > exact).slice(0, NOTES_SHOWN) };
}
