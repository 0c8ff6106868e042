/*
 * Pins down the rules of charging as tables of inputs and results: surcharges, who may take money,
 * totals, cash and change, when a sale can be charged, which methods are offered and what the
 * service is told of cash. The functions are called directly, with no rendering. Most amounts sit
 * right at a limit or a rounding step, so a changed comparison or rounding shows up here.
 */
import { ERROR_CATALOG } from '@/core/errors/errorCatalog';
import { formatCLP } from '@/core/money/money';
import { TOGGLE_SECTIONS } from '@/domain/branches/toggleSections';
import type { BranchSettings } from '@/domain/branches/types';
import { canChargeNow } from './canChargeNow';
import { computeReceivedAndChange } from './cashReceived';
import { computeChargeTotals, computeEffectiveTotal } from './chargeTotals';
import { cashLeft } from './exactCash';
import {
  enabledAtBranch,
  filterPaymentMethods,
  methodInUse,
  resolveSelectedMethod,
} from './methods/paymentMethodRules';
import { paymentBody } from './paymentBody';
import { buildSurchargeLabels, buildSurchargeMap, computeSurchargeAmount } from './surcharges';
import { isTipOffered } from './tender/isTenderComplete';
import { type PaymentMethodType, tenderKind } from './tender/tenderKinds';
import { tipFromPercent } from './tips';
import type { BranchPaymentMethod, PosPaymentMethod } from './types';
import { whoCharges } from './whoCharges';

// Tax counts towards the base with POST_TAX: 10% of 11,900 is 1190, against 1000 with PRE_TAX.
// Results are rounded to the cent, so 2.5% of 1001, which is 25.025, gives 25.03. A negative
// percentage adds nothing, and neither does a fixed surcharge on a base of 0.
it.each<[...Parameters<typeof computeSurchargeAmount>, expected: number]>([
  [10_000, 0, 'PERCENT', 3, 'PRE_TAX', 300],
  [10_000, 1900, 'PERCENT', 10, 'POST_TAX', 1190],
  [10_000, 1900, 'PERCENT', 10, 'PRE_TAX', 1000],
  [333, 0, 'PERCENT', 3, undefined, 9.99],
  [1001, 0, 'PERCENT', 2.5, undefined, 25.03],
  [4321, 0, 'PERCENT', 1.5, undefined, 64.82],
  [10_990, 0, 'PERCENT', 3, undefined, 329.7],
  [10_000, 1900, 'FIXED', 500, undefined, 500],
  [10_000, 0, 'FIXED', 1.005, undefined, 1],
  [10_000, 0, 'PERCENT', -5, undefined, 0],
  [0, 0, 'FIXED', 500, undefined, 0],
])('a surcharge on %p and tax of %p, %s %p %s, is %p', (base, tax, mode, value, when, expected) => {
  expect(computeSurchargeAmount(base, tax, mode, value, when)).toBe(expected);
});

/**
 * A method that is enabled and has its surcharge on. `others` is spread last, so a row can switch
 * either off.
 */
const branchMethod = (
  posPaymentMethodId: string,
  surchargeMode: BranchPaymentMethod['surchargeMode'],
  surchargeValue: string | number,
  others: Partial<BranchPaymentMethod> = {},
) =>
  ({
    posPaymentMethodId,
    surchargeMode,
    surchargeValue,
    surchargeEnabled: true,
    isEnabled: true,
    ...others,
  }) as BranchPaymentMethod;

it('knows the surcharges of a branch, and how to name them', () => {
  const surcharges = buildSurchargeMap([
    branchMethod('credit', 'PERCENT', '9.00'),
    branchMethod('credit', 'PERCENT', '2.50'),
    branchMethod('voucher', 'FIXED', 1500),
    branchMethod('off', 'FIXED', 500, { surchargeEnabled: false }),
    branchMethod('free', 'PERCENT', '0.00'),
    branchMethod('unreadable', 'PERCENT', 'abc'),
  ]);
  // Of the two rows for "credit" the later one counts. A surcharge that is switched off, zero or
  // not a number gets no label at all.
  expect(buildSurchargeLabels(surcharges, formatCLP)).toEqual({
    credit: '+2.5%',
    voucher: '+$1.500',
  });
});

