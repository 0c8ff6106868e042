import { isFixedBalanceLine, normalizeGiftCardCode } from '@/domain/sales/payments/giftCardLines';
import { type PaymentMethodType, tenderKind } from '@/domain/sales/payments/tender/tenderKinds';
import type { PosPaymentMethod, SplitLine, SplitPaymentLine } from '@/domain/sales/payments/types';

export type TenderTypes = ReadonlyMap<string, PaymentMethodType>;

export const tenderTypesOf = (methods: readonly PosPaymentMethod[]): TenderTypes =>
  new Map(methods.map(({ id, type }) => [id, type]));

export const typeOfLine = ({ methodId }: Pick<SplitLine, 'methodId'>, types: TenderTypes) =>
  methodId === null ? undefined : types.get(methodId);

export const isGiftCardLine = (line: Pick<SplitLine, 'methodId'>, types: TenderTypes) =>
  isFixedBalanceLine({ methodType: typeOfLine(line, types) });

export function asksForReference(line: Pick<SplitLine, 'methodId'>, types: TenderTypes) {
  const type = typeOfLine(line, types);
  return type !== undefined && tenderKind(type).asksFor === 'reference';
}

export const createSplitLine = (id: string, amount = ''): SplitLine => ({
  id,
  methodId: null,
  amount,
});

/** As a payment, still under the id of its line. */
export const paymentOfLine = (line: SplitLine, types: TenderTypes): SplitPaymentLine => ({
  paymentMethodId: line.methodId ?? '',
  amount: Number(line.amount),
  offlineId: line.id,
  ...(isGiftCardLine(line, types) && {
    fixedAmount: true,
    giftCardCode: normalizeGiftCardCode(line.giftCardCode),
  }),
  ...(line.reference && asksForReference(line, types) && { reference: line.reference }),
});
