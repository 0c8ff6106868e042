import { normalizeGiftCardCode } from '@/domain/guests/gift-cards/normalizeGiftCardCode';
import { cashDue } from '@/domain/sales/payments/cashReceived';
import { isFixedBalanceLine } from '@/domain/sales/payments/giftCardLines';
import { detailsFor } from '@/domain/sales/payments/paymentBody';
import { reconcileSplitLines } from '@/domain/sales/payments/splitLines';
import { detailsOf } from '@/domain/sales/payments/tender/paymentDetails';
import { type PaymentMethodType, tenderKind } from '@/domain/sales/payments/tender/tenderKinds';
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

/** What has to be known of it, or may, as it is paid now. */
export const detailsOfLine = (line: SplitLine, types: TenderTypes) =>
  detailsFor('split', kindOfLine(line, types), line);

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
  const details = detailsOfLine(line, types);
  return {
    paymentMethodId: line.methodId ?? '',
    amount: Number(line.amount),
    offlineId: line.id,
    ...(kind?.hasBalance && {
      fixedAmount: true,
      giftCardCode: normalizeGiftCardCode(details.giftCardCode),
    }),
    ...detailsOf(details),
  };
}
