/*
 * Checks the arithmetic of a split: what remains to share out, why it can't be charged yet, and
 * what each part costs with surcharge and tip. The surcharges that splitTotals works out per line
 * are handed on to partCharges and openParts, so that the three have to agree to the peso. A test
 * that needs other rates or balances builds its own maps and leaves the shared ones alone.
 */
import type { SplitLine, SurchargeConfig } from '@/domain/sales/payments/types';
import { openParts } from './openParts';
import { partCharges } from './partCharges';
import { shareTip } from './shareTip';
import { createSplitLine, type TenderTypes } from './splitLine';
import { splitTotals } from './splitTotals';

const types: TenderTypes = new Map([
  ['cash', 'CASH'],
  ['credit', 'CARD'],
  ['fixed', 'CARD'],
  ['net', 'CARD'],
  ['card', 'GIFT_CARD'],
]);
const surcharges = new Map([
  ['credit', { mode: 'PERCENT', value: 3 }],
  ['card', { mode: 'PERCENT', value: 3 }],
  ['fixed', { mode: 'FIXED', value: 500 }],
] as const);
/**
 * Enough for a part of 9000, but not for the 270 that 3 percent adds to it.
 */
const balances = new Map([['ABC', 9200]]);

/**
 * Lines share one id unless `more` replaces it. splitTotals goes by position and copes with that;
 * partCharges and openParts look lines up by id and need distinct ones.
 */
const line = (methodId: string | null, amount: string, more: Partial<SplitLine> = {}) => ({
  ...createSplitLine('line', amount),
  methodId,
  ...more,
});
const NO_CODE = 'Ingresá el código de la gift card en cada línea que la use.';
const NO_TENDER = 'Elegí cómo se paga la parte 2.';
/**
 * Amounts are looked at before tenders, so part 1 is named here although part 2 has no tender.
 */
const NO_AMOUNT = 'La parte 1 no tiene monto: ponelo o eliminala.';
const TOO_MUCH = 'La gift card ABC tiene saldo insuficiente para lo que se le está cargando.';

it.each([
  ['nothing entered yet', [line(null, '')], { remaining: 10_000, reason: null, valid: false }],
  [
    'a part without a tender',
    [line('cash', '6000'), line(null, '4000')],
    { reason: NO_TENDER, valid: false },
  ],
  [
    'a part whose tender the branch has stopped taking',
    [line('cash', '6000'), line('gone', '4000')],
    { reason: NO_TENDER, valid: false },
  ],
  [
    'a part without an amount',
    [line('cash', ''), line(null, '10000')],
    { reason: NO_AMOUNT, valid: false },
  ],
  ['less than the total', [line('cash', '6000')], { remaining: 4000, valid: false }],
  [
    'more than the total',
    [line('cash', '6000'), line('credit', '5000')],
    { remaining: 0, valid: true },
  ],
  ['a percentage', [line('credit', '10000')], { surcharge: 300, valid: true }],
  [
    'a fixed surcharge, due once',
    [line('fixed', '6000'), line('fixed', '4000')],
    { surcharge: 500 },
  ],
  ['a gift card without code', [line('card', '10000')], { reason: NO_CODE, valid: false }],
  [
    'a gift card that can pay, but not its surcharge',
    [line('card', '9000', { giftCardCode: 'abc ' }), line('cash', '1000')],
    { reason: TOO_MUCH, valid: false },
  ],
  [
    'a gift card that has paid',
    [
      line('card', '9000', {
        giftCardCode: 'abc',
        sent: { paymentMethodId: 'card', amount: 9000, offlineId: 'sent' },
      }),
      line('cash', '1000'),
    ],
    { reason: null, valid: true },
  ],
  [
    'a gift card nobody looked up',
    [line('card', '10000', { giftCardCode: 'XYZ' })],
    { reason: null, valid: true },
  ],
])('%s', (_case, lines, expected) => {
  expect(splitTotals(lines, { total: 10_000, types, surcharges, balances })).toMatchObject(
    expected,
  );
});

it('nothing to pay is nothing to share out', () => {
  const rules = { total: 0, types, surcharges, balances };
  // `remaining` is 0 here too; it is the condition `due > 0` that makes this invalid.
  expect(splitTotals([line('cash', '1000')], rules).valid).toBe(false);
});

it('the tip is for those who have still to pay, whatever the first part has borne of it', () => {
  const sent = { paymentMethodId: 'cash', amount: 5000, tip: 200, offlineId: 'first' };
  const lines = [
    line('cash', '5000', { id: 'first', sent, isPaid: true }),
    line('cash', '5000', { id: 'second' }),
  ];
  const rules = { total: 10_000, types, balances, surcharges: [0, 0] };
  // An even split would give each part 500, which differs from the 200 already sent. So the 200
  // stays, the other 800 goes to the second part, and 5000 + 800 makes 5800.
  expect(partCharges({ ...rules, lines, tip: 1000 }).get('second')).toBe(5800);
});

