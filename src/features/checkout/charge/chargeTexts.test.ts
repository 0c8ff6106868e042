/*
 * Checks the one line that sums up the folded options, from none in use to several at once.
 */
import { optionsSummary } from './chargeTexts';

/**
 * The blank coupon code counts as none: the first row adds nothing and expects the general text.
 */
const NOTHING = {
  discountAmount: 0,
  promoDiscount: 0,
  loyaltyCredit: 0,
  couponCode: ' ',
  couponValid: undefined,
};

it.each([
  [{}, 'Descuento, cupón y puntos'],
  [{ couponCode: 'BOLDO10' }, 'Cupón ingresado'],
  [
    { couponCode: 'BOLDO10', couponValid: false, loyaltyCredit: 500 },
    'Puntos $500 · Cupón no válido',
  ],
  [
    { discountAmount: 1000, promoDiscount: 1480, couponCode: 'BOLDO10', couponValid: true },
    'Descuento $1.000 · Promoción $1.480 · Cupón aplicado',
  ],
])('the folded options say what they hold: %j', (reductions, text) => {
  expect(optionsSummary({ ...NOTHING, ...reductions })).toBe(text);
});