// The threshold itself is already refused: 49,999 passes and 50,000 doesn't. A threshold of 0
// stops a cashier at any amount, with a sentence of its own, while null sets no limit. The branch
// manager passes even at 0. A waiter is refused where `allowWaiterCharge` is false, but not where
// there are no settings.
it.each<[string | undefined, BranchSettings | undefined, amount: number, RegExp | null]>([
  ['CASHIER', { posCompleteApprovalThreshold: '50000' }, 49_999, null],
  ['CASHIER', { posCompleteApprovalThreshold: '50000' }, 50_000, /^Desde \$50\.000 cobra/],
  ['CASHIER', { posCompleteApprovalThreshold: 0 }, 100, /^En esta sucursal cobra un encargado/],
  ['CASHIER', { posCompleteApprovalThreshold: null }, 9_000_000, null],
  ['BRANCH_MANAGER', { posCompleteApprovalThreshold: 0 }, 100, null],
  ['WAITER', { allowWaiterCharge: false }, 100, /quien maneja la caja/],
  ['WAITER', undefined, 100, null],
  ['WAITER', { posCompleteApprovalThreshold: 0 }, 100, /^En esta sucursal cobra un encargado/],
])('a %s who takes money under %p, %p pesos, hears %p', (userType, settings, amount, refusal) => {
  const answer = whoCharges({ userType, settings }, { amount });
  if (refusal) expect(answer).toMatch(refusal);
  else expect(answer).toBeNull();
  // Without the right to charge, this one answer replaces whatever the row gave before, also for
  // those who would have passed.
  const without = whoCharges({ userType, settings, mayCharge: false }, { amount });
  expect(without).toBe('Cobra quien puede crear órdenes');
});

it('where nobody charges what others took, people read which switch allows it, as the settings call it', () => {
  const rows = TOGGLE_SECTIONS.flatMap((section) => section.rows);
  // Read from the settings screen's own rows, so renaming the switch there without the refusals
  // and the error catalogue following makes this test fail.
  const name = rows.find(({ key }) => key === 'allowCrossCashierSettlement')?.label ?? '?';
  const settings = { allowWaiterCharge: false, allowCrossCashierSettlement: false };
  const sale = { amount: 100, waiterId: 'waiter' };
  expect(whoCharges({ id: 'waiter', userType: 'WAITER', settings }, sale)).toContain(name);
  const cashier = { id: 'ana', userType: 'CASHIER', settings };
  expect(whoCharges(cashier, sale)).toContain(name);
  // The same cashier may charge a sale that names no waiter, so it is the colleague's sale that
  // was refused above.
  expect(whoCharges(cashier, { amount: 100 })).toBeNull();
  // Letting waiters charge doesn't help here: the sale is still somebody else's.
  const owner = { id: 'olga', settings: { ...settings, allowWaiterCharge: true } };
  expect(whoCharges(owner, sale)).toContain(name);
  expect(ERROR_CATALOG.CROSS_CASHIER_SETTLEMENT_DISABLED?.description).toContain(name);
});

it('adds up what a sale comes to', () => {
  const sale = { total: 10_990, subtotal: 20_000, discountAmount: 5000, tip: 1099 };
  const surchargeCfg = { mode: 'PERCENT', value: 3.5 } as const;
  // 3.5% of 10,990 is 384.65, which makes 11,374.65, and the tip of 1099 is added after that. The
  // credit would be 20,000 - 5000 - 16,000 = -1000, so it stops at 0.
  expect(computeChargeTotals({ ...sale, promoDiscount: 16_000, surchargeCfg })).toEqual({
    surcharge: 384.65,
    chargeTotal: 11_374.65,
    grandTotal: 12_473.65,
    maxLoyaltyCredit: 0,
  });
  expect(computeChargeTotals(sale)).toMatchObject({ grandTotal: 12_089, maxLoyaltyCredit: 15_000 });
  expect(computeEffectiveTotal(10_000, 3000, 8000)).toBe(0);
  // 15% of 10,990 is 1648.5, rounded up to a whole peso.
  expect([tipFromPercent(10_990, 15), tipFromPercent(0, 10)]).toEqual([1649, 0]);
});

// The sum due is rounded first: 12,473.65 asks for 12,474, so 12,473 falls short, while 4347
// covers 4347.30. Text that isn't a number counts as 0. With a total of 0 the whole 1000 goes
// back, yet it isn't called enough.
it.each([
  ['', 5000, 0, false],
  ['5000', 5000, 0, true],
  ['20000', 5000, 15_000, true],
  ['12473', 12_473.65, 0, false],
  ['12474', 12_473.65, 0, true],
  ['4347', 4347.3, 0, true],
  ['1000', 0, 1000, false],
  ['abc', 5000, 0, false],
])('cash of "%s" for %p gives %p back, enough: %p', (received, total, change, isEnough) => {
  const answer = computeReceivedAndChange(received, total);
  expect([answer.change.toNumber(), answer.receivedEnough]).toEqual([change, isEnough]);
});

// What is left keeps the change the same. 20,000 for 17,800 gives 2200 back; after 8900 is paid,
// 8900 is still due, and 11,100 gives 2200 back again. Paying more than the total leaves 0, not a
// negative sum.
it.each([
  [20_000, 17_800, 8900, '11100'],
  // The last one is asked for $15.603.
  [23_405, 23_405.22, 7801.74, '15603'],
  [15_603, 15_602.8, 7801.4, '7801'],
  [10_000, 9000, 12_000, '0'],
])('of %p for bills of %p, %p leave %p', (cash, total, paid, left) => {
  expect(cashLeft(cash, total, paid)).toBe(left);
});

