import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { found } from '#demo/engine/refusal';
import { placeOnlineOrder } from '#demo/flows/guests';
import { balanceOf } from '#demo/flows/pricing';
import { BRANCHES } from '#demo/seed/businesses';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { itemId } from '#demo/seed/inventory';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { PhoneFrame } from '#tests/PhoneFrame';
import { payAsColleague } from '#tests/payAsColleague';
import { productNamed } from '#tests/productNamed';
import { repeatPosts } from '#tests/repeatPosts';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { sessionKeys } from '@/core/cache/queryKeys';
import { setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosSession } from '@/domain/open-till/types';
import type { PosOrder } from '@/domain/orders/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { productLine } from '@/domain/sales/cart/productLine';
import { checkService, noteServiceDown } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { colors } from '@/ui/tokens';
import { FindOrderSheet } from './find-order/FindOrderSheet';
import { TerminalBanners } from './header/TerminalBanners';
import { RestockSheet } from './restock/RestockSheet';
import { GiftCardBalanceSheet } from './scan/GiftCardBalanceSheet';
import { ShiftSummarySheet } from './shift-summary/ShiftSummarySheet';

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

const show = (sheet: ReactElement) =>
  render(<PhoneFrame>{sheet}</PhoneFrame>, { wrapper: shift.wrapper });

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

it('tells who is stuck with a round to give it up, and nobody who can save it', async () => {
  const { attachToOrder, openAtTable, addItem, clearOrder } = useActiveOrderStore.getState();
  const told = (title: string) => screen.queryByText(title) !== null;
  attachToOrder({ id: 'theirs', orderNumber: 7 });
  show(
    <TerminalBanners
      hasRound
      account="la cuenta #7"
      showTableBanner={false}
      tableLabel=""
      color={colors.accent}
      baseTopInset={0}
      onCancelRound={() => undefined}
      onQuitTable={() => undefined}
    />,
  );
  act(() => addItem(productLine(productNamed('Té'), { unitPrice: '1500' })));
  expect(told('Agregando ronda a la cuenta #7')).toBe(true);
  act(noteServiceDown);
  expect(told('Ronda sin enviar a la cuenta #7')).toBe(true);
  act(() => openAtTable('five', 'T5'));
  expect(told('Agregando ronda a la cuenta #7')).toBe(true);
  await act(() => checkService());
  act(clearOrder);
});

