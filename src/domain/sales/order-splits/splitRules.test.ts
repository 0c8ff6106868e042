/*
 * Checks the sums behind a divided order. The first group shares the lines of an order out among
 * parts; the second starts from parts that already have totals and statuses, and judges received
 * money against them. Server amounts go in as strings and results come out as plain numbers, so
 * exact equality tests the rounding too.
 */
import {
  buildSplitDefinitions,
  partTotal,
  splitBlockers,
  splitProgress,
  toggleAssignment,
} from './splitDrawing';
import {
  balanceBeyondParts,
  hidesChargeButton,
  isCertainlyCharged,
  splitChargeSummary,
  unattributedPaid,
} from './splitPayments';
import type { OrderSplit } from './types';

const line = (id: string, lineTotal: string) => ({ id, lineTotal });
/**
 * The lines add up to the subtotal, and the total is 90% of it: 11000.50 × 0.9 = 9900.45.
 */
const order = {
  items: [
    line('a', '3000'),
    line('b', '2500'),
    line('c', '1000.50'),
    line('d', '0'),
    line('e', '4500'),
  ],
  subtotal: '11000.50',
  total: '9900.45',
};
const parts = [1, 2, 3].map((number) => ({ localId: `p${number}`, label: `Persona ${number}` }));

describe('drawing a division', () => {
  it('a tap moves a line to the active part, and takes it out of there', () => {
    const inSecond = toggleAssignment({ a: 'p1' }, 'a', 'p2');
    expect(inSecond).toEqual({ a: 'p2' });
    expect(toggleAssignment(inSecond, 'a', 'p2')).toEqual({});
  });

  it('says what is missing, and keeps the order of parts and lines', () => {
    // Part p3 holds just a line that the order doesn't have, so it counts as empty. Lines c and d
    // are in no part, and d is missed although it costs nothing.
    const assignment = { e: 'p1', b: 'p2', a: 'p1', gone: 'p3' };
    expect(splitBlockers(order, parts, assignment)).toEqual([
      'Falta asignar 2 ítems.',
      '"Persona 3" no tiene ítems.',
    ]);
    // Line b stays with p2, which is not among the parts given here, and still counts as assigned:
    // only d is missing.
    expect(splitBlockers(order, parts.slice(0, 1), { ...assignment, c: 'p1' })).toEqual([
      'Necesitás al menos 2 partes.',
      'Falta asignar 1 ítem.',
    ]);
    expect(buildSplitDefinitions(order, parts.slice(0, 2), assignment)).toEqual([
      { label: 'Persona 1', itemIds: ['a', 'e'] },
      { label: 'Persona 2', itemIds: ['b'] },
    ]);
  });

  it('a part bears its share of discounts and charges, in whole pesos', () => {
    // (3000 + 4500) × 0.9 = 6750, which leaves 3150.45, given as 3150 below.
    expect(partTotal(order, { a: 'p1', e: 'p1' }, 'p1')).toBe(6750);
    expect(splitProgress(order, { a: 'p1', e: 'p1' })).toEqual({
      lines: 5,
      assigned: 2,
      pending: 3,
      pendingAmount: 3150,
    });
    // A subtotal of zero gives no ratio to share by.
    expect(partTotal({ ...order, subtotal: '0' }, { a: 'p1' }, 'p1')).toBe(0);
  });

  it('the discount of a dish is for whoever ordered it', () => {
    const promoted = { ...line('a', '8900'), discountTotal: '4450.00' };
    // 8900 − 4450 + 4100 is already the total. Shared by price alone, line a would bear about 5853
    // of the 8550.
    const dinner = { items: [promoted, line('b', '4100')], subtotal: '13000', total: '8550' };
    const totals = ['a', 'b'].map((id) => partTotal(dinner, { [id]: 'p1' }, 'p1'));
    expect(totals).toEqual([4450, 4100]);
  });

  it('the deposit of a bottle is for whoever ordered it', () => {
    const bottle = { ...line('a', '5000'), depositTotal: '1000.00' };
    // Without the deposit, 8550 of 9500 is owed, or 90%: line a comes to 4500 + 1000, line b to
    // 4050.
    const picnic = { items: [bottle, line('b', '4500')], subtotal: '9500', total: '9550' };
    const totals = ['a', 'b'].map((id) => partTotal(picnic, { [id]: 'p1' }, 'p1'));
    expect(totals).toEqual([5500, 4050]);
  });
});

