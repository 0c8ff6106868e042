import { isTipSatisfied } from '../tips';
import { missingDetail } from './paymentDetails';
import type { EnteredTender } from './useTender';

type Entered = Pick<EnteredTender, 'kind' | 'details' | 'tipMandatory' | 'tip'>;

/** What a payment of this total still needs, as people read it. */
export function whatIsMissing(
  { kind, details, tipMandatory, tip }: Entered,
  total: number,
): string | null {
  const missing = kind ? kind.whatIsMissing(details, total) : 'Elegí un método';
  return (
    missing ??
    missingDetail(details, total) ??
    (isTipSatisfied(tipMandatory, tip) ? null : 'Agregá la propina')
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
