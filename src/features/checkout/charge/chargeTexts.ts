/*
 * Holds the wording of the charge sheet and the small rules that choose it, with no state of its
 * own. Amounts pass through formatCLP, and `minus` adds the sign for those that lower the bill.
 * `optionsSummary` takes the reductions of a sale and gives one line for the folded options,
 * asking `couponText` for the coupon's part.
 */
import { formatCLP } from '@/core/money/money';
import type { PromotionPreview } from './usePromotionPreview';

export const minus = (amount: number) => `− ${formatCLP(amount)}`;

/** What has been paid, or may have been, is not asked for again. */
export const itemsCaption = (count: number, isPaymentBegun = false) =>
  `${count} ${count === 1 ? 'ítem' : 'ítems'} · ${isPaymentBegun ? 'total de la venta' : 'a cobrar'}`;

export const SPLIT_BEGUN = 'Una parte ya se cobró o espera respuesta: no cobres el total.';

/**
 * The cases ending in BeforeChange are for a cart that was altered after the earlier charge, so
 * their texts warn about the total on screen. Of the two unanswered cases, only the one with an
 * unchanged cart tells the cashier to press "Cobrar" straight away.
 */
export const EARLIER_CHARGE = {
  paid: {
    title: 'Esta venta ya está pagada',
    description: 'No recibas otro pago. Tocá "Cobrar" para terminarla.',
  },
  unanswered: {
    title: 'Ya hubo un cobro, y quedó sin respuesta',
    description:
      'Si el cliente ya pagó, no le pidas otro pago. Tocá "Cobrar": se registra una sola vez.',
  },
  paidBeforeChange: {
    title: 'El cobro anterior sí entró',
    description: 'No pidas este total: tocá "Cobrar" y en el carrito queda lo que falta.',
  },
  partPaidBeforeChange: {
    title: 'Una parte de esta venta ya se pagó',
    description: 'No pidas este total: tocá "Cobrar" y en el carrito queda lo nuevo.',
  },
  unansweredBeforeChange: {
    title: 'Antes de cambiar el carrito hubo un cobro sin respuesta',
    description: 'Preguntale al cliente si ya lo pagó, antes de pedirle este total.',
  },
};

export type EarlierCharge = keyof typeof EARLIER_CHARGE;

type Reductions = {
  discountAmount: number;
  promoDiscount: number;
  loyaltyCredit: number;
  couponCode: string;
  couponValid: PromotionPreview['couponValid'];
};

/** What the folded options hold. */
export function optionsSummary({
  discountAmount,
  promoDiscount,
  loyaltyCredit,
  couponCode,
  couponValid,
}: Reductions): string {
  // A reduction of zero leaves `false` here, which the filter drops. A discount of 1000 and points
  // for 500 give "Descuento $1.000 · Puntos $500".
  const parts = [
    discountAmount > 0 && `Descuento ${formatCLP(discountAmount)}`,
    promoDiscount > 0 && `Promoción ${formatCLP(promoDiscount)}`,
    loyaltyCredit > 0 && `Puntos ${formatCLP(loyaltyCredit)}`,
    couponCode.trim() !== '' && couponText(couponValid),
  ].filter(Boolean);
  // With nothing entered the join is an empty string, and the line names what can be found inside
  // instead.
  return parts.join(' · ') || 'Descuento, cupón y puntos';
}

/**
 * `undefined` means there is no verdict on the coupon, so it must be told apart from `false`
 * before the truth test.
 */
function couponText(isValid: boolean | undefined) {
  if (isValid === undefined) return 'Cupón ingresado';
  return isValid ? 'Cupón aplicado' : 'Cupón no válido';
}
