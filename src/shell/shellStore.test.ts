/*
 * Checks what closing and signing out reset in the shell's store, and how its listeners and its
 * hook differ when a write changes nothing.
 */
import { act, renderHook } from '@testing-library/react-native';
import { NAV_ICONS } from './navIcons';
import { resetShellState, shellStore, useShellStore } from './shellStore';

/**
 * The way through JSON drops the functions, which leaves the data alone to compare, and gives a
 * copy that later writes can't touch.
 */
const fields = () => JSON.parse(JSON.stringify(shellStore.getState()));

it('closes what a change of path closes, and starts afresh after a sign-out', () => {
  const initial = fields();
  const state = shellStore.getState();
  const quickActions = [{ id: 'a', label: 'A', icon: NAV_ICONS.Plus, onPress: () => undefined }];
  state.setQuickActions(quickActions);
  state.toggleRailExpanded();
  state.setSidebarCollapsed(true);
  state.setDockHidden(true);
  state.setFocusedApp('kds');
  state.openSearch();
  state.setSearchQuery('pan');

  state.closeAll();
  expect(shellStore.getState()).toMatchObject({
    isDrawerOpen: false,
    focusedAppId: null,
    isSearchActive: false,
    searchQuery: '',
    isRailExpanded: true,
    quickActions,
    isSidebarCollapsed: true,
    isDockHidden: true,
  });
  // The drawer is open at the start, so a reset is more than closeAll, which leaves it closed.
  resetShellState();
  expect(fields()).toEqual(initial);
  expect(initial.isDrawerOpen).toBe(true);
});

it('tells every listener of every operation, but redraws only whoever reads the field', () => {
  const listener = jest.fn();
  const renders = jest.fn();
  const unsubscribe = shellStore.subscribe(listener);
  renderHook(() => renders(useShellStore((state) => state.isDockHidden)));
  // Writes the value that is there already: the plain listener is called all the same, while the
  // hook finds its selected field equal and does not redraw.
  act(() => shellStore.getState().setDrawerOpen(shellStore.getState().isDrawerOpen));
  expect(listener).toHaveBeenCalledTimes(1);
  expect(renders).toHaveBeenCalledTimes(1);
  unsubscribe();
});
