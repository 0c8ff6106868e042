/*
 * Runs payments against the demo service of a test shift, from charging an order to setting up
 * which methods a branch offers. Tests change the demo's settings or add switches that lose a
 * request or its answer, or that reply with a fixed status. They then call the functions and hooks
 * of the app and compare what these return with what the demo's state holds. `refusalOf` turns a
 * rejection into a value, so that a test can go on after a failure and try again.
 */
import '@/core/device/writeBehindStorage';
import { useMutation } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { amountPaid, totalsOf } from '#demo/flows/pricing';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId } from '#demo/seed/catalog';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { startTestShift } from '#tests/startTestShift';
import { errorText } from '@/core/errors/errorText';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { processPayment } from '../checkout/payment/processPayment';
import { SaleProblem } from '../SaleProblem';
import {
  useBranchPaymentMethods,
  useCreateBranchPaymentMethod,
  useDeleteBranchPaymentMethod,
  useUpdateBranchPaymentMethod,
} from './methods/branchMethodQueries';
import { paymentMethodWrites, usePosPaymentMethods } from './methods/paymentMethodQueries';
import { paymentBody } from './paymentBody';
import {
  applyPaymentSurcharge,
  applyPaymentSurchargeLines,
  useOrderPayments,
} from './paymentQueries';
import { useTenderChoice } from './useTenderChoice';

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

/**
 * Returns the result holder, not its current value: tests have to read `.current` anew after each
 * change. It needs the `shift` from `beforeEach`, so it can only be called within a test.
 */
const use = <Result,>(hook: () => Result) => renderHook(hook, { wrapper: shift.wrapper }).result;

/** What became of a write: its refusal, if any. */
const refusalOf = (write: () => Promise<unknown>) =>
  act(() =>
    write().then(
      () => null,
      (error: unknown) => error,
    ),
  );

const CREDIT = paymentMethodId('Crédito');
const DEBIT = paymentMethodId('Débito');

/**
 * An order without payments, so that sums and counts of payments start at zero. It throws where
 * the demo has none, instead of letting a test fail later for a less obvious reason.
 */
function openOrder() {
  const order = [...shift.demo.state.orders.values()].find(
    (one) => one.status === 'PREPARING' && one.payments.length === 0,
  );
  if (!order) throw new Error('Nobody has an open account.');
  return order;
}

// With 'answer' the service has done its part and only the reply is lost, while with 'request' it
// never hears of it. Both look like a failure to the caller, but only the first leaves something
// behind that a second try could double.
it.each([
  ['the payment is lost', 'pos-orders/*/payments', 'answer', true],
  [
    'the payment is lost, and the server does not name it',
    'pos-orders/*/payments',
    'answer',
    false,
  ],
  ['the completion never arrives', 'pos-orders/*/payments/*/complete', 'request', false],
  ['the completion is lost', 'pos-orders/*/payments/*/complete', 'answer', false],
] as const)('is paid once when %s', async (_case, path, lose, conflictsNameTheRecord) => {
  shift.demo.settings.conflictsNameTheRecord = conflictsNameTheRecord;
  const order = openOrder();
  const total = totalsOf(order).total;
  // Both tries send the same `offlineId`, which marks them as one charge.
  const dto = { paymentMethodId: DEBIT, amount: Number(total), offlineId: 'charge-1' };
  // Mounted before the payment, so that the last check also shows that a list already on screen
  // catches up.
  const sheet = use(() => useOrderPayments(order.id));
  const pay = () => refusalOf(() => processPayment({ orderId: order.id, dto }));
  shift.demo.switches.add({ method: 'POST', path, lose });
  // The first try has to report its failure, and the same call again has to succeed while the
  // order still ends up with a single payment of the full total.
  expect(await pay()).toBeInstanceOf(Error);
  expect(await pay()).toBeNull();
  expect(order.payments).toHaveLength(1);
  expect(amountPaid(order).toFixed(2)).toBe(total);
  await waitFor(() =>
    expect(sheet.current.data?.items).toMatchObject([{ amount: total, status: 'COMPLETED' }]),
  );
});

