import { act, renderHook, waitFor } from '@testing-library/react-native';
import { balanceOf } from '#demo/flows/pricing';
import { addLine, cart, newOrders, queued, setLine, shift } from '#tests/checkoutShift';
import { payAsColleague } from '#tests/payAsColleague';
import { queryClient } from '@/core/cache/queryClient';
import { formatCLP } from '@/core/money/money';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { usePosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { refreshOfflineSales } from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import { tellOfNamesakes } from './namesakes';
import { useSaveOrder } from './useSaveOrder';

const onDone = jest.fn();
const onClose = jest.fn();
let toasts: AddToastOptions[];

beforeEach(() => {
  jest.clearAllMocks();
  toasts = [];
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
});

function useSheet() {
  const checkout = usePosCheckout();
  return useSaveOrder({ checkout, settings: undefined, onPickup: onDone, onDone, onClose });
}

const openSheet = () => renderHook(useSheet, { wrapper: shift.wrapper }).result;

function order(name: string) {
  if (cart().items.length === 0) addLine('Espresso', '1990.00');
  act(() => cart().setOrderName(name));
}

it('whoever saves two accounts of one name during an outage hears of the other', async () => {
  const sheet = openSheet();
  setLine(false);
  order('Bea');
  await act(() => sheet.current.saveTab());
  expect(toasts).toEqual([]);
  await act(refreshOfflineSales);
  order('bea ');
  await act(() => sheet.current.saveTab());
  expect(onDone).toHaveBeenCalledTimes(2);
  expect(toasts).toMatchObject([
    {
      title: 'Bea tiene otra cuenta sin pagar',
      description: expect.stringContaining('$15.800 en una guardada sin conexión'),
    },
  ]);
});

it('the notice of another account follows what that one owes, and goes once it is paid', async () => {
  const sheet = openSheet();
  order('Ana');
  await act(() => sheet.current.saveTab());
  const [account] = newOrders();
  if (!account) throw new Error('It was not saved.');
  let isShown = true;
  setToastAdapter({
    add: (toast) => String(toasts.push(toast)),
    dismiss: () => {
      isShown = false;
    },
    isShown: (id) => isShown && id === String(toasts.length),
  });
  tellOfNamesakes([await fetchOrderById(account.id)], []);
  payAsColleague(account, 'Débito', 5000);
  await queryClient.invalidateQueries();
  const rest = `Debe ${formatCLP(balanceOf(account).toNumber())} en`;
  await waitFor(() => expect(toasts.at(-1)?.description).toContain(rest));
  expect(isShown).toBe(true);
  payAsColleague(account, 'Débito', balanceOf(account).toNumber());
  await queryClient.invalidateQueries();
  await waitFor(() => expect(isShown).toBe(false));
});

it('what an account cannot take for want of a network is saved as another one', async () => {
  const sheet = openSheet();
  order('Pancho');
  await act(() => sheet.current.saveTab());
  order('Pancho');
  act(() => cart().updateNotes('sin azúcar'));
  await waitFor(async () => {
    await act(() => sheet.current.saveTab());
    expect(sheet.current.namesakes).toHaveLength(1);
  });
  const [account] = sheet.current.namesakes;
  if (!account) throw new Error('Nobody was asked.');
  setLine(false);
  await act(() => sheet.current.joinAccount(account));
  expect(cart()).toMatchObject({ attachedOrder: null, notes: 'sin azúcar', items: [{}] });
  expect(onClose).not.toHaveBeenCalled();
  await act(() => sheet.current.saveTab());
  expect(await queued()).toHaveLength(1);
  expect(newOrders()).toHaveLength(1);
});
