/*
 * Checks the loyalty code against a demo service: how points read, when a program counts as
 * running, and how creating, changing, looking up and redeeming behave. Each test starts a shift
 * of its own, whose wrapper gives the hooks their context and whose demo state can be emptied or
 * told to fail. Some tests go through hooks and wait for the cache to catch up, while others call
 * the service directly and compare its answers.
 */
import { useMutation } from '@tanstack/react-query';
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { paymentMethodId, productId } from '#demo/seed/catalog';
import { SAMPLE_MEMBER } from '#demo/seed/loyalty';
import { memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { activeProgramOrNull, formatPoints } from './loyaltyPoints';
import {
  fetchLoyaltyBalance,
  loyaltyRuleWrites,
  loyaltyTierWrites,
  useActiveLoyaltyProgram,
  useCreateLoyaltyProgram,
  useLoyaltyProgram,
  useUpdateLoyaltyProgram,
} from './loyaltyQueries';
import type { LoyaltyProgram } from './types';

let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * Reads `shift` when it is called, so it belongs inside a test, after `beforeEach` has set it. It
 * hands back the live result: `current` has to be read anew after each render.
 */
const use = <Result>(hook: () => Result) => renderHook(hook, { wrapper: shift.wrapper }).result;

beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

// The minus sign is dropped and fractions are rounded, so the text '12.6' reads as 13.
test.each([
  [15000, '15.000'],
  [-15000, '15.000'],
  ['12.6', '13'],
  [0, '0'],
])('%p points read "%s"', (points, text) => {
  expect(formatPoints(points)).toBe(text);
});

// The comparison is strict: even the text 'true' does not count as `true`.
test.each([undefined, false, 'true'])(
  'a program whose "isActive" is %p does not run',
  (isActive) => {
    expect(activeProgramOrNull({ isActive } as LoyaltyProgram)).toBeNull();
  },
);

test('a business without a program has none, which is no error', async () => {
  shift.demo.state.loyaltyPrograms.clear();
  const program = use(() => ({ any: useLoyaltyProgram(), active: useActiveLoyaltyProgram() }));
  await waitFor(() => expect(program.current.any.data).toBeNull());
  expect(program.current.active).toMatchObject({ data: null, isError: false });
  // Both hooks read under the same query key, so one request serves the two of them.
  expect(shift.takeCalls()).toEqual(['GET loyalty/programs/current']);
});

test('a program counts as created when its answer is lost, but not when a colleague was first', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  const { loyaltyPrograms } = shift.demo.state;
  loyaltyPrograms.clear();
  const screen = use(() => useCreateLoyaltyProgram());
  const proposed = { name: 'Programa', type: 'POINTS', earnBasis: 'GROSS' } as const;
  // The demo stores the program but its reply never arrives, so success can only be found out by
  // reading the program back.
  shift.demo.switches.add({ method: 'POST', path: 'loyalty/programs', lose: 'answer' });
  await act(() => screen.current.mutateAsync({ ...proposed, pointValueAmount: 12.5 }));
  expect(loyaltyPrograms.size).toBe(1);
  // Name, type and basis equal those of the stored program. Only the point value differs, 1
  // against 12.5, and that keeps this refusal from passing for a lost answer.
  await act(() =>
    expect(screen.current.mutateAsync({ ...proposed, pointValueAmount: 1 })).rejects.toMatchObject({
      errorCode: 'LOYALTY_PROGRAM_EXISTS',
    }),
  );
});

test('what changes in the program shows in the checkout, too', async () => {
  const screen = use(() => ({
    program: useActiveLoyaltyProgram(),
    addTier: useMutation(loyaltyTierWrites.create),
    removeTier: useMutation(loyaltyTierWrites.remove),
    addRule: useMutation(loyaltyRuleWrites.create),
    update: useUpdateLoyaltyProgram(),
  }));
  // A function, since every render brings new data and a value kept from before would stay old.
  const program = () => screen.current.program.data;
  await waitFor(() => expect(program()?.tiers).toHaveLength(2));
  const tier = { name: 'Platino', minPoints: 5000, multiplier: 3 };
  await act(() => screen.current.addTier.mutateAsync(tier));
  await waitFor(() => expect(program()?.tiers[2]).toMatchObject({ name: 'Platino' }));
  // The id comes from the program as read again, which is why the new tier has to show up first.
  await act(() => screen.current.removeTier.mutateAsync(program()?.tiers[2]?.id ?? ''));
  await waitFor(() => expect(program()?.tiers).toHaveLength(2));
  await act(() => screen.current.addRule.mutateAsync({ ruleType: 'EXCLUSION', scope: 'ALL' }));
  await waitFor(() => expect(program()?.rules).toHaveLength(1));
  // The program still exists after this; the hook for the active one turns it into null.
  await act(() => screen.current.update.mutateAsync({ isActive: false }));
  await waitFor(() => expect(program()).toBeNull());
});

test('a customer is looked up by the record, or else by what was typed', async () => {
  expect(await fetchLoyaltyBalance({ customerId: 'c1' })).toMatchObject({ found: false });
  expect(await fetchLoyaltyBalance({ identifier: 'nadie' })).toMatchObject({ found: false });
  expect(await fetchLoyaltyBalance(SAMPLE_MEMBER)).toMatchObject({
    found: true,
    points: 350,
    tier: { name: 'Plata' },
  });
  // A bare text and an object with an identifier end up as the same parameter, while a record's id
  // goes out under its own name.
  expect(shift.demo.switches.received.map(({ query }) => query)).toEqual([
    { customerId: 'c1' },
    { identifier: 'nadie' },
    { identifier: SAMPLE_MEMBER },
  ]);
});

test('a sale takes one redemption, and what is paid earns points', async () => {
  const { id } = await apiClient
    .post('pos-orders', {
      json: {
        sessionId: SAMPLE_TILL,
        waiterId: memberId('caja@boldo.test'),
        channel: 'POS',
        diningMode: 'TAKEAWAY',
        offlineId: 'sale-1',
        loyaltyIdentifier: SAMPLE_MEMBER,
        items: [{ productId: productId('Completo italiano'), quantity: 2, unitPrice: '3500.00' }],
      },
    })
    .json<{ id: string }>();
  // A function, so that each call sends a request of its own.
  const redeem = () =>
    apiClient.post('loyalty/accounts/redeem', {
      json: { identifier: SAMPLE_MEMBER, posOrderId: id, points: 100 },
    });
  await redeem();
  // This is the code that the redeeming mutation takes for a success.
  await expect(redeem()).rejects.toMatchObject({ errorCode: 'LOYALTY_ALREADY_REDEEMED' });
  // Two at 3500 make 7000, and the 100 points take 1000 off.
  expect(await fetchOrderById(id)).toMatchObject({ total: '6000.00' });

  const payment = await apiClient
    .post(`pos-orders/${id}/payments`, {
      json: { paymentMethodId: paymentMethodId('Efectivo'), amount: 6000, offlineId: 'pay-1' },
    })
    .json<{ id: string }>();
  await apiClient.post(`pos-orders/${id}/payments/${payment.id}/complete`);
  // 6 points for 6.000 pesos, half as many again for the tier.
  expect(await fetchLoyaltyBalance(SAMPLE_MEMBER)).toMatchObject({ points: 350 - 100 + 9 });
});
