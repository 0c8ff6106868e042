/*
 * Pins how stored values become texts and how texts become what is sent, for the program and for
 * its rules.
 */
import type { LoyaltyProgram } from '@/domain/guests/loyalty/types';
import { NEW_PROGRAM, newProgram, programChanges, programFields } from './programFields';
import { readRule, ruleFields } from './rules/ruleInput';

// The empty pointsExpiryDays is missing from the first request, and the points fields are missing
// from the second although the state still holds them.
test('a new program is sent with what its type needs', () => {
  expect(newProgram(NEW_PROGRAM)).toEqual({
    name: 'Programa de Fidelidad',
    type: 'POINTS',
    earnBasis: 'NET_PRE_TAX',
    pointsPerUnitSpent: 1,
    unitAmount: 1000,
    redemptionThreshold: 500,
    pointValueAmount: 1,
  });
  expect(newProgram({ ...NEW_PROGRAM, type: 'CASHBACK', cashbackPercent: '2.5' })).toEqual({
    name: 'Programa de Fidelidad',
    type: 'CASHBACK',
    earnBasis: 'NET_PRE_TAX',
    cashbackPercent: 2.5,
  });
});

test('parts of a peso stay parts of a peso, and an empty limit is none', () => {
  // Only three fields are given. The others read as undefined, which is how dailyEarnPointCap
  // comes out as an empty text.
  const stored = { unitAmount: '1000.00', pointValueAmount: '12.50', cashbackPercent: '0.00' };
  expect(programFields(stored as LoyaltyProgram)).toMatchObject({
    unitAmount: '1000',
    pointValueAmount: '12.5',
    cashbackPercent: '',
    dailyEarnPointCap: '',
  });
  expect(
    programChanges({ pointValueAmount: '0.5', redemptionThreshold: '', dailyEarnPointCap: '' }),
  ).toEqual({ pointValueAmount: 0.5, redemptionThreshold: 0, dailyEarnPointCap: null });
});

// Each row is laid over the defaults of ruleFields, so the second gets its EXCLUSION from there.
// It also loses its productId, as the scope ALL has no target.
test.each([
  [{ scope: 'PRODUCT' }, 'Elegí un producto.'],
  [
    { scope: 'ALL', productId: 'p1' },
    { ruleType: 'EXCLUSION', scope: 'ALL' },
  ],
  [
    { ruleType: 'EARN_MULTIPLIER', scope: 'CATEGORY', categoryId: 'c1', multiplier: '' },
    { ruleType: 'EARN_MULTIPLIER', scope: 'CATEGORY', categoryId: 'c1', multiplier: 1 },
  ],
] as const)('a rule with %j is sent as %j', (fields, sent) => {
  expect(readRule({ ...ruleFields(), ...fields })).toEqual(sent);
});
