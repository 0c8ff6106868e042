/*
 * Turns a cash difference into the tone, colour and texts that tell how a till came out. The sign
 * picks surplus or shortage, the size picks how grave it sounds, and the amount is shown without
 * its sign.
 */
import type Decimal from 'decimal.js';
import { formatCLP, toDecimal } from '@/core/money/money';

/** Pesos from which a difference is more than rounding. */
export const CASH_VARIANCE_MINOR_THRESHOLD = 1000;

export type CashVariance = {
  tone: 'balanced' | 'minor' | 'over' | 'short';
  color: 'success' | 'warning' | 'danger';
  label: string;
  title: string;
  hint: string;
  /** How much, without its sign. */
  absFormatted: string;
  isBalanced: boolean;
};

/** The verdict on what was counted minus what was expected. */
export function cashVarianceStatus(difference: Decimal.Value | null | undefined): CashVariance {
  // A missing difference becomes zero, and so comes out as balanced.
  const amount = toDecimal(difference || 0);
  // There are no coins below one peso.
  const isBalanced = amount.abs().lessThan(1);
  const absFormatted = formatCLP(amount.abs());
  if (isBalanced) {
    return {
      tone: 'balanced',
      color: 'success',
      label: 'Cuadrada',
      title: 'La caja cuadra',
      hint: 'El efectivo contado coincide con lo esperado.',
      absFormatted,
      isBalanced,
    };
  }
  // The limit itself is no longer minor: 999 over gives 'minor', 1000 over gives 'over'.
  const isMinor = amount.abs().lessThan(CASH_VARIANCE_MINOR_THRESHOLD);
  // Zero has returned above: decimal.js calls it positive, and it would pass for a surplus here.
  const verdict = amount.isPositive() ? surplus(isMinor) : shortage(isMinor);
  return {
    ...verdict,
    title: `${verdict.label} de ${absFormatted}`,
    absFormatted,
    isBalanced,
  };
}

/**
 * Stays a warning at whatever size; only a shortage can turn to danger.
 */
const surplus = (isMinor: boolean) =>
  ({
    tone: isMinor ? 'minor' : 'over',
    color: 'warning',
    label: 'Sobrante',
    hint: isMinor
      ? 'Hay un poco más de efectivo del esperado (puede ser redondeo).'
      : 'Hay más efectivo del esperado. Puede ser una venta sin registrar o un error de conteo.',
  }) as const;

const shortage = (isMinor: boolean) =>
  ({
    tone: isMinor ? 'minor' : 'short',
    color: isMinor ? 'warning' : 'danger',
    label: 'Faltante',
    hint: isMinor
      ? 'Falta un poco de efectivo (puede ser redondeo). Conviene recontar.'
      : 'Falta efectivo en el cajón. Contá de nuevo; cerrar con esta diferencia requiere la autorización de un encargado.',
  }) as const;
