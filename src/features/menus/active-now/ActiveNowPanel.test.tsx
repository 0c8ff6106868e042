/*
 * Renders the panel against the demo service and expects three outcomes: a named menu, a failed
 * lookup and, after the menus are cleared, the whole catalogue.
 */
import '@/core/device/writeBehindStorage';
import { act, render, screen, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { ActiveNowPanel } from './ActiveNowPanel';

test('each branch shows its menu, that nobody knows, or the whole catalogue', async () => {
  const shift = await startTestShift();
  // The first expectations need one branch to answer and the other to fail. `getByText` throws on
  // several matches, so each text must stand there once.
  shift.demo.switches.add({ path: 'menus/active', answer: { status: 404 } });
  const center = { id: BRANCHES.center, name: 'Boldo Centro' };
  const beach = { id: BRANCHES.beach, name: 'Boldo Concón' };
  const panel = (branches: (typeof center)[]) => (
    <ActiveNowPanel branches={branches} tone="#3B82F6" />
  );
  const { rerender } = render(panel([center, beach]), { wrapper: shift.wrapper });
  await waitFor(() => expect(screen.getByText('Carta')).toBeVisible());
  await waitFor(() => expect(screen.getByText('No se pudo consultar')).toBeVisible());
  expect(screen.getByText('Boldo Concón')).toBeVisible();

  // Emptying the service changes nothing on screen by itself: the cached answers must be
  // invalidated to be asked for again.
  shift.demo.state.menus.clear();
  await act(() => queryClient.invalidateQueries());
  // Down to one branch, so its name is expected to go.
  rerender(panel([center]));
  await waitFor(() => expect(screen.getByText('Catálogo completo')).toBeVisible());
  expect(screen.queryByText('Boldo Centro')).toBeNull();
  await shift.end();
});