it('however a sale is shared out, its parts come to the peso that the button asks for', () => {
  const methods = ['credit', 'cash', 'fixed', 'net'];
  // The step of 97 leaves a remainder of 1 by 4 and by 3, so the totals run through each rate and
  // each way of mixing tenders, including three lines with the same one.
  for (let total = 1001; total < 30_000; total += 97) {
    const value = [2.95, 3, 1.49, 2.5][total % 4] ?? 3;
    const costs = new Map<string, SurchargeConfig>([
      ...surcharges,
      ['credit', { mode: 'PERCENT', value }],
      ['net', { mode: 'PERCENT', value: value / 1.19 }],
    ]);
    // The last line enters the whole total and is cut to what the others leave: of 1001, the parts
    // are 333, 251 and 417.
    const amounts = [Math.floor(total / 3), Math.floor(total / 4) + 1];
    const lines = [...amounts, total].map((amount, id) =>
      line(methods[(total + id * (total % 3)) % 4] ?? null, String(amount), { id: String(id) }),
    );
    const rules = { lines, total, tip: total % 700, types, surcharges: costs, balances };
    const { surcharge, perLine } = splitTotals(lines, rules);
    const charges = [...partCharges({ ...rules, surcharges: perLine }).values()];
    const shownSurcharges = new Map(lines.map(({ id }, index) => [id, perLine[index] ?? 0]));
    const queued = openParts({ ...rules, shownSurcharges }).parts.map(
      ({ amount, tip = 0 }) => amount + tip,
    );
    const toCharge = total + surcharge + rules.tip;
    // `total` stands on both sides so that a failure names the sale it happened in. `queued` is
    // compared part by part, as two errors could cancel out in a sum.
    expect({ total, sum: charges.reduce((sum, charge) => sum + charge, 0), queued }).toEqual({
      total,
      sum: toCharge,
      queued: charges,
    });
  }
});

// What is due is rounded to whole pesos, 2963.7 to 2964 and 2963.3 to 2963, and later parts are
// cut first: 1000 and 2000 become 1000 and 1964. An empty `charged` means that the split isn't
// valid, as with 0.4, which rounds to nothing due.
describe('weighed goods', () => {
  it.each<[total: number, given: number[], remaining: number, charged: number[]]>([
    [2963.7, [], 2964, []],
    [2963.7, [1000], 1964, []],
    [2963.7, [1000, 1964], 0, [1000, 1964]],
    [2963.3, [1000, 1963], 0, [1000, 1963]],
    [2963.7, [2964], 0, [2964]],
    [2963.7, [1000, 2000], 0, [1000, 1964]],
    [2963.7, [2964, 1000], 0, [2964, 0]],
    [0.4, [1], 0, []],
  ])('of %p, whole pesos of %j leave %p and are charged as %j', (total, given, left, charged) => {
    const rules = { total, types, surcharges, balances };
    const lines = given.map((pesos, id) => ({ ...line('cash', String(pesos)), id: String(id) }));
    const { remaining, valid, perLine } = splitTotals(lines, rules);
    expect({ remaining, valid }).toEqual({ remaining: left, valid: charged.length > 0 });
    if (!valid) return;
    const charges = partCharges({ ...rules, lines, tip: 0, surcharges: perLine });
    // A part with nothing left to pay still has its place, with a charge of 0.
    expect([...charges.values()]).toEqual(charged);
  });

  it('their centavos move no peso of the tip from one part to another', () => {
    const tips = { lines: [], tip: 1000, balances };
    const sharesOf = (...amounts: number[]) =>
      shareTip(
        amounts.map((amount) => ({ amount, paymentMethodId: 'cash', offlineId: String(amount) })),
        tips,
      ).map(({ tip }) => tip);
    // Shares are weighed by rounded amounts, and 1025.7 counts as 1026. Without lines no share is
    // fixed yet, so the whole 1000 is divided.
    expect(sharesOf(2000, 1025.7)).toEqual(sharesOf(2000, 1026));
  });

  it('a gift card that holds the cents, and no peso more, can pay them', () => {
    const rules = {
      total: 9200.7,
      types,
      surcharges: new Map(),
      balances: new Map([['ABC', 9200.7]]),
    };
    // The line says 9201, more than the card holds, but it is checked by what is booked: cut to
    // the total, that is 9200.7, exactly the balance.
    const card = line('card', '9201', { giftCardCode: 'abc' });
    expect(splitTotals([card], rules)).toMatchObject({ remaining: 0, reason: null, valid: true });
  });
});
