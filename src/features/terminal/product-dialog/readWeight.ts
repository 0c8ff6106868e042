import { withUnit } from '@/core/text/quantity';

/** Lines have three decimals: less would be a line of nothing. */
const LEAST = 0.0005;
const MOST = 1000;

/** The weight in a quantity field. Null when it can't be sold. */
export function readWeight(typed: string) {
  const weight = Number(typed);
  return weight >= LEAST && weight <= MOST ? weight : null;
}

/** Whoever types grams where kilos are asked for would press a button that is dead without a word. */
export const tooHeavy = (typed: string, unit: string) =>
  Number(typed) > MOST ? `La cantidad máxima es ${withUnit(MOST, unit)}.` : undefined;