describe('money that nobody has attributed', () => {
  const part = (total: string, status: OrderSplit['status'] = 'PENDING') => ({ total, status });

  it.each([
    // What was received, then per part: is it certainly charged, and is its charge button hidden?
    [
      'nothing',
      0,
      ['3000', '5000'],
      [
        [false, false],
        [false, false],
      ],
    ],
    [
      'one part',
      3000,
      ['3000', '5000'],
      [
        [true, true],
        [false, false],
      ],
    ],
    [
      'either of two',
      3000,
      ['3000', '3000'],
      [
        [false, true],
        [false, true],
      ],
    ],
    [
      'half a peso less',
      2999.5,
      ['3000', '5000'],
      [
        [true, true],
        [false, false],
      ],
    ],
    [
      'more than half a peso less',
      2999.4,
      ['3000', '5000'],
      [
        [false, false],
        [false, false],
      ],
    ],
    [
      'two parts at once',
      8000,
      ['3000', '5000'],
      [
        [false, true],
        [false, true],
      ],
    ],
  ])('%s', (_case, unattributed, totals, expected) => {
    const pending = totals.map((total) => part(total));
    // Certainty needs a single match among the pending parts: 3000 fits both parts of 3000, so
    // both buttons hide and neither is certain. 8000 equals no part, but is enough for either.
    const judged = pending.map((one) => [
      isCertainlyCharged(one, pending, unattributed, false),
      hidesChargeButton(one, unattributed, false),
    ]);
    expect(judged).toEqual(expected);
  });

  it('a part that this device charged is never charged again, and a paid one never confirmed', () => {
    expect(hidesChargeButton(part('3000'), 0, true)).toBe(true);
    // Being remembered decides before amounts are compared, so no money and an empty list change
    // nothing. Below, the paid status outweighs even that.
    expect(isCertainlyCharged(part('3000'), [], 0, true)).toBe(true);
    expect(hidesChargeButton(part('3000', 'PAID'), 3000, true)).toBe(false);
    expect(isCertainlyCharged(part('3000', 'PAID'), [], 3000, true)).toBe(false);
  });

  it.each([
    ['a dish was added', 'PREPARING', '11990.00', 'PAID', 2990],
    ['it was cancelled after that', 'CANCELLED', '11990.00', 'PAID', 0],
    ['somebody still has to pay', 'PREPARING', '11990.00', 'PENDING', 0],
    ['less than a coin is left', 'PREPARING', '9000.90', 'PAID', 0],
  ] as const)(
    'after 9000 were paid, the balance when %s',
    (_case, status, total, last, balance) => {
      const order = { status, total, amountPaid: '9000.00' };
      expect(balanceBeyondParts(order, [part('3000', 'PAID'), part('6000', last)])).toBe(balance);
    },
  );

  it('counts cents exactly, and what was added to the order since it was divided', () => {
    // With binary floats, 0.1 + 0.2 would make charged 0.30000000000000004. The order's 5000.30 is
    // 1000 more than its three parts.
    const splits = [part('0.10', 'PAID'), part('0.20', 'PAID'), part('4000')];
    expect(unattributedPaid({ amountPaid: '0.30' }, splits)).toBe(0);
    expect(unattributedPaid({ amountPaid: '4000.30' }, splits)).toBe(4000);
    expect(unattributedPaid({ amountPaid: null }, splits)).toBe(0);
    expect(splitChargeSummary({ total: '5000.30' }, splits)).toEqual({
      orderTotal: 5000.3,
      charged: 0.3,
      pending: 5000,
      paidCount: 2,
      partCount: 3,
    });
  });
});
