import { cashChoices } from './blocks/cashChoices';
import { cashDue, computeReceivedAndChange } from './cashReceived';

/** Kept in place of an amount: exact cash stays exact when a tip or a coupon changes the total. */
const EXACT = 'exact';

type CashChoice = {
  total: number;
  /** What `choose` was given last. */
  chosen: string;
  choose: (chosen: string) => void;
};

const exactCash = (total: number) => String(cashChoices(total).exact);

const receivedAt = (total: number, chosen: string) =>
  chosen === EXACT ? exactCash(total) : chosen;

/** The field of the cash received, in digits, as it stands at this total. */
export const cashField = ({ total, chosen, choose }: CashChoice) => ({
  amountReceived: receivedAt(total, chosen),
  setAmountReceived: (digits: string) =>
    choose(total > 0 && digits === exactCash(total) ? EXACT : digits),
});

/** What was handed over for this total; 0 with any other tender than cash. */
export const cashGiven = (
  { isCashMethod, amountReceived }: { isCashMethod: boolean; amountReceived: string },
  total: number,
) => (isCashMethod ? Number(receivedAt(total, amountReceived)) : 0);

/** A promotion may leave nothing to hand over. */
export const isFreeInCash = (total: number) => cashDue(total).isZero();

export const isEnoughCash = (total: number, chosen: string) =>
  isFreeInCash(total) || computeReceivedAndChange(receivedAt(total, chosen), total).receivedEnough;

/** What is left of it once a part has paid for something else, so that the change stays the same. */
export const cashLeft = (chosen: string, spent: number) =>
  chosen === EXACT ? EXACT : String(Math.max(0, Number(chosen) - spent));
