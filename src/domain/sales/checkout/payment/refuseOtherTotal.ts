import { formatCLP, toDecimal } from '@/core/money/money';
import { SaleProblem } from '../../SaleProblem';
import type { SaleProgress } from '../sale-record/types';

/** Nobody pays a sum that wasn't on the screen, whether it is more or less: that one has to show first. */
export class OtherTotal extends SaleProblem {
  constructor(
    text: string,
    /** What the server asks for, before the tip. */
    readonly asked: {
      base: number;
      surcharge: number;
      /** How much of the surcharge each part of a shared payment bears, by its id. */
      ofParts?: ReadonlyMap<string, number>;
    },
  ) {
    super(text);
  }
}

/** There are no coins below one peso. */
export const isSameSum = (one: number, other: number) =>
  toDecimal(one).minus(other).abs().lessThan(1);

type OnScreen = {
  /** With the surcharge, and without the tip. */
  amount: number;
  surcharge: number;
  tip: number;
};

/** `base` is null where only the whole amount is known. */
export function refuseOtherTotal(
  amount: number,
  base: number | null,
  onScreen: OnScreen,
  ofParts?: OtherTotal['asked']['ofParts'],
  /** Of parts that were paid. It is owed again, so that all parts come to more than the bill. */
  givenBack = 0,
) {
  if (isSameSum(amount, onScreen.amount)) return;
  const [asked, shown] = [amount, onScreen.amount].map((sum) =>
    formatCLP(toDecimal(sum).plus(onScreen.tip)),
  );
  const known = Math.min(amount, base ?? Math.max(0, amount - onScreen.surcharge));
  const total = givenBack > 0 ? `Con ${formatCLP(givenBack)} devueltos, el total` : 'El total';
  throw new OtherTotal(
    `${total} quedó en ${asked}. En pantalla eran ${shown}: revisalo y volvé a cobrar.`,
    { base: known, surcharge: toDecimal(amount).minus(known).toNumber(), ofParts },
  );
}

/**
 * Surcharges of several tenders are known only once the sale has been shared out. `expected` is what it comes to where
 * the service hasn't said so.
 */
export function refuseOtherBase(
  sale: SaleProgress,
  shownBase: number,
  expected: number | null = null,
) {
  const base = dueBeforeSurcharge(sale) ?? expected;
  if (base === null || sale.isPaid || sale.isPartPaid) return;
  refuseOtherTotal(base, base, { amount: shownBase, surcharge: 0, tip: 0 });
}

/** Once a part is paid, the rest has to be what the other parts come to on the screen, which is `shownRest`. */
export function refuseOtherRest(sale: SaleProgress, shownBase: number, shownRest: number) {
  const rest = dueBeforeSurcharge(sale);
  if (rest === null || sale.isPaid || !sale.isPartPaid) return;
  const base = toDecimal(shownBase).minus(shownRest).plus(rest).toNumber();
  refuseOtherTotal(base, base, { amount: shownBase, surcharge: 0, tip: 0 });
}

export const dueBeforeSurcharge = ({ hasSurcharge, due, dueWithoutSurcharge }: SaleProgress) =>
  hasSurcharge ? dueWithoutSurcharge : due;
