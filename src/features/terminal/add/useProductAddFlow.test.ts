/*
 * Drives the add flow from a tap or a scan to the cart line. No product dialog is mounted: the
 * tests play its part by calling addWeight, addOpen, putInCart and close themselves. Outcomes are
 * read from the cart, the pick counts and the toasts, which outlive a single hook, so they are set
 * anew before each test. Stock comes from rows put into the query cache.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, renderHook, screen } from '@testing-library/react-native';
import { productNamed } from '#tests/productNamed';
import { queryClient } from '@/core/cache/queryClient';
import { availabilityKeys } from '@/core/cache/queryKeys';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { productLine } from '@/domain/sales/cart/productLine';
import { refuseInBetween } from '@/domain/sales/scanning/refusedScans';
import { OverlayHost } from '@/ui';
import { clearToasts, dismissToast, isShown, showToast, useToasts } from '@/ui/toast/toasts';
import { useFrequentProductsStore } from './frequentProducts';
import { useProductAddFlow } from './useProductAddFlow';

// An age of 0 restricts nobody.
const SOUP = productNamed('Cazuela', {
  defaultDiningMode: 'TAKEAWAY',
  depositAmount: '500',
  ageRestriction: 0,
});
const WINE = productNamed('Vino', { ageRestriction: 18 });

/**
 * Read afresh at each call, since a state kept from before an action wouldn't show what it
 * changed.
 */
const cart = () => useActiveOrderStore.getState();
const picks = () => Object.entries(useFrequentProductsStore.getState().pickCounts);
const startFlow = () => renderHook(useProductAddFlow, { wrapper: OverlayHost }).result;

let toasts: AddToastOptions[];

beforeEach(() => {
  jest.useFakeTimers();
  toasts = [];
  // The new length of the list serves as the toast's id: the first one gets "1".
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  cart().clearOrder();
  useFrequentProductsStore.setState({ pickCounts: {} });
  // Two portions of Cazuela and no Vino. Queso gets no row, and the tests below add it without a
  // limit.
  const rows = [SOUP, WINE].map(({ id }) => ({ productId: id, remaining: id === 'Vino' ? 0 : 2 }));
  queryClient.setQueryData(availabilityKeys.list(null), rows);
});
afterEach(() => queryClient.clear());

it('asks for the age, then for the stock, and only then counts, sets the mode and opens', async () => {
  const flow = startFlow();
  const answer = async (name: string) => {
    act(() => flow.current.select(WINE));
    // The finger was quicker than the question.
    act(() => flow.current.select(WINE));
    // Two matches would make getByRole throw, so this also shows that the second tap asked nothing
    // again.
    fireEvent.press(screen.getByRole('button', { name }));
    // Lets the answer's promise go on and gives the dialog time to leave the screen.
    await act(async () => jest.advanceTimersByTime(1000));
    expect(screen.queryByRole('button', { name })).toBeNull();
  };
  await answer('Cancelar');
  // A refused age ends the flow before the stock is looked at, so there is no word of missing
  // stock.
  expect(toasts).toEqual([]);
  await answer('Sí, verificado');
  expect(toasts).toMatchObject([{ title: 'Sin stock: máximo 0 de Vino', color: 'warning' }]);
  // The stock check comes before the count and the dining mode, and a refusal there leaves both as
  // they were.
  expect([flow.current.pending, picks(), cart().diningMode]).toEqual([null, [], 'DINE_IN']);

  const { select } = flow.current;
  act(() => select(SOUP));
  expect(flow.current.pending).toEqual({ product: SOUP, kind: 'config' });
  // The pick counts as soon as the dialog opens, before anything is in the cart.
  expect([picks(), cart().diningMode]).toEqual([[['Cazuela', 1]], 'TAKEAWAY']);
  expect(flow.current.select).toBe(select);
});

