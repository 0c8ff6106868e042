import { isEnoughCash } from '../exactCash';
import { isTipSatisfied } from '../tips';
import type { EnteredTender } from './useTender';

type Entered = Pick<
  EnteredTender,
  | 'methodName'
  | 'isCashMethod'
  | 'amountReceived'
  | 'isGiftCardMethod'
  | 'giftCardCode'
  | 'tipMandatory'
  | 'tip'
>;

export const hasEnoughCash = (
  { isCashMethod, amountReceived }: Pick<Entered, 'isCashMethod' | 'amountReceived'>,
  total: number,
) => !isCashMethod || isEnoughCash(total, amountReceived);

/** Whether everything is there that a payment of this total needs. */
export const isTenderComplete = (tender: Entered, total: number) =>
  Boolean(tender.methodName) &&
  hasEnoughCash(tender, total) &&
  (!tender.isGiftCardMethod || tender.giftCardCode.trim() !== '') &&
  isTipSatisfied(tender.tipMandatory, tender.tip);
