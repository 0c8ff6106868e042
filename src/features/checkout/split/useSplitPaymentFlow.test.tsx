import '@/core/session/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { startTestShift } from '#tests/startTestShift';
import { tokenStore } from '@/core/session/tokenStore';
import { useActiveOrderStore } from '@/domain/cart/activeOrderStore';
import { flushOffline, startOfflineQueue } from '@/domain/offline-queue/offlineQueue';
import { getSyncStore } from '@/domain/offline-queue/syncStore';
import { useSessionStore } from '@/domain/till/sessionStore';
import type { PosSession } from '@/domain/till/types';
import type { NetworkState } from '@/platform/network/types';
import { amountPaid, totalsOf } from '../../../../demo/flows/pricing';
import { BRANCHES } from '../../../../demo/seed/businesses';
import { paymentMethodId, productId } from '../../../../demo/seed/catalog';
import { SAMPLE_CARDS } from '../../../../demo/seed/giftCards';
import { SAMPLE_TILL } from '../../../../demo/seed/tills';
import { usePosCheckout } from '../engine/usePosCheckout';
import { useSplitPaymentFlow } from './useSplitPaymentFlow';

const mockLine: { report: (state: NetworkState) => void } = { report: () => {} };
jest.mock('@/platform/network', () => ({
  network: {
    getState: () => ({ isConnected: true, isInternetReachable: null }),
    subscribe(listener: (state: NetworkState) => void) {
      mockLine.report = listener;
      return () => {};
    },
  },
}));
jest.mock('@/platform/audio', () => ({ audio: { createPlayer: () => null } }));

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();
// The queue waits for a stored sign-in.
jest.spyOn(tokenStore, 'getAccessToken').mockReturnValue('signed in');

let shift: Awaited<ReturnType<typeof startTestShift>>;
let ordersBefore: number;
const onDone = jest.fn();
const cart = () => useActiveOrderStore.getState();

const setLine = (isUp: boolean) => {
  shift.demo.switches.setOffline(!isUp);
  mockLine.report({ isConnected: isUp, isInternetReachable: null });
};

/** What the server has of the sales of this test. */
const sold = () =>
  [...shift.demo.state.orders.values()].slice(ordersBefore).map((order) => ({
    status: order.status,
    total: totalsOf(order).total,
    paid: amountPaid(order).toFixed(2),
    payments: order.payments
      .filter(({ status }) => status === 'COMPLETED')
      .map(({ amount, tip }) => [Number(amount), Number(tip)]),
  }));

beforeAll(startOfflineQueue);
beforeEach(() => start());
afterEach(() => shift.end());

async function start(email?: string) {
  onDone.mockClear();
  shift = await startTestShift(email);
  setLine(true);
  ordersBefore = shift.demo.state.orders.size;
  const till = { id: SAMPLE_TILL, locationId: BRANCHES.center } as PosSession;
  useSessionStore.getState().setActiveSession(till);
  cart().clearOrder();
  cart().addItem({
    productId: productId('Barros Luco'),
    variantId: null,
    name: 'Barros Luco',
    quantity: 2,
    unitPrice: '7900.00',
    options: [],
    notes: null,
    modifierFreeQuota: {},
  });
}

/** Opens the sheet and shares the sale out; the last part takes what is left. */
async function share(parts: readonly (readonly [method: string, amount?: string])[], tip = 0) {
  const { result } = renderHook(
    () => {
      const checkout = usePosCheckout();
      return { checkout, flow: useSplitPaymentFlow({ checkout, total: 15_800, onDone }) };
    },
    { wrapper: shift.wrapper },
  );
  await waitFor(() => expect(result.current.checkout.surchargeByMethodId.size).toBe(1));
  act(() => result.current.checkout.setTip(tip));
  for (const [index, [method, amount]] of parts.entries()) {
    if (index > 0) act(() => result.current.flow.addLine());
    const id = result.current.flow.lines[index]?.id ?? '';
    act(() => result.current.flow.setMethod(id, paymentMethodId(method)));
    if (amount) act(() => result.current.flow.setAmount(id, amount));
    if (method === 'Gift card') {
      act(() => result.current.flow.setGiftCardCode(id, SAMPLE_CARDS.full.toLowerCase()));
    }
  }
  return {
    current: () => result.current,
    charge: () => act(() => result.current.flow.confirm()),
  };
}

const THREE = [['Gift card', '5.000'], ['Crédito', '4000'], ['Efectivo']] as const;
const PAID_IN_THREE = [
  {
    status: 'COMPLETED',
    total: '16300.00',
    paid: '16300.00',
    payments: [
      [5000, 307],
      [4500, 276],
      [6800, 417],
    ],
  },
];