describe('finding an order by its number', () => {
  /** The orders of the branch get these numbers, the oldest first. */
  function number(...orders: [number: number, status: string][]) {
    const all = [...shift.demo.state.orders.values()].filter(
      ({ locationId }) => locationId === BRANCHES.center,
    );
    all.forEach((order, index) => {
      const [orderNumber = 9000 + index, status = order.status] = orders[index] ?? [];
      Object.assign(order, { orderNumber, status });
    });
  }

  async function search(text: string) {
    const onAct = jest.fn();
    show(<FindOrderSheet onAct={onAct} onClose={() => undefined} />);
    fireEvent.changeText(screen.getByLabelText('Número de orden'), text);
    await act(async () => press('Buscar'));
    await waitFor(() => expect(screen.getByRole('button', { name: 'Buscar' })).toBeEnabled());
    return onAct;
  }

  it('acts on the only open one, whatever numbers contain its own', async () => {
    number([42, 'PREPARING'], [420, 'PREPARING'], [142, 'PREPARING'], [42, 'COMPLETED']);
    const onAct = await search('4x2');
    expect(onAct.mock.calls).toEqual([[expect.objectContaining({ orderNumber: 42 })]]);
  });

  it('finds an open one behind many that are closed', async () => {
    number([42, 'PREPARING']);
    const { orders } = shift.demo.state;
    const open = [...orders.values()].find(({ orderNumber }) => orderNumber === 42);
    if (!open) throw new Error('no order');
    const closed = { ...open, status: 'COMPLETED', createdAt: new Date().toISOString() } as const;
    for (let orderNumber = 4200; orderNumber < 4230; orderNumber++) {
      orders.set(`closed ${orderNumber}`, { ...closed, id: `closed ${orderNumber}`, orderNumber });
    }
    const onAct = await search('42');
    expect(onAct.mock.calls).toEqual([[expect.objectContaining({ orderNumber: 42 })]]);
  });

  it.each(['at the till', 'on the web, of which a slow service tells late'])(
    'shows an order that was paid %s before it is handed over',
    async (where) => {
      const { demo } = shift;
      demo.settings.salesTellWebPayments = false;
      const items = [{ product: 'Pastel de choclo' }];
      const isWeb = where !== 'at the till';
      const paymentStatus = isWeb ? 'PAID' : 'UNPAID';
      const online = placeOnlineOrder(demo, { items, paymentStatus, customerName: 'Ignacia' });
      const { id } = await apiClient.post(`online-orders/${online.id}/convert`).json<PosOrder>();
      const order = found(demo.state.orders.get(id), 'the sale');
      Object.assign(order, { orderNumber: 4242, orderName: 'Ignacia', status: 'READY' });
      if (isWeb) demo.switches.add({ path: 'online-orders', delayMs: 900 });
      else payAsColleague(order, 'Débito', balanceOf(order).toNumber());
      const onAct = await search('4242');
      expect(onAct).not.toHaveBeenCalled();
      expect(screen.getByText('Ya está pagada. Tocala para entregarla.')).toBeVisible();
      expect(screen.getByText('$9.900')).toBeVisible();
      const tap = () => fireEvent.press(screen.getByRole('button', { name: /^#4242\s+Ignacia/ }));
      // It stands where "Buscar" was, which people may have tapped twice.
      tap();
      expect(onAct).not.toHaveBeenCalled();
      await waitFor(() => {
        tap();
        expect(onAct).toHaveBeenCalledTimes(1);
      });
    },
  );

  it('lets the cashier choose between two', async () => {
    number([42, 'PREPARING'], [42, 'READY']);
    const onAct = await search('42');
    const [, second] = screen.getAllByRole('button', { name: /^#42/ });
    if (!second) throw new Error('nothing to choose from');
    fireEvent.press(second);
    expect(onAct).toHaveBeenCalledTimes(1);
  });

  test.each([
    ['', 'Ingresá un número de orden válido.'],
    ['42', 'La orden #42 ya fue cobrada o anulada.'],
    ['43', 'No se encontró la orden #43.'],
    ['44', 'No se pudo buscar. Revisá la conexión.'],
  ])('"%s": %s', async (text, notice) => {
    number([42, 'REFUNDED']);
    if (text === '44') {
      shift.demo.switches.add({ path: 'pos-orders', answer: { status: 500 }, times: 9 });
    }
    expect(await search(text)).not.toHaveBeenCalled();
    expect(screen.getByText(notice)).toBeTruthy();
  });
});

test.each([
  [SAMPLE_CARDS.full, ['$50.000', 'Activa'], true],
  [SAMPLE_CARDS.expired, ['$12.500', 'Vencida', /^Venció el /], false],
  [SAMPLE_CARDS.spent, ['$0', 'Agotada'], false],
])('the gift card %s shows %j', async (code, texts, pays) => {
  show(<GiftCardBalanceSheet code={` ${code.toLowerCase()} `} onClose={() => undefined} />);
  await screen.findByText(texts[0] ?? '');
  for (const text of texts) expect(screen.getByText(text)).toBeTruthy();
  const warning = screen.queryByText('No se puede cobrar con esta tarjeta.');
  expect(warning === null).toBe(pays);
});

test.each([
  ['does not exist', 'No existe una gift card con este código.'],
  ['could not be asked for', 'Sin conexión: Verifica tu red y vuelve a intentar.'],
])('a gift card that %s says so', async (reason, text) => {
  if (reason !== 'does not exist') {
    shift.demo.switches.add({ path: 'gift-cards/*', lose: 'request' });
  }
  show(<GiftCardBalanceSheet code="KOVA-0000-0000-0000" onClose={() => undefined} />);
  expect(await screen.findByText(text)).toBeTruthy();
});

it('adds to the stock once, and warns when no answer came', async () => {
  const stock = () => shift.demo.state.inventoryItems.get(itemId('Torta tres leches'));
  const before = Number(stock()?.quantityOnHand);
  const onClose = jest.fn();
  show(<RestockSheet onClose={onClose} />);
  fireEvent.press(await screen.findByRole('button', { name: /^Torta tres leches, quedan/ }));
  const add = () => screen.getByRole('button', { name: 'Sumar al stock' });
  const type = (text: string) => fireEvent.changeText(screen.getByLabelText(/^Cuánto ENTRA/), text);
  for (const text of ['', '.', '0']) {
    type(text);
    expect(add()).toBeDisabled();
    expect(screen.getByText('Escribí cuánto entra para sumarlo.')).toBeTruthy();
  }
  type('2');
  const { switches } = shift.demo;
  const isAdded = () => Number(stock()?.quantityOnHand) > before;
  switches.add({ path: 'pos/opening-count/restock', lose: 'answer' });
  switches.add({ path: '**/transactions', times: 99, answer: { status: 503 }, when: isAdded });
  fireEvent.press(add());
  await screen.findByText(/^No llegó la respuesta/);
  expect(await screen.findByText(new RegExp(`^Ahora hay ${before + 2} `))).toBeTruthy();
  expect(onClose).not.toHaveBeenCalled();
  switches.clear();
  await waitFor(() => expect(add()).toBeEnabled());
  fireEvent.press(add());
  await screen.findByText(/^El movimiento anterior \(\+2\).* sí se registró/);
  expect(Number(stock()?.quantityOnHand)).toBe(before + 2);

  // Whoever only presses on adds nothing.
  await waitFor(() => expect(add()).toBeDisabled());
  type('2');
  switches.add({ path: 'pos/opening-count/restock', lose: 'answer' });
  await waitFor(() => expect(add()).toBeEnabled());
  fireEvent.press(add());
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  expect(Number(stock()?.quantityOnHand)).toBe(before + 4);
});

it('takes back at one press what the system has added to the stock twice by itself', async () => {
  const say = jest.fn();
  setToastAdapter({ add: say });
  const onClose = jest.fn();
  show(<RestockSheet onClose={onClose} />);
  fireEvent.press(await screen.findByRole('button', { name: /^Torta tres leches, quedan/ }));
  fireEvent.changeText(screen.getByLabelText(/^Cuánto ENTRA/), '10');
  press('Sumar al stock');
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
  expect(say).not.toHaveBeenCalled();
  const twice = repeatPosts(1);
  press('Sumar al stock');
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(2));
  twice.mockRestore();
  await waitFor(() => expect(say).toHaveBeenCalled());
  const { description, action } = say.mock.lastCall?.[0] ?? {};
  expect(description).toContain('Torta tres leches tiene 10 unidades de más');
  action.onPress();
  await waitFor(() =>
    expect(say.mock.lastCall?.[0].description).toBe('Torta tres leches: ahora hay 26 unidades.'),
  );
});

it('adds nothing more on the strength of figures that could not be read again', async () => {
  show(<RestockSheet onClose={() => undefined} />);
  fireEvent.press(await screen.findByRole('button', { name: /^Torta tres leches, quedan/ }));
  fireEvent.changeText(screen.getByLabelText(/^Cuánto ENTRA/), '3');
  shift.demo.switches.add({ path: 'pos/opening-count/restock', lose: 'answer' });
  // Whoever may not see the movements.
  shift.demo.switches.add({ path: '**/transactions', times: 99, answer: { status: 403 } });
  shift.demo.switches.add({
    path: 'pos/opening-count',
    answer: { status: 403 },
    when: () => shift.demo.switches.received.some(({ path }) => path.endsWith('/restock')),
  });
  press('Sumar al stock');
  const readAgain = await screen.findByRole('button', { name: 'Ver cuánto hay ahora' });
  expect(screen.queryByRole('button', { name: 'Sumar al stock' })).toBeNull();
  expect(screen.queryByText(/^Ahora hay/)).toBeNull();
  await waitFor(() => expect(readAgain).toBeEnabled());
  fireEvent.press(readAgain);
  expect(await screen.findByText(/^Ahora hay/)).toBeTruthy();
  const add = screen.getByRole('button', { name: 'Sumar al stock' });
  // It stands where "Ver cuánto hay ahora" was tapped.
  expect(add).toBeDisabled();
  await waitFor(() => expect(add).toBeEnabled());
});

describe('the summary of the shift', () => {
  const BREAKDOWN = {
    items: [
      { paymentMethodId: 'cash', name: 'Efectivo', type: 'CASH', count: 1, total: '7000.00' },
    ],
    totalCollected: '7000.00',
  };
  const CASH = { expectedCash: '57000.00', openingFloat: '50000', cashIn: '0', cashOut: '1000' };

  function open(blind: boolean) {
    const answers = {
      'payment-breakdown': { ...BREAKDOWN, blind },
      'expected-cash': { ...CASH, blind },
    };
    for (const [path, body] of Object.entries(answers)) {
      shift.demo.switches.add({ path: `pos-sessions/*/${path}`, answer: { status: 200, body } });
    }
    useSessionStore.getState().setActiveSession({ id: SAMPLE_TILL } as PosSession);
    show(<ShiftSummarySheet onClose={() => undefined} />);
    return screen.findByText('Efectivo esperado en caja');
  }

  it('tells what was collected and what should be in the drawer', async () => {
    await open(false);
    for (const text of ['Recaudado en el turno · 1 cobro', 'Efectivo', '$57.000', '− $1.000']) {
      expect(screen.getByText(text)).toBeTruthy();
    }
    expect(await screen.findByText('Incluye las propinas')).toBeTruthy();
  });

  it('says how old the cash is that can no longer be read', async () => {
    await open(false);
    shift.demo.switches.setOffline(true);
    void queryClient.refetchQueries({ queryKey: sessionKeys.expectedCash(SAMPLE_TILL) });
    expect(await screen.findByText(/^Sin actualizar desde las .*ventas$/)).toBeTruthy();
  });

  it('keeps the totals of a blind till to itself', async () => {
    await open(true);
    expect(screen.getAllByText('—')).toHaveLength(2);
    expect(screen.getByText('$50.000')).toBeTruthy();
  });

  it('shows only the cash to who may not close tills', async () => {
    useCurrentUserStore.setState({ permissions: { POS_OPEN_SESSION: { scope: 'TENANT_ONLY' } } });
    setPermissionEnforcement(true);
    await open(false);
    setPermissionEnforcement(false);
    expect(screen.getByText(/^No tenés permiso para ver el desglose/)).toBeTruthy();
    expect(screen.queryByText(/^Recaudado/)).toBeNull();
  });
});