it('refuses what the cart has used up, and leaves the mode of a cart in use, or of a table, alone', () => {
  const flow = startFlow();
  const addSoup = () => act(() => flow.current.select(SOUP));
  // The cart is still empty here, so it is the table alone that keeps the soup's TAKEAWAY away.
  act(() => cart().openAtTable('five', 'T5'));
  addSoup();
  expect(cart()).toMatchObject({ diningMode: 'DINE_IN', place: { tableId: 'five' } });
  // Only the pending product matters to addOpen, not its kind, so it also works for one that
  // opened as 'config'.
  act(() => flow.current.addOpen(2500));
  act(() => cart().setDiningMode('DELIVERY'));
  addSoup();
  act(() => flow.current.addOpen(2500));
  expect(cart()).toMatchObject({
    diningMode: 'DELIVERY',
    items: [{ quantity: 2, unitPrice: '2500.00', depositAmount: '500', isOpenPrice: true }],
  });
  // Both portions are in the cart by now. The third tap fails at the stock, so the count stays at
  // 2.
  addSoup();
  expect(flow.current.pending).toBeNull();
  expect(toasts).toMatchObject([{ title: 'Sin stock: máximo 2 de Cazuela' }]);
  expect(picks()).toEqual([['Cazuela', 2]]);
});

it('weighs a product into one line, whose second portion is a second unit', () => {
  const flow = startFlow();
  const cheese = productNamed('Queso', { sellBy: 'WEIGHT', measureUnit: 'kg' });
  // The weight is rounded to three decimals: 0.3337 becomes 0.334 and joins the second portion in
  // one line. At 2000 a kilo that is 668.00 for each, and 1.25 makes 2500.00.
  for (const weight of [0.3337, 0.334, 1.25]) {
    act(() => flow.current.select(cheese));
    expect(flow.current.pending?.kind).toBe('weight');
    act(() => flow.current.addWeight(weight));
  }
  // Nothing is pending after the last portion, so this call must add no line.
  act(() => flow.current.addWeight(3));
  expect(cart().items).toMatchObject([
    { quantity: 2, measureQuantity: 0.334, unitPrice: '668.00' },
    { quantity: 1, measureQuantity: 1.25, unitPrice: '2500.00' },
  ]);
});

it('keeps the dialog that is open, and tells people what to do with the other product', () => {
  const flow = startFlow();
  const cheese = productNamed('Queso', { sellBy: 'WEIGHT' });
  // Both taps fall into one act, before React has drawn the first choice. Only the ref, which is
  // set at once, can tell the second tap that the flow is taken.
  act(() => {
    flow.current.select(SOUP);
    flow.current.select(cheese);
  });
  expect(flow.current.pending?.product).toBe(SOUP);
  const description = 'Terminá con Cazuela y volvé a tocarlo.';
  expect(toasts).toMatchObject([{ title: 'No se agregó Queso', description }]);
  expect(toasts).not.toMatchObject([{ timeout: 0 }]);
});

it('names the second of two pieces that were scanned at once until it is in the cart, too', () => {
  const notices = renderHook(useToasts).result;
  // The real toasts replace the list here, because the test has to see a notice withdrawn as well
  // as shown.
  setToastAdapter({ add: showToast, dismiss: dismissToast, isShown });
  const flow = startFlow();
  const cheese = productNamed('Queso', { sellBy: 'WEIGHT', measureUnit: 'kg' });
  const scan = () => act(() => flow.current.selectScanned(cheese));
  const shown = () => notices.current.filter(({ leaving }) => !leaving).map(({ title }) => title);
  scan();
  scan();
  expect(shown()).toEqual(['No se agregó Queso']);
  // This piece was chosen before the second was refused, so adding it doesn't settle the refusal.
  // Only a piece scanned after the notice does.
  act(() => flow.current.addWeight(0.3));
  expect(shown()).toEqual(['No se agregó Queso']);
  scan();
  act(() => flow.current.addWeight(0.4));
  expect(shown()).toEqual([]);
  expect(cart().items).toHaveLength(2);

  // A dialog with options fills the cart by itself.
  scan();
  scan();
  act(() => flow.current.putInCart(() => cart().addItem(productLine(cheese, { unitPrice: '1' }))));
  expect(shown()).toEqual(['No se agregó Queso']);
  // Unlike addWeight, putInCart leaves the flow open, and without this the next scan would be
  // refused. It must come second, as closing forgets when the piece was chosen.
  act(flow.current.close);
  scan();
  act(() => flow.current.addWeight(0.4));
  expect(shown()).toEqual([]);

  // While people weigh, nobody pays yet: it isn't the next customer's.
  scan();
  act(() => void refuseInBetween('jam'));
  act(() => flow.current.addWeight(0.5));
  act(() => cart().clearOrder());
  expect(shown()).toEqual(['Quedó sin cobrar "jam"']);
  act(clearToasts);
});
