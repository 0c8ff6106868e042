import { LOCALE } from '@/core/config/constants';
import { formatDate } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import type { ServerAmount } from '@/domain/orders/types';

/** How a deposit or a fee stands, or null where none is asked for. */
export function describirCargo(
  amount: ServerAmount | null | undefined,
  chargedAt: string | null | undefined,
  zone?: string | null,
): string | null {
  const pesos = Number(amount ?? 0);
  if (!Number.isFinite(pesos) || pesos <= 0) return null;
  if (!chargedAt) return `${formatCLP(amount)} · Pendiente de cobro`;
  const date = formatDate(chargedAt, LOCALE, zone);
  return `${formatCLP(amount)} · Cobrado${date ? ` el ${date}` : ''}`;
}
