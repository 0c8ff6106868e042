/*
 * Checks the arithmetic of split payments with tables of inputs and expected results: surcharges
 * by line, gift card codes and balances, fitting the lines to a total, and sharing out a tip. The
 * functions are called directly, without a service or rendering. Many rows sit right at a limit or
 * at a rounding step, so a changed number there means changed behaviour.
 */
import { normalizeGiftCardCode } from '@/domain/guests/gift-cards/normalizeGiftCardCode';
import { distributeTip } from './distributeTip';
import { maxAmountForFixedBalance, validateGiftCardLines } from './giftCardLines';
import { reconcileSplitLines } from './splitLines';
import { computeSplitSurcharges } from './surcharges';
import type { SurchargeConfig } from './types';

const percent = (value: number): SurchargeConfig => ({ mode: 'PERCENT', value });
const fixed = (value: number): SurchargeConfig => ({ mode: 'FIXED', value });

it.each<[string, [methodId: string | null, amount: string][], number[]]>([
  [
    'a percentage on each line',
    [
      ['credit', '6000'],
      ['credit', '4000'],
    ],
    [180, 120],
  ],
  [
    'a fixed one once',
    [
      ['voucher', '6000'],
      ['voucher', '4000'],
    ],
    [500, 0],
  ],
  [
    'on the first line with an amount',
    [
      ['voucher', ''],
      ['voucher', '0'],
      ['voucher', '1'],
    ],
    [0, 0, 500],
  ],
  [
    'none without method or surcharge',
    [
      [null, '6000'],
      ['cash', '4000'],
    ],
    [0, 0],
  ],
])('surcharges of a split payment: %s', (_case, lines, expected) => {
  // Cash is left out on purpose, to cover a method that has no surcharge. Credit gives 6000 × 3% =
  // 180, while the voucher's 500 is due once, on its first line with an amount above zero.
  const surcharges = new Map([
    ['credit', percent(3)],
    ['voucher', fixed(500)],
  ]);
  const typed = lines.map(([methodId, amount]) => ({ methodId, amount }));
  expect(computeSplitSurcharges(typed, surcharges).perLine).toEqual(expected);
});

test.each([
  ['KOVA-1A2B-3C4D-5E6F', 'KOVA-1A2B-3C4D-5E6F'],
  [' kova 1a2b 3c4d 5e6f ', 'KOVA-1A2B-3C4D-5E6F'],
  ['kova1a2b3c4d5e6f', 'KOVA-1A2B-3C4D-5E6F'],
  ['KOVA – 1A2B-3C4D 5E6F', 'KOVA-1A2B-3C4D-5E6F'],
  ['regalo-7', 'REGALO-7'],
  [undefined, ''],
])('the gift card that people call %p is %p', (typed, code) => {
  expect(normalizeGiftCardCode(typed)).toBe(code);
});

const gift = (giftCardCode: string, amount: number) => ({
  methodType: 'GIFT_CARD' as const,
  giftCardCode,
  amount,
});
const MISSING = 'Ingresá el código de la gift card en cada línea que la use.';
const TOO_MUCH = 'La gift card KOVA-1 tiene saldo insuficiente para lo que se le está cargando.';

it.each<[Parameters<typeof validateGiftCardLines>[0], balance: number | null, string | null]>([
  [[{ methodType: 'CARD', amount: 9000 }], 0, null],
  [[gift('  ', 100)], null, MISSING],
  [[gift('kova-1', 9270)], null, null],
  [[gift('kova-1', 9270)], 9200, TOO_MUCH],
  [[gift(' kova-1', 5000), gift('KOVA-1 ', 4200)], 9200, null],
  [[gift(' kova-1', 5000), gift('KOVA-1 ', 4201)], 9200, TOO_MUCH],
  [[gift('KOVA-1', 1)], 0, TOO_MUCH],
  [[gift('KOVA-2', 9000)], 0, null],
])('gift cards %j with a balance of %p: %p', (lines, balance, expected) => {
  // Only KOVA-1 has a known balance, so the line with KOVA-2 passes. Without a map, no balance is
  // checked at all. Lines with the same card are added up: 5000 + 4200 just fits into 9200, and
  // 4201 is one too many.
  const balances = balance === null ? undefined : new Map([['KOVA-1', balance]]);
  expect(validateGiftCardLines(lines, balances)).toBe(expected);
});

// The payment and its surcharge together must fit into the balance, so the result is rounded down:
// 10,000 / 1.03 is 9708.7, and 9709 would cost more than the card holds.
it.each<[number, SurchargeConfig | undefined, number]>([
  [10_000, undefined, 10_000],
  [10_000, percent(3), 9708],
  [10_300, percent(3), 10_000],
  [5000, fixed(500), 4500],
  [400, fixed(500), 0],
  [-1, undefined, 0],
])('a card with %p and a surcharge of %j pays %p', (balance, surcharge, expected) => {
  expect(maxAmountForFixedBalance(balance, surcharge)).toBe(expected);
});

it.each<[amounts: number[], giftCards: number[], target: number, expected: number[]]>([
  [[6000, 5000], [], 10_000, [6000, 4000]],
  [[10_000, 2000], [], 10_000, [10_000]],
  [[2000, 3000], [], 6000, [2000, 4000]],
  [[3000, 3000], [1], 10_300, [7300, 3000]],
  [[3000, 3000], [0, 1], 10_300, [3000, 3000]],
  [[4000.1, 6000], [], 10_000.35, [4000.1, 6000.25]],
  [[], [], 5000, []],
])('payments of %j, gift cards at %j, fit %p as %j', (amounts, giftCards, target, expected) => {
  // For 3000 and 3000 with a gift card second, 10,300 leaves 4300 open. That goes to the first
  // line, the last one without `fixedAmount`, making it 7300. Where both are gift cards, the sum
  // stays short.
  const lines = amounts.map((amount, index) => ({
    paymentMethodId: 'any',
    offlineId: String(index),
    amount,
    ...(giftCards.includes(index) && { fixedAmount: true as const }),
  }));
  expect(reconcileSplitLines(lines, target).map(({ amount }) => amount)).toEqual(expected);
});

// Shares are whole pesos that add up to the tip. Three thirds of 1000 leave one peso over, which
// goes to the first line, as does the whole tip when all amounts are zero.
it.each([
  [[6000, 4000], 1000, [600, 400]],
  [[3333, 3333, 3334], 1000, [334, 333, 333]],
  [[7300, 3000], 1000, [709, 291]],
  [[0, 0], 1000, [1000, 0]],
  [[6000, 4000], 0, [0, 0]],
])('over %j a tip of %p is shared out as %j', (amounts, tip, expected) => {
  expect(distributeTip(amounts, tip)).toEqual(expected);
});
