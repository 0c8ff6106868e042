/*
 * Runs the quick actions button inside a real router with small screens, to check that actions and
 * the hidden dock follow the focused screen. Screens publish through useQuickActions and
 * useHideDock, the shell store holds the result, and the tests read it there or press through the
 * rendered menu.
 */
import '@/core/device/writeBehindStorage';
import { Stack } from 'expo-router';
import { fireEvent, renderRouter, screen, testRouter } from 'expo-router/testing-library';
import Plus from 'lucide-react-native/icons/plus';
import { useState } from 'react';
import { Pressable } from 'react-native';
import { OverlayHost } from '@/ui';
import { useHideDock } from '../dock/useHideDock';
import { useNavigateToSection } from '../section-navigation/useNavigateToSection';
import { shellStore } from '../shellStore';
import { QuickActionsFab } from './QuickActionsFab';
import { useQuickActions } from './useQuickActions';

// It would replace the animation library by one that lacks what the kit uses.
jest.mock('expo-router/build/testing-library/mocks', () => ({}));

/**
 * The button stands beside the Stack, not in a screen, so it stays mounted while screens change
 * and must get its actions from the store.
 */
function Layout() {
  const navigate = useNavigateToSection();
  return (
    <OverlayHost>
      <Stack />
      <QuickActionsFab />
      <Pressable role="button" aria-label="Ir a pedidos" onPress={() => navigate('/orders')} />
    </OverlayHost>
  );
}

/**
 * The label stays the same for 1 and 2 calls and changes at 3. So the first press renews only the
 * handler, and the second the label as well.
 */
function Orders() {
  const [calls, setCalls] = useState(1);
  const label = calls < 3 ? 'Llamados' : `Llamados (${calls})`;
  useQuickActions([{ id: 'calls', label, icon: Plus, onPress: () => setCalls(calls + 1) }]);
  useHideDock();
  return null;
}

function Tables() {
  useQuickActions([{ id: 'new', label: 'Nueva mesa', icon: Plus, onPress: jest.fn() }]);
  useHideDock();
  return null;
}

const SCREENS = {
  _layout: Layout,
  'orders/_layout': () => <Stack />,
  'orders/index': Orders,
  'orders/historial': () => null,
  tables: Tables,
};

/**
 * getByRole throws when no such button is there, so each press also checks that it is shown.
 */
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const offered = () => shellStore.getState().quickActions.map(({ label }) => label);
const isDockHidden = () => shellStore.getState().isDockHidden;

beforeEach(() => {
  renderRouter(SCREENS, { initialUrl: '/orders' });
});

test('what a screen brings comes and goes with its focus', () => {
  expect([offered(), isDockHidden()]).toEqual([['Llamados'], true]);
  testRouter.push('/orders/historial');
  expect([offered(), isDockHidden()]).toEqual([[], false]);
  testRouter.push('/tables');
  expect([offered(), isDockHidden()]).toEqual([['Nueva mesa'], true]);
  // The orders stack was last at its history, which offers nothing. 'Llamados' afterwards shows
  // that its index has the focus again.
  press('Ir a pedidos');
  expect([offered(), isDockHidden()]).toEqual([['Llamados'], true]);
});

test('a press runs the latest handler, and a new label shows at once', () => {
  const [published] = shellStore.getState().quickActions;
  press('Acciones rápidas');
  press('Llamados');
  // The same object, not just an equal one: a new handler alone must not publish the actions anew.
  expect(shellStore.getState().quickActions[0]).toBe(published);
  press('Acciones rápidas');
  press('Llamados');
  // Proves that the second press ran the newer handler. The first one would have set 2 again, and
  // the label would have no number.
  expect(offered()).toEqual(['Llamados (3)']);
});

test('leaving the screen closes the menu', () => {
  press('Acciones rápidas');
  testRouter.push('/tables');
  // Tables does offer this action, so a menu left open would show it.
  expect(screen.queryByRole('button', { name: 'Nueva mesa' })).toBeNull();
});
