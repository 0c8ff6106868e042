import { cashChoices } from './blocks/cashChoices';

/** Kept in place of an amount: exact cash stays exact when a tip or a coupon changes the total. */
const EXACT = 'exact';

type CashChoice = {
  total: number;
  /** What `choose` was given last. */
  chosen: string;
  choose: (chosen: string) => void;
};

/** The field of the cash received, in digits, as it stands at this total. */
export function cashField({ total, chosen, choose }: CashChoice) {
  const exact = String(cashChoices(total).exact);
  return {
    amountReceived: chosen === EXACT ? exact : chosen,
    setAmountReceived: (digits: string) => choose(total > 0 && digits === exact ? EXACT : digits),
  };
}

/** What is left of it once a part has paid for something else, so that the change stays the same. */
export const cashLeft = (chosen: string, spent: number) =>
  chosen === EXACT ? EXACT : String(Math.max(0, Number(chosen) - spent));
