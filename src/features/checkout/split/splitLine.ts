import { normalizeGiftCardCode } from '@/domain/guests/gift-cards/normalizeGiftCardCode';
import { cashDue } from '@/domain/sales/payments/cashReceived';
import { isFixedBalanceLine } from '@/domain/sales/payments/giftCardLines';
import { reconcileSplitLines } from '@/domain/sales/payments/splitLines';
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

/**
 * What each line pays of this total, without surcharges, still under its id. People share out whole pesos: of weighed
 * goods, the service may ask for some centavos more or less.
 */
export const basesOf = (lines: readonly SplitLine[], total: number, types: TenderTypes) =>
  reconcileSplitLines(
    lines.map((line) => paymentOfLine(line, types)),
    cashDue(total).toNumber(),
  );

function paymentOfLine(line: SplitLine, types: TenderTypes): SplitPaymentLine {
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
