import { toDecimal } from './money';

/** A stored amount as forms hold it: whole pesos in bare digits, nothing for a missing one. */
export const wholePesosText = (amount: string | number | null | undefined) =>
  amount === null || amount === undefined || amount === '' ? '' : toDecimal(amount).toFixed(0);