it.each([
  ['nothing', '', ''],
  ['the order', 'POST', 'pos-orders'],
  ['the surcharges', 'POST', 'pos-orders/*/payment-surcharge/lines'],
  ['the first payment', 'POST', 'pos-orders/*/payments'],
  ['the second payment', 'POST', 'pos-orders/*/payments', 1],
  ['the second completion', 'POST', 'pos-orders/*/payments/*/complete', 1],
  ['the last completion', 'POST', 'pos-orders/*/payments/*/complete', 2],
] as [string, string, string, number?][])(
  'three tenders pay the sale once when the answer to %s gets lost',
  async (_step, method, path, answered = 0) => {
    const split = await share(THREE, 1000);
    if (answered) shift.demo.switches.add({ method, path, times: answered });
    if (path) shift.demo.switches.add({ method, path, lose: 'answer' });
    for (let presses = 1; !(await split.charge()); presses++) {
      expect(split.current().flow.error ?? split.current().checkout.error).toBeTruthy();
      expect(presses).toBeLessThan(3);
    }
    expect(sold()).toEqual(PAID_IN_THREE);
    expect(cart().items).toEqual([]);
    expect(onDone).toHaveBeenCalledTimes(1);
  },
);

it('after a refusal the paid part stays, and another tender pays the rest', async () => {
  const split = await share([['Débito', '5000'], ['Gift card']]);
  const [, card] = split.current().flow.lines;
  act(() => split.current().flow.setGiftCardCode(card?.id ?? '', SAMPLE_CARDS.spent));
  expect(await split.charge()).toBe(false);
  expect(split.current().flow.lines).toMatchObject([{ isPaid: true }, { sent: undefined }]);
  act(() => split.current().flow.setMethod(card?.id ?? '', paymentMethodId('Efectivo')));
  expect(await split.charge()).toBe(true);
  expect(sold()).toMatchObject([
    {
      status: 'COMPLETED',
      payments: [
        [5000, 0],
        [10_800, 0],
      ],
    },
  ]);
});

it('takes no more than was on the screen', async () => {
  const split = await share([['Débito', '5000'], ['Efectivo']]);
  cart().updateQuantity(cart().items[0]?.localId ?? '', 3);
  expect(await split.charge()).toBe(false);
  expect(split.current().flow.error).toBe(
    'El total quedó en $23.700. Repartí la diferencia y volvé a cobrar.',
  );
  expect(sold()).toMatchObject([{ payments: [] }]);
});

it("a manager's PIN goes on with the parts as they were", async () => {
  await shift.end();
  await start('caja@boldo.test');
  cart().setDiscount({ mode: 'PERCENT', value: 50, reason: 'Atraso' });
  const split = await share([['Débito', '10000'], ['Efectivo']]);
  expect(await split.charge()).toBe(false);
  expect(split.current().checkout.approvalAsker).toBe('split');
  expect(await act(() => split.current().checkout.submitApprovalPin('8642'))).toBe(true);
  expect(sold()).toMatchObject([{ status: 'COMPLETED', payments: [[7900, 0]] }]);
});

describe('without network', () => {
  it('the parts are queued, also those of a sale that began with it', async () => {
    const split = await share([['Débito', '5000'], ['Crédito', '4000'], ['Efectivo']], 1000);
    const path = 'pos-orders/*/payments';
    shift.demo.switches.add({ method: 'POST', path, times: 1 });
    shift.demo.switches.add({ method: 'POST', path, lose: 'answer' });
    expect(await split.charge()).toBe(false);
    setLine(false);
    expect(await split.charge()).toBe(true);
    setLine(true);
    await flushOffline();
    expect(await getSyncStore().all()).toEqual([]);
    expect(sold()).toMatchObject([{ status: 'COMPLETED', total: '16300.00', paid: '16300.00' }]);
    expect(sold()[0]?.payments).toHaveLength(3);
  });

  it('what only the server can check is refused', async () => {
    const split = await share(THREE);
    setLine(false);
    expect(await split.charge()).toBe(false);
    expect(split.current().flow.error).toMatch(/gift card: hay que verificar el saldo/);
    for (const line of split.current().flow.lines) {
      act(() => split.current().flow.setMethod(line.id, paymentMethodId('Débito')));
    }
    act(() => split.current().checkout.setCouponCode('BOLDO10'));
    expect(await split.charge()).toBe(false);
    expect(split.current().flow.error).toMatch(/cupones ni fidelización/);
    expect(await getSyncStore().all()).toEqual([]);
  });
});
