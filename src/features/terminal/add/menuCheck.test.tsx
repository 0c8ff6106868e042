/*
 * Checks what happens when somebody taps a product that the menu in force leaves out, with the
 * real flow and menu filter running against a demo service. Each test edits that service's menu
 * before the hooks mount, so that the first read already lacks the product. Each then waits for
 * the product ids, because the check lets everything pass while none are known.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, renderHook, screen, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { BRANCHES } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import { menuId } from '#demo/seed/menus';
import { expectFailures } from '#tests/expectFailures';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { menuKeys } from '@/core/cache/queryKeys';
import type { Product } from '@/domain/catalog/products/types';
import { OverlayHost } from '@/ui';
import { useMenuFilter } from '../catalog/useMenuFilter';
import { useProductAddFlow } from './useProductAddFlow';

expectFailures();

/**
 * Without an age restriction the flow goes from the menu check straight to the stock.
 */
const product = (name: string) =>
  ({ id: productId(name), name, productType: 'SIMPLE', sellBy: 'UNIT' }) as Product;

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

const MINUTE = 60_000;

/**
 * The overlay host has to be there, as the question about the menu is pressed on the screen. The
 * menu filter is mounted beside the flow so that tests can tell when the menus have been read.
 */
const openFlow = () =>
  renderHook(() => ({ flow: useProductAddFlow(), menu: useMenuFilter() }), {
    wrapper: ({ children }: { children: ReactNode }) => (
      <shift.wrapper>
        <OverlayHost>{children}</OverlayHost>
      </shift.wrapper>
    ),
  });

test('what the menu in force leaves out can join it at the tap, unless a colleague was first', async () => {
  const menu = shift.demo.state.menus.get(menuId('Carta'));
  // Looks at the service's own menu and not at the cache, so a true here means that the write
  // arrived.
  const isOffered = (name: string) =>
    menu?.products.some((entry) => entry.productId === productId(name));
  const all = menu?.products ?? [];
  const left = new Set(['Espresso', 'Cortado'].map((name) => productId(name)));
  Object.assign(menu ?? {}, { products: all.filter((entry) => !left.has(entry.productId)) });

  const { result } = openFlow();
  await waitFor(() => expect(result.current.menu.productIds).not.toBeNull());
  act(() => result.current.flow.select(product('Espresso')));
  const add = await screen.findByRole('button', { name: 'Agregar a la carta' });
  // The product becomes pending only after the menu question has been answered with yes.
  expect(result.current.flow.pending).toBeNull();
  fireEvent.press(add);
  await waitFor(() => expect(result.current.flow.pending?.product.name).toBe('Espresso'));
  expect(isOffered('Espresso')).toBe(true);
  act(() => result.current.flow.close());

  // Plays the colleague who put Cortado back. The flow reads the menus again before it asks, so
  // the dialog opens without a press on any button.
  Object.assign(menu ?? {}, { products: all });
  act(() => result.current.flow.select(product('Cortado')));
  await waitFor(() => expect(result.current.flow.pending?.product.name).toBe('Cortado'));
});

test('while the service is silent about the menu, the next guest can order something else', async () => {
  const menu = shift.demo.state.menus.get(menuId('Carta'));
  const offered = menu?.products.filter((entry) => entry.productId !== productId('Espresso'));
  Object.assign(menu ?? {}, { products: offered });
  const { result } = openFlow();
  await waitFor(() => expect(result.current.menu.productIds).not.toBeNull());
  act(() => result.current.flow.select(product('Espresso')));
  const add = await screen.findByRole('button', { name: 'Agregar a la carta' });
  // Switched on only now, so that the menu is read as usual and just the write stays without an
  // answer.
  shift.demo.switches.add({ method: 'POST', path: 'menus/*/products', lose: 'silence' });
  fireEvent.press(add);
  // Espresso holds the flow until the wait for the write, limited to 3 seconds, gives up and
  // closes it. Taps before that only bring a toast, hence the repeated ones.
  await waitFor(() => {
    act(() => result.current.flow.select(product('Cortado')));
    expect(result.current.flow.pending?.product.name).toBe('Cortado');
  });
});

test('in an outage, everything is sold once another menu may have begun', async () => {
  const menu = shift.demo.state.menus.get(menuId('Carta'));
  Object.assign(menu ?? {}, { products: menu?.products.slice(0, 1) });
  const { result } = openFlow();
  await waitFor(() => expect(result.current.menu.productIds).not.toBeNull());
  shift.demo.switches.setOffline(true);
  const inForce = menuKeys.active(BRANCHES.center);
  // Keeps the cached menu and changes only its age: the service last confirmed it 35 minutes ago.
  act(() => {
    queryClient.setQueryData(inForce, (known) => known, { updatedAt: Date.now() - 35 * MINUTE });
  });
  act(() => result.current.flow.select(product('Espresso')));
  await waitFor(() => expect(result.current.flow.pending?.product.name).toBe('Espresso'));
});
