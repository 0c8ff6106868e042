/*
 * Runs the edit hook against the demo business, on a dish with sizes that becomes a simple product
 * or a combo. The set-up leaves it one inactive size with two branch exceptions, and may take away
 * the right to change prices. The tests then compare the question asked, what is left of the
 * exceptions, and the stored product after a refused save and a repeated one.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { productId, variantId } from '#demo/seed/catalog';
import { startTestShift } from '#tests/startTestShift';
import { formatCLP } from '@/core/money/money';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { showDialog } from '@/ui';
import { useProductEdit } from './useProductEdit';

jest.mock('expo-router', () => ({
  // The screen counts as focused, so a failed save stays in the hook's `error` and raises no
  // toast.
  useNavigation: () => ({ isFocused: () => true }),
  router: { canGoBack: () => true, back: () => {} },
}));
// Each question is answered with yes. The tests look at its text, not at a refusal.
jest.mock('@/ui', () => ({ showDialog: jest.fn(async () => true) }));

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

const chips = productId('Papas fritas');
/**
 * Both kinds of exception: a price of its own, and not being sold there at all.
 */
const OWN = [
  { locationId: BRANCHES.center, price: '3200.00', isAvailable: true },
  { locationId: BRANCHES.beach, price: null, isAvailable: false },
];
/**
 * How an entry reads once it has ended: no own price, and on sale.
 */
const GENERAL = { price: null, isAvailable: true };

// Both outlast a single test: enforcement would refuse things in the next one, and old calls would
// spoil `not.toHaveBeenCalled`.
afterEach(() => {
  setPermissionEnforcement(false);
  jest.mocked(showDialog).mockClear();
});

/** With one size, which nobody is offered any more, and which two branches have changed. */
async function openProduct({ mayPrice = true } = {}) {
  const shift = await startTestShift();
  const { state } = shift.demo;
  state.variants.delete(variantId('Papas fritas', 'Para compartir'));
  const only = state.variants.get(variantId('Papas fritas', 'Individual'));
  Object.assign(only ?? {}, { isActive: false });
  for (const entry of OWN) {
    const { locationId: id } = entry;
    state.branchPrices.set(id, { id, tenantId: RESTAURANT, variantId: only?.id ?? '', ...entry });
  }
  if (!mayPrice) {
    setPermissionEnforcement(true);
    useCurrentUserStore.setState(({ permissions }) => ({
      permissions: { ...permissions, CATALOG_PRICING_MANAGE: undefined },
    }));
  }
  const { result } = renderHook(() => useProductEdit(chips), shift);
  await waitFor(() => expect(result.current.isRead).toBe(true));
  return { shift, result, only };
}

const ENDS = 'Termina el precio propio de Boldo Centro. Se vuelve a vender en Boldo Concón.';
const STAYS =
  'No podés cambiar precios por sucursal, y quedan como están: Boldo Centro a $3.200, Boldo Concón sin venderlo. Pedile antes a un encargado que los quite.';
const SIMPLE = { productType: 'SIMPLE', price: '3780' } as const;

// The last column is what the branches hold after the first save. The combo case types no price,
// so its question names the size's own, $3.500.
it.each([
  ['ends what branches changed, first of all', true, SIMPLE, '$3.780', ENDS, [GENERAL, GENERAL]],
  ['names what stays for whoever may not end it', false, SIMPLE, '$3.780', STAYS, OWN],
  [
    'does the same as a combo',
    true,
    { productType: 'BUNDLE' } as const,
    '$3.500',
    ENDS,
    [GENERAL, GENERAL],
  ],
])(
  'a dish whose only size becomes its price %s',
  async (_case, mayPrice, changes, price, outcome, left) => {
    const { shift, result, only } = await openProduct({ mayPrice });
    const { state, switches } = shift.demo;
    act(() => result.current.change(changes));

    // The refusal hits the product's own write, which comes after the branch entries are settled.
    // These have therefore ended already while the type is still 'VARIANTED'.
    switches.add({ method: 'PATCH', path: `products/${chips}`, answer: { status: 409 } });
    await act(() => result.current.save());
    const message = `El producto se venderá a ${price}. ${outcome}`;
    expect(showDialog).toHaveBeenLastCalledWith(expect.objectContaining({ message }));
    expect([...state.branchPrices.values()]).toMatchObject(left);
    expect(state.products.get(chips)?.productType).toBe('VARIANTED');

    // The second save gets through, and also shows that the inactive size was put back on sale.
    await act(() => result.current.save());
    expect(state.products.get(chips)?.productType).toBe(changes.productType);
    expect(formatCLP(only?.price)).toBe(price);
    expect(only?.isActive).toBe(true);
    await shift.end();
  },
);

it('whoever is not told what branches changed still changes the product', async () => {
  const { shift, result } = await openProduct({ mayPrice: false });
  const { state, switches } = shift.demo;
  // With the entries unreadable and no other size, there is nothing to ask about, and the save has
  // to go through without a dialog.
  switches.add({ method: 'GET', path: '**/branch-prices', times: 9, answer: { status: 403 } });
  act(() => result.current.change(SIMPLE));
  await act(() => result.current.save());
  expect(showDialog).not.toHaveBeenCalled();
  expect(state.products.get(chips)?.productType).toBe('SIMPLE');
  await shift.end();
});
