import { normalizeGiftCardCode } from '@/domain/guests/gift-cards/normalizeGiftCardCode';
import { computeSurchargeAmount } from './surcharges';
import { type PaymentMethodType, tenderKind } from './tender/tenderKinds';
import type { SurchargeConfig } from './types';

type MethodOfLine = { methodType?: PaymentMethodType | null };

/** Whether the payment is bounded by the balance of a card. */
export const isFixedBalanceLine = ({ methodType }: MethodOfLine) =>
  methodType != null && tenderKind(methodType).hasBalance;

const toCents = (pesos: number) => Math.round(pesos * 100);

type GiftCardLine = MethodOfLine & { giftCardCode?: string; amount: number };

/**
 * What keeps the gift cards of a split payment from being charged, if anything. `balances` goes by
 * normalised codes; a card that nobody has looked up is left to the server.
 */
export function validateGiftCardLines(
  lines: readonly GiftCardLine[],
  balances?: ReadonlyMap<string, number>,
): string | null {
  const charged = new Map<string, number>();
  for (const { giftCardCode, amount } of lines.filter(isFixedBalanceLine)) {
    const code = normalizeGiftCardCode(giftCardCode);
    charged.set(code, (charged.get(code) ?? 0) + Math.max(0, amount));
  }
  if (charged.has('')) return 'Ingresá el código de la gift card en cada línea que la use.';
  for (const [code, amount] of charged) {
    const balance = balances?.get(code);
    if (balance !== undefined && toCents(amount) > toCents(balance)) {
      return `La gift card ${code} tiene saldo insuficiente para lo que se le está cargando.`;
    }
  }
  return null;
}

/** The most that a card can pay of an order, with the surcharge that comes on top. */
export function maxAmountForFixedBalance(balance: number, surcharge?: SurchargeConfig): number {
  if (!Number.isFinite(balance) || balance <= 0) return 0;
  if (!surcharge) return balance;
  const { mode, value } = surcharge;
  const exact = mode === 'PERCENT' ? (balance * 100) / (100 + value) : balance - value;
  const amount = Math.max(0, Math.floor(exact));
  // Rounded up to the cent, the surcharge may go beyond the balance.
  const isTooMuch =
    toCents(amount + computeSurchargeAmount(amount, 0, mode, value)) > toCents(balance);
  return isTooMuch ? amount - 1 : amount;
}
