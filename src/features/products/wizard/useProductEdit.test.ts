import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { productId, variantId } from '#demo/seed/catalog';
import { startTestShift } from '#tests/startTestShift';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { showDialog } from '@/ui';
import { useProductEdit } from './useProductEdit';

jest.mock('expo-router', () => ({
  useNavigation: () => ({ isFocused: () => true }),
  router: { canGoBack: () => true, back: () => {} },
}));
jest.mock('@/ui', () => ({ showDialog: jest.fn(async () => true) }));

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

const chips = productId('Papas fritas');
const OWN = [
  { locationId: BRANCHES.center, price: '3200.00', isAvailable: true },
  { locationId: BRANCHES.beach, price: null, isAvailable: false },
];
const GENERAL = { price: null, isAvailable: true };

afterEach(() => setPermissionEnforcement(false));

it.each([
  [
    'ends what branches changed, first of all',
    true,
    'El producto se venderá a $3.780. Termina el precio propio de Boldo Centro. Se vuelve a vender en Boldo Concón.',
    [GENERAL, GENERAL],
  ],
  [
    'names what stays for whoever may not end it',
    false,
    'El producto se venderá a $3.780. No podés cambiar precios por sucursal, y quedan como están: Boldo Centro a $3.200, Boldo Concón sin venderlo. Pedile antes a un encargado que los quite.',
    OWN,
  ],
])('a dish whose only size becomes its price %s', async (_case, mayPrice, message, left) => {
  const shift = await startTestShift();
  const { state, switches } = shift.demo;
  state.variants.delete(variantId('Papas fritas', 'Para compartir'));
  const only = state.variants.get(variantId('Papas fritas', 'Individual'));
  // Nobody could switch it on again.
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
  act(() => result.current.change({ productType: 'SIMPLE', price: '3780' }));

  switches.add({ method: 'PATCH', path: `products/${chips}`, answer: { status: 409 } });
  await act(() => result.current.save());
  expect(showDialog).toHaveBeenLastCalledWith(expect.objectContaining({ message }));
  expect([...state.branchPrices.values()]).toMatchObject(left);
  expect(state.products.get(chips)?.productType).toBe('VARIANTED');

  await act(() => result.current.save());
  expect(state.products.get(chips)?.productType).toBe('SIMPLE');
  expect(only).toMatchObject({ price: '3780.00', isActive: true });
  await shift.end();
});