it('takes a gift card as people type its code, and says when there is none', async () => {
  const order = openOrder();
  const payWith = (giftCardCode: string) => {
    const body = paymentBody('cart', {
      methodId: paymentMethodId('Gift card'),
      amount: 1000,
      giftCardCode,
    });
    const dto = { ...body, offlineId: giftCardCode };
    return refusalOf(() => processPayment({ orderId: order.id, dto }));
  };
  const refusal = await payWith('KOVA-0000-0000-0000');
  expect(errorText(refusal)).toMatch(/^No existe una gift card con este código/);
  expect(amountPaid(order).toNumber()).toBe(0);
  // The code is typed with spaces and in lower case here, and must still find the card.
  expect(await payWith(SAMPLE_CARDS.small.replaceAll('-', ' ').toLowerCase())).toBeNull();
  expect(amountPaid(order).toNumber()).toBe(1000);
});

it.each([
  ['is unknown', 'KOVA-0000-0000-0000', /^No existe una gift card/],
  ['has expired', SAMPLE_CARDS.expired, /^Gift card vencida/],
  ['was voided', SAMPLE_CARDS.voided, /^Gift card anulada/],
  ['is empty', SAMPLE_CARDS.spent, /no le queda nada/],
  ['has too little', SAMPLE_CARDS.small, /Le quedan \$2\.300/],
])(
  'a gift card that %s leaves the account free for cash, also where the service asks it only at the end',
  async (_what, giftCardCode, text) => {
    // Here the card is not charged as soon as the payment is created, and a payment that was only
    // begun counts towards the order. One left behind by a refused card would therefore stand in
    // the way of the cash.
    Object.assign(shift.demo.settings, { giftCardsPayAtOnce: false, begunPaymentsCount: true });
    const order = openOrder();
    // The whole total is asked of the card, which is more than the 2,300 left on the small one.
    const amount = Number(totalsOf(order).total);
    const payWith = (method: string, code = '') => {
      const body = paymentBody('cart', {
        methodId: paymentMethodId(method),
        amount,
        giftCardCode: code,
      });
      const dto = { ...body, offlineId: method };
      return refusalOf(() => processPayment({ orderId: order.id, dto }));
    };
    expect(errorText(await payWith('Gift card', giftCardCode))).toMatch(text);
    expect(await payWith('Efectivo')).toBeNull();
    // `toMatchObject` also compares the length of an array, so this proves that nothing of the
    // refused gift card is left on the order.
    expect(order.payments).toMatchObject([{ status: 'COMPLETED' }]);
  },
);

it('names the way out where the branch leaves such a sum to a manager', async () => {
  const order = openOrder();
  // The refusal comes at the completion, after the payment itself was created. The bare 403 must
  // reach people as a `SaleProblem` whose text mentions the manager.
  shift.demo.switches.add({
    path: 'pos-orders/*/payments/*/complete',
    answer: { status: 403, body: { errorCode: 'APPROVAL_REQUIRED' } },
  });
  const dto = { paymentMethodId: DEBIT, amount: 1000, offlineId: 'charge-1' };
  const refusal = await refusalOf(() => processPayment({ orderId: order.id, dto }));
  expect(refusal).toBeInstanceOf(SaleProblem);
  expect(refusal).toHaveProperty('message', expect.stringContaining('encargado'));
});