/**
 * A sale that can be charged as it stands, so each row below shows the effect of just the fields
 * it changes.
 */
const byCard = {
  itemCount: 2,
  isProcessing: false,
  type: 'CARD' as PaymentMethodType | null,
  amountReceived: '',
  grandTotal: 5000,
  giftCardCode: '',
  tipMandatory: false,
  tip: 0,
};
// A total of 0 lifts both the need for cash and the compulsory tip. A gift card code made of
// spaces counts as none.
it.each<[Partial<typeof byCard>, boolean]>([
  [{}, true],
  [{ grandTotal: 0 }, true],
  [{ itemCount: 0 }, false],
  [{ isProcessing: true }, false],
  [{ type: null }, false],
  [{ type: 'CASH', amountReceived: '4999' }, false],
  [{ type: 'CASH', amountReceived: '5000' }, true],
  [{ type: 'CASH', grandTotal: 0 }, true],
  [{ type: 'GIFT_CARD', giftCardCode: '  ' }, false],
  [{ type: 'GIFT_CARD', giftCardCode: 'KOVA-1' }, true],
  [{ tipMandatory: true }, false],
  [{ tipMandatory: true, grandTotal: 0 }, true],
  [{ tipMandatory: true, tip: 1 }, true],
])('a sale with %p can be charged: %p', (changes, expected) => {
  // `type` is taken out because the gate wants the looked-up kind; null stays null and blocks the
  // charge. The same fields go in twice, at the top level and as `details`.
  const { type, ...entered } = { ...byCard, ...changes };
  const kind = type && tenderKind(type);
  expect(canChargeNow({ ...entered, details: entered, kind })).toBe(expected);
});

it.each([
  ['one is asked for', 5000, 0, true],
  ['nothing is due', 0, 0, false],
  ['one was chosen before a discount left nothing to pay', 890, 890, true],
])('where tips are a must, their field is there when %s', (_when, total, tip, isThere) => {
  const tender = { tipsEnabled: true, tipMandatory: true, tipAllowCustom: false, tip };
  expect(isTipOffered(tender, total)).toBe(isThere);
});

it('offers the active methods that the branch takes, in the order of the business', () => {
  const method = (id: string, type: PosPaymentMethod['type'], isActive = true) => ({
    id,
    name: id,
    type,
    isActive,
  });
  const all = [
    method('cheque', 'OTHER', false),
    method('transfer', 'TRANSFER'),
    method('card', 'CARD'),
    method('gift', 'GIFT_CARD'),
  ];
  // The branch has no row for "card", which stays on offer: only a row that says disabled takes a
  // method away. The inactive cheque was already dropped by the filter before.
  const offered = enabledAtBranch(filterPaymentMethods(all, 'cart'), [
    branchMethod('transfer', 'PERCENT', 0, { isEnabled: false }),
    branchMethod('gift', 'PERCENT', 0),
  ]);
  expect(offered.map(({ id }) => id)).toEqual(['card', 'gift']);
  expect(filterPaymentMethods(all, 'prepaid').map(({ id }) => id)).toEqual(['transfer', 'card']);
  expect(resolveSelectedMethod(offered, 'gift')?.id).toBe('gift');
  // A choice that isn't on offer falls back to the first method, and an empty list gives
  // undefined.
  expect(resolveSelectedMethod(offered, 'cheque')?.id).toBe('card');
  expect(resolveSelectedMethod([], 'card')).toBeUndefined();
  // Nothing is booked by a method that nobody chose.
  expect(methodInUse(offered, null)?.id).toBe('card');
  expect(methodInUse(offered, 'gift')?.id).toBe('gift');
  // Unlike `resolveSelectedMethod`, a choice that is no longer on offer gives null here instead of
  // the first method.
  expect(methodInUse(offered, 'transfer')).toBeNull();
});

// Amount and tip together make 4442 in the first two rows, and cash that covers them is passed on.
// With 3665.40 they make 4442.40, so 4442 is below the sum and is left out. Without a tip, cash
// equal to the amount is left out as well.
it.each([
  ['more than is due', 3665, 777, 5000, 5000],
  ['just that', 3665, 777, 4442, 4442],
  ['just that, less the centavos for which there are no coins', 3665.4, 777, 4442, undefined],
  ['just a sum without tip', 3665, 0, 3665, undefined],
])('of cash that is %s, the service hears what it takes', (_case, amount, tip, cash, told) => {
  const { amountTendered } = paymentBody('cart', { methodId: 'cash', amount, tip, cash });
  expect(amountTendered).toBe(told);
});
