import { toDecimal } from '@/core/money/money';
import { withLastCents } from './refundAmounts';

test.each([
  ['10155, which is all of it as shown', 10155, '10154.21', 10154.21],
  ['10154, which leaves only cents', 10154, '10154.21', 10154.21],
  ['a peso less', 9999, '10000.00', 9999],
  ['a peso too much', 10001, '10000.00', 10001],
  ['nothing', 0, '0.21', 0],
])('whoever asks for %s', (_case, asked, available, given) => {
  expect(withLastCents(asked, toDecimal(available))).toBe(given);
});
