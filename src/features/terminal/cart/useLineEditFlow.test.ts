/*
 * Puts lines into the real cart store, opens one of them through the edit flow and checks what the
 * dialog is given and what saving leaves in the cart. The products handed to the hook stand for
 * today's catalogue, so they may differ from those that the lines were made with. The store
 * outlives a test and is cleared before each one.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook } from '@testing-library/react-native';
import { productNamed } from '#tests/productNamed';
import type { Product } from '@/domain/catalog/products/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { openPriceLine, weighedLine } from '@/domain/sales/cart/productLine';
import { useLineEditFlow } from './useLineEditFlow';

const CHEESE = productNamed('Queso', { sellBy: 'WEIGHT', measureUnit: 'kg' });
const OTHER = productNamed('Varios', { sellBy: 'OPEN', defaultPrice: null });
const SOUP = productNamed('Cazuela', {});
const BURGER = productNamed('Hamburguesa', { hasModifiers: true });
const BREAD = productNamed('Pan', { sellBy: 'WEIGHT', productType: 'VARIANTED' });

const cart = () => useActiveOrderStore.getState();
/**
 * Every call renders a flow of its own over the same cart. The result is returned rather than its
 * current value, because saving sets the state anew and the target has to be read from the latest
 * render.
 */
const edit = (index: number, ...products: Product[]) => {
  const { result } = renderHook(() => useLineEditFlow(products));
  const line = cart().items[index];
  if (!line) throw new Error('no such line');
  act(() => result.current.open(line));
  return result;
};

beforeEach(() => cart().clearOrder());

it('weighs a line anew at the price of today, in its place and as often as before', () => {
  cart().addItem({ ...weighedLine(CHEESE, 0.5, { notes: 'en láminas' }), quantity: 2 });
  // The weight 0.7504 is kept as 0.75, the same that the first line gets below. Equal weights must
  // not merge the two lines, and this one keeps its price of 1500.00.
  cart().addItem(weighedLine(CHEESE, 0.7504));
  const before = cart().items;
  const today = {
    ...CHEESE,
    name: 'Queso de campo',
    defaultPrice: '3000.00',
    depositAmount: '100',
  };

  const flow = edit(0, today);
  expect(flow.current.target?.kind).toBe('weight');
  // At 3000.00 a kilo, 0.75 kg cost 2250.00. The note of blanks becomes null, and the quantity of
  // 2 comes from the line that is replaced.
  act(() => flow.current.saveWeight(0.75, { notes: '  ' }));
  expect(flow.current.target).toBeNull();
  // It reads the same as the next line now, and stays one of its own.
  expect(cart().items).toEqual([
    {
      ...before[0],
      name: 'Queso de campo',
      unitPrice: '2250.00',
      measureQuantity: 0.75,
      depositAmount: '100',
      notes: null,
    },
    { ...before[1], unitPrice: '1500.00', measureQuantity: 0.75 },
  ]);
});

it('takes another typed price', () => {
  cart().addItem({ ...openPriceLine(OTHER, 2500), quantity: 2 });
  const flow = edit(0, OTHER);
  act(() => flow.current.saveOpen(3000, { notes: 'torta' }));
  expect(cart().items).toMatchObject([
    { quantity: 2, unitPrice: '3000.00', isOpenPrice: true, notes: 'torta' },
  ]);
});

it('hands the dialog what the line was configured with, and leaves the rest to the line itself', () => {
  const option = { optionId: 'Palta', groupId: 'Agregados', name: 'Palta', priceDelta: '900' };
  // An ordinary line, made with the open-price helper and then stripped of its mark. The last line
  // added below keeps the mark.
  const plain = { ...openPriceLine(BURGER, 7900, { notes: 'sin sal' }), isOpenPrice: false };
  cart().addItem({ ...plain, quantity: 3, options: [{ ...option, quantity: 2 }] });
  cart().addItem({ ...plain, productId: SOUP.id });
  cart().addItem(weighedLine(BREAD, 1.5));
  cart().addItem(openPriceLine(BURGER, 9900));
  const flow = edit(0, BURGER, SOUP);
  expect(flow.current.target).toMatchObject({
    kind: 'config',
    editing: {
      selection: { Agregados: [{ optionId: 'Palta', qty: 2 }] },
      notes: 'sin sal',
      quantity: 3,
    },
  });
  // The soup needs no dialog and the bread is not among the products given, so neither can be
  // edited. The last line can, since the product decides about that and not the line's open price.
  expect(cart().items.map(flow.current.canEdit)).toEqual([true, false, false, true]);
  expect(edit(2, BREAD).current.target?.editing.measureQuantity).toBe(1.5);
  expect(edit(3, BURGER).current.target?.editing).toMatchObject({
    unitPrice: '9900.00',
    isOpenPrice: true,
  });
  expect(cart().items.map(edit(0, SOUP).current.canEdit)).toEqual([false, false, false, false]);
});
