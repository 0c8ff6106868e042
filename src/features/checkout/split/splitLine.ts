import { normalizeGiftCardCode } from '@/domain/guests/gift-cards/normalizeGiftCardCode';
import { isFixedBalanceLine } from '@/domain/sales/payments/giftCardLines';
import type { EnteredDetails } from '@/domain/sales/payments/tender/tenderFields';
import {
  detailsFor,
  type PaymentMethodType,
  tenderKind,
} from '@/domain/sales/payments/tender/tenderKinds';
import type { PosPaymentMethod, SplitLine, SplitPaymentLine } from '@/domain/sales/payments/types';

export type TenderTypes = ReadonlyMap<string, PaymentMethodType>;

export const tenderTypesOf = (methods: readonly PosPaymentMethod[]): TenderTypes =>
  new Map(methods.map(({ id, type }) => [id, type]));

export const typeOfLine = ({ methodId }: Pick<SplitLine, 'methodId'>, types: TenderTypes) =>
  methodId === null ? undefined : types.get(methodId);

export const isGiftCardLine = (line: Pick<SplitLine, 'methodId'>, types: TenderTypes) =>
  isFixedBalanceLine({ methodType: typeOfLine(line, types) });

export function kindOfLine(line: Pick<SplitLine, 'methodId'>, types: TenderTypes) {
  const type = typeOfLine(line, types);
  return type === undefined ? null : tenderKind(type);
}

export const createSplitLine = (id: string, amount = ''): SplitLine => ({
  id,
  methodId: null,
  amount,
});

/** As a payment, still under the id of its line. */
export function paymentOfLine(line: SplitLine, types: TenderTypes): SplitPaymentLine {
  const kind = kindOfLine(line, types);
  const { giftCardCode, reference }: EnteredDetails = kind ? detailsFor(kind, line) : {};
  return {
    paymentMethodId: line.methodId ?? '',
    amount: Number(line.amount),
    offlineId: line.id,
    ...(kind?.hasBalance && {
      fixedAmount: true,
      giftCardCode: normalizeGiftCardCode(giftCardCode),
    }),
    ...(reference && { reference }),
  };
}
