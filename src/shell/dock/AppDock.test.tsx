/*
 * Renders the dock beside a router with empty screens and drives it through its accessible
 * buttons. The path decides which shortcuts appear, while the stores supply the numbers, the cart
 * command and the grants. Button names are compared with their order, so a moved shortcut fails a
 * test just as a missing one does. Dock preferences are changed outside the component tree, so the
 * tests that alter them also reset them.
 */
import '@/core/device/writeBehindStorage';
import { QueryClientProvider } from '@tanstack/react-query';
import { Stack } from 'expo-router';
import { act, fireEvent, renderRouter, screen, within } from 'expo-router/testing-library';
import { Profiler } from 'react';
import { queryClient } from '@/core/cache/queryClient';
import { toggleDockAction } from '@/core/navigation/dockPrefs';
import { useCommandRegistryStore } from '@/core/navigation/navCommands';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { alertsUiStore } from '@/domain/alerts/alertsUiStore';
import { buildTerminalAlerts } from '@/domain/alerts/terminalAlerts';
import type { DraftItem } from '@/domain/orders/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { OverlayHost } from '@/ui';
import { AppDock } from './AppDock';

// It would replace the animation library by one that lacks what the kit uses.
jest.mock('expo-router/build/testing-library/mocks', () => ({}));

const openCart = jest.fn();
const onDockDrawn = jest.fn();

/**
 * The dock stands beside the Stack and not in a screen, so it remains mounted while the path
 * changes. The Profiler counts its draws alone.
 */
const Layout = () => (
  <QueryClientProvider client={queryClient}>
    <OverlayHost>
      <Stack screenOptions={{ headerShown: false }} />
      <Profiler id="dock" onRender={onDockDrawn}>
        <AppDock />
      </Profiler>
    </OverlayHost>
  </QueryClientProvider>
);

/**
 * A terminal with nothing to report; a test overrides the one field that it is about.
 */
const QUIET = {
  onlinePending: 0,
  unprinted: 0,
  isKitchenUnreached: false,
  unserved: [],
  isOffline: false,
  unsyncedSales: 0,
  heldUpOrders: 0,
  realtimeDown: false,
};

/**
 * One catch-all route accepts every path, so what differs between paths comes from the dock.
 */
const open = (initialUrl: string) =>
  renderRouter({ _layout: Layout, '[...path]': () => null }, { initialUrl });

const button = (name: string) => screen.getByRole('button', { name });
const press = (name: string) => fireEvent.press(button(name));
const buttonNames = () =>
  screen.queryAllByRole('button').map((element) => element.props.accessibilityLabel);

// The empty screens register no commands, so the mock takes the place of the one that the cart
// button runs.
beforeEach(() => useCommandRegistryStore.getState().register('pos.cart', openCart));

// The last name in a filled list is the app's own button, which opens the menu. Paths within one
// app can differ: /catalog/menus has other shortcuts than /catalog. An empty list means that even
// the app's button is gone.
test.each([
  ['/pos', ['Mesas y Salón', 'Pedidos', 'Carrito', 'Rurezo']],
  ['/orders/historial', ['Mesas y Salón', 'Pedidos', 'Terminal', 'Rurezo']],
  ['/pos-session', ['Caja', 'Movimientos', 'Devoluciones', 'Supervisión', 'Terminal', 'Rurezo']],
  ['/catalog', ['Productos', 'Categorías', 'Extras', 'Catálogo']],
  ['/catalog/menus', ['Menús', 'Plan de menú', 'Promos', 'Catálogo']],
  ['/activity', []],
])('%s has the dock %j', (path, expected) => {
  open(path);
  expect(buttonNames()).toEqual(expected);
});

test('a cashier goes from the cart to the orders, back to the terminal and on by the menu', () => {
  // The number on the cart adds up quantities and doesn't count lines: 2 + 3 gives 5, from two
  // lines.
  const line = (quantity: number) => ({ quantity }) as DraftItem;
  useActiveOrderStore.setState({ items: [line(2), line(3)] });
  const router = open('/pos');
  press('Carrito (5)');
  expect(openCart).toHaveBeenCalledTimes(1);

  const alerts = buildTerminalAlerts({ ...QUIET, onlinePending: 3 });
  act(() => alertsUiStore.getState().setAlerts(alerts));
  press('Pedidos (3)');
  expect(router.getPathname()).toBe('/orders');
  // Without alerts the number leaves the button's name, which is plain 'Pedidos' again.
  act(() => alertsUiStore.getState().setAlerts([]));
  expect(button('Pedidos')).toBeSelected();
  press('Terminal');
  expect(router.getPathname()).toBe('/pos');

  press('Rurezo');
  press('Caja Principal');
  expect(router.getPathname()).toBe('/pos-session');
});

test('the dock follows what the user arranges in it', () => {
  open('/team');
  // A long press on the app's button opens the sheet, the step runs in it, and the names are read
  // after it is closed.
  const arrange = (step: () => void) => {
    fireEvent(button('Equipo'), 'longPress');
    step();
    const [backdrop] = screen.getAllByRole('button', { name: 'Cerrar' });
    if (backdrop) fireEvent.press(backdrop);
    return buttonNames();
  };
  // The rows repeat the same button names, so the search has to stay within one row.
  const pressInRow = (row: string, name: string) =>
    fireEvent.press(within(screen.getByLabelText(row)).getByRole('button', { name }));

  // From Usuarios, Roles, Invitaciones, Turnos, moving Invitaciones up one place puts it before
  // Roles. Hiding Usuarios then leaves it first.
  expect(
    arrange(() => {
      pressInRow('Invitaciones', 'Subir');
      pressInRow('Usuarios', 'Ocultar');
    }),
  ).toEqual(['Invitaciones', 'Roles', 'Turnos', 'Equipo']);
  expect(arrange(() => press('Restablecer los accesos de esta app'))).toEqual([
    'Usuarios',
    'Roles',
    'Invitaciones',
    'Turnos',
    'Equipo',
  ]);
});

test('nobody hides the way to the cart', () => {
  // Goes around the sheet, whose button for this is disabled. The row must still offer 'Ocultar',
  // so the stored wish had no effect on the cart.
  toggleDockAction('rurezo', 'pos.cart');
  open('/pos');
  fireEvent(button('Rurezo'), 'longPress');
  const row = within(screen.getByLabelText('Carrito', { exact: true }));
  expect(row.getByRole('button', { name: 'Ocultar' })).toBeDisabled();
  expect(row.getByRole('button', { name: 'Subir' })).toBeEnabled();
  press('Restablecer los accesos de esta app');
});

test('a renewed session with the same grants draws nothing anew', () => {
  open('/pos');
  // The draws of the mount don't count. What follows sets a new but empty object, which would
  // cause a draw if grants were compared by reference.
  onDockDrawn.mockClear();
  act(() => useCurrentUserStore.setState({ permissions: {} }));
  expect(onDockDrawn).not.toHaveBeenCalled();
});
