import { isFreeInCash } from '../exactCash';
import { isTipSatisfied } from '../tips';
import { missingDetail } from './paymentDetails';
import type { EnteredTender } from './useTender';

type Entered = Pick<EnteredTender, 'kind' | 'details' | 'tipMandatory' | 'tip'>;

/** Of nothing, each percentage is nothing: whoever pays no bill needn't tip either. */
export const isTipAsked = (
  { tipMandatory, tip }: Pick<Entered, 'tipMandatory' | 'tip'>,
  total: number,
) => tipMandatory && !isFreeInCash(total - tip);

/** Whoever has chosen one before a discount left nothing to pay can take it back. */
export const isTipOffered = (
  tender: Pick<EnteredTender, 'tipsEnabled' | 'tipMandatory' | 'tipAllowCustom' | 'tip'>,
  total: number,
) =>
  tender.tipsEnabled &&
  (!tender.tipMandatory || tender.tipAllowCustom || tender.tip > 0 || isTipAsked(tender, total));

/** What a payment of this total, which holds the tip, still needs, as people read it. */
export function whatIsMissing(entered: Entered, total: number): string | null {
  const { kind, details, tip } = entered;
  const missing = kind ? kind.whatIsMissing(details, total) : 'Elegí un método';
  return (
    missing ??
    missingDetail(details, total) ??
    (isTipSatisfied(isTipAsked(entered, total), tip) ? null : 'Agregá la propina')
  );
}

/** Asked again where money is sent: a button may be pressed that a screen should have kept grey. */
export const whyNotCharged = (
  tender: Entered & Pick<EnteredTender, 'tipProblem'>,
  total: number,
): string | null => whatIsMissing(tender, total) ?? tender.tipProblem;

/** Whether everything is there that a payment of this total needs. */
export const isTenderComplete = (tender: Entered, total: number) =>
  whatIsMissing(tender, total) === null;
