/*
 * Runs the hook against the demo service, lets the first quote fail and checks that the hook asks
 * again by itself.
 */
import { renderHook, waitFor } from '@testing-library/react-native';
import { shift } from '#tests/checkoutShift';
import { usePromotionPreview } from './usePromotionPreview';

const QUOTE = 'pos-orders/quote-promotions';
const questions = () => shift.demo.switches.received.filter(({ path }) => path === QUOTE).length;

it('still finds out what a coupon takes off when the service stumbles over the first question', async () => {
  shift.demo.switches.add({ path: QUOTE, answer: { status: 500 } });
  const { result } = renderHook(() => usePromotionPreview('BOLDO10', null));
  await waitFor(() => expect(questions()).toBe(1));
  await waitFor(() => expect(result.current).toMatchObject({ discount: 1580, couponValid: true }));
  expect(result.current.loading).toBe(false);
  // The failed question and its retry; a quote that was read sets no further timer.
  expect(questions()).toBe(2);
});
