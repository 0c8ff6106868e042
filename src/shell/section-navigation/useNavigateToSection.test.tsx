/*
 * Runs moves between sections through a router and checks that a screen with unsaved work can stop
 * them, and that they are finished once the work is given up. Layout hands the hook's function to
 * the tests. The dialog is mocked, so the tests give its answer themselves.
 */
import { router, Stack } from 'expo-router';
import { usePreventRemove } from 'expo-router/react-navigation';
import { act, renderRouter, waitFor } from 'expo-router/testing-library';
import { useEffect } from 'react';
import { confirmDestructive } from '@/ui/dialog/confirmDestructive';
import { useUnsavedPage } from '../pages/useUnsavedPage';
import { useNavigateToSection } from './useNavigateToSection';

jest.mock('@/ui/dialog/confirmDestructive', () => ({ confirmDestructive: jest.fn() }));

// It would replace the animation library by one that lacks what the kit uses.
jest.mock('expo-router/build/testing-library/mocks', () => ({}));

const onRefused = jest.fn();
let navigateToSection: ReturnType<typeof useNavigateToSection>;

function Layout() {
  navigateToSection = useNavigateToSection();
  return <Stack />;
}

function Form() {
  // Refuses each removal and only notes it, so the form stays whatever is dispatched.
  usePreventRemove(true, onRefused);
  return null;
}

function Draft() {
  const work = useUnsavedPage(true);
  useEffect(() => work?.note('name', true), [work]);
  return null;
}

const nothing = () => null;
const routes = {
  _layout: Stack,
  '(app)/_layout': Layout,
  '(app)/form': Form,
  '(app)/draft': Draft,
  '(app)/catalog/_layout': Stack,
  '(app)/catalog/index': nothing,
  '(app)/catalog/menus': nothing,
  '(app)/catalog/draft': Draft,
};

test('unsaved work keeps its screen, and the stack below stays as it was', () => {
  const app = renderRouter(routes, { initialUrl: '/catalog' });
  act(() => router.push('/catalog/menus'));
  act(() => router.push('/form'));
  // The way back needs two drops, the form from the outer stack and then the menus from the
  // catalog's. The form refuses the first, so the second must not be sent; the key beginning with
  // "menus-" proves that its entry is still there.
  act(() => navigateToSection('/catalog?search=pan'));
  expect([app.getPathname(), onRefused.mock.calls.length]).toEqual(['/form', 1]);
  expect(JSON.stringify(app.getRouterState())).toContain('"menus-');
});

// In the first case the draft lies between the open page and the wanted one, and both go in one
// drop of two. In the second the wanted page is on no stack yet, so it is opened after the drop.
test.each([
  ['lies under another page', '/catalog/draft', '/catalog/menus', '/catalog'],
  ['lies upon another app', '/catalog/menus', '/draft', '/catalog/draft'],
])('who discards what %s arrives where they were going', async (_where, first, second, wanted) => {
  const app = renderRouter(routes, { initialUrl: '/catalog' });
  act(() => router.push(first));
  act(() => router.push(second));
  act(() => navigateToSection(wanted));
  expect(app.getPathname()).toBe(second);
  // Confirms on the user's behalf. The rest of the move follows a change of state and a microtask,
  // hence the wait below.
  act(() => jest.mocked(confirmDestructive).mock.lastCall?.[0].onConfirm());
  await waitFor(() => expect(app.getPathname()).toBe(wanted));
});
