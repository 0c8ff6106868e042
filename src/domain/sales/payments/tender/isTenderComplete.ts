import { isTipSatisfied } from '../tips';
import type { EnteredDetails } from './tenderFields';
import type { EnteredTender } from './useTender';

type Entered = EnteredDetails & Pick<EnteredTender, 'kind'>;

/** What a payment of this total still needs, but for its tip. */
export const whatIsMissing = ({ kind, ...details }: Entered, total: number) =>
  kind ? kind.whatIsMissing(details, total) : 'Elegí un método';

/** Whether everything is there that a payment of this total needs. */
export const isTenderComplete = (
  tender: Entered & Pick<EnteredTender, 'tipMandatory' | 'tip'>,
  total: number,
) => whatIsMissing(tender, total) === null && isTipSatisfied(tender.tipMandatory, tender.tip);