it('surcharges of an order take the place of one another', async () => {
  const order = openOrder();
  const total = Number(totalsOf(order).total);
  const added = () => Number(totalsOf(order).total) - total;
  await applyPaymentSurcharge(order.id, CREDIT);
  await applyPaymentSurcharge(order.id, CREDIT);
  // Applied twice, the surcharge is still 500 and not 1,000, so repeating a request does no harm.
  expect(added()).toBe(500);
  const lines = [DEBIT, CREDIT, CREDIT].map((id) => ({ paymentMethodId: id, baseAmount: 1000 }));
  const answer = await applyPaymentSurchargeLines(order.id, lines);
  // The fixed surcharge of 500 falls on the first credit line, and the second one bears 0. Debit
  // has none, but keeps its place in the answer.
  expect(answer.lines.map(({ surchargeAmount }) => Number(surchargeAmount))).toEqual([0, 500, 0]);
  expect(added()).toBe(500);
  // A method without a surcharge takes the earlier one off again, which brings the total back to
  // where it began.
  await applyPaymentSurcharge(order.id, DEBIT);
  expect(added()).toBe(0);
});

it('offers what the branch takes, at the price that was set last', async () => {
  useCurrentUserStore.getState().setActiveBranch(BRANCHES.beach);
  const tenders = use(() => useTenderChoice('cart'));
  const names = () => tenders.current.methods.map(({ name }) => name);
  await waitFor(() => expect(names()).toEqual(['Efectivo', 'Débito', 'Crédito', 'Gift card']));
  expect(tenders.current.surchargeLabels).toEqual({ [CREDIT]: '+3%' });

  const settings = use(() => ({
    rows: useBranchPaymentMethods(BRANCHES.beach).data,
    create: useCreateBranchPaymentMethod(BRANCHES.beach),
    update: useUpdateBranchPaymentMethod(BRANCHES.beach),
    remove: useDeleteBranchPaymentMethod(BRANCHES.beach),
  }));
  const surcharge = {
    surchargeEnabled: true,
    surchargeMode: 'FIXED',
    surchargeValue: 200,
  } as const;
  // The new row is saved but its answer is lost, and the creation must still resolve.
  shift.demo.switches.add({ method: 'POST', path: 'locations/**', lose: 'answer' });
  await act(() => settings.current.create.mutateAsync({ posPaymentMethodId: DEBIT, ...surcharge }));
  const credit = settings.current.rows?.find((one) => one.posPaymentMethodId === CREDIT);
  // Switching credit off for the branch takes it from the choice, while debit keeps the label of
  // its new surcharge.
  await act(() => settings.current.update.mutateAsync({ id: credit?.id ?? '', isEnabled: false }));
  expect(tenders.current.surchargeLabels[DEBIT]).toBe('+$200');
  expect(names()).toEqual(['Efectivo', 'Débito', 'Gift card']);
  // Without a row of its own at the branch, a method counts as switched on, so deleting credit's
  // row brings it back.
  await act(() => settings.current.remove.mutateAsync(credit?.id ?? ''));
  expect(names()).toEqual(['Efectivo', 'Débito', 'Crédito', 'Gift card']);
});

it('a method of the business is created once, and deleted', async () => {
  const methods = use(() => ({
    list: usePosPaymentMethods().data,
    create: useMutation(paymentMethodWrites.create),
    remove: useMutation(paymentMethodWrites.remove),
  }));
  await waitFor(() => expect(methods.current.list).toHaveLength(5));
  const cheque = { name: 'Cheque', type: 'OTHER', isActive: true } as const;
  const create = () => methods.current.create.mutateAsync(cheque);
  // The method is created but the answer is lost, so its id has to be found in another way.
  shift.demo.switches.add({ method: 'POST', path: 'pos-payment-methods', lose: 'answer' });
  const { id } = await act(create);
  expect(methods.current.list?.at(-1)).toMatchObject({ id, name: 'Cheque' });
  // A second creation with the same fields is a true conflict. The method from before must not
  // pass for its result, so the 409 has to come through.
  expect(await refusalOf(create)).toMatchObject({ status: 409 });
  await act(() => methods.current.remove.mutateAsync(id));
  // Back to the five from the start, which also shows that the lost answer left no duplicate.
  expect(methods.current.list).toHaveLength(5);
});
