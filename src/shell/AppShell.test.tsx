/*
 * Mounts the shell in a router whose screens draw nothing, and checks what the system back button
 * does and when the frame redraws. Back presses are sent as device events. Their outcome is read
 * from two places, the router's path and the shell store, since a press may change either. The
 * steps of the first test build on one another, so their order matters.
 */
import '@/core/device/writeBehindStorage';
import { QueryClientProvider } from '@tanstack/react-query';
import { router, Stack } from 'expo-router';
import { act, renderRouter } from 'expo-router/testing-library';
import { Profiler, useEffect, useState } from 'react';
import { DeviceEventEmitter } from 'react-native';
import { queryClient } from '@/core/cache/queryClient';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { OverlayHost } from '@/ui';
import { AppShell } from './AppShell';
import { shellStore } from './shellStore';

// It would replace the animation library by one that lacks what the kit uses.
jest.mock('expo-router/build/testing-library/mocks', () => ({}));

/**
 * The Profiler calls this on a commit beneath it, which makes a redraw of the frame countable.
 */
const onDrawn = jest.fn();

/** As in the app, the router stands before anything is drawn in it. */
function Layout() {
  const [isReady, setReady] = useState(false);
  useEffect(() => setReady(true), []);
  return isReady ? (
    <QueryClientProvider client={queryClient}>
      <OverlayHost>
        <Profiler id="frame" onRender={onDrawn}>
          <AppShell>
            <Stack />
          </AppShell>
        </Profiler>
      </OverlayHost>
    </QueryClientProvider>
  ) : null;
}

const nothing = () => null;
const routes = {
  _layout: Layout,
  home: nothing,
  pos: nothing,
  'orders/index': nothing,
  'orders/[id]': nothing,
};

const pressBack = () => act(() => DeviceEventEmitter.emit('hardwareBackPress'));
const shell = () => shellStore.getState();

test('the system back button moves within the app, and never out of it', () => {
  const app = renderRouter(routes, { initialUrl: '/orders/7' });
  // The app was opened straight at /orders/7, so there is no earlier screen. The path stays, and
  // the second press ends with the drawer open.
  pressBack();
  expect(shell().isDrawerOpen).toBe(false);
  pressBack();
  expect([app.getPathname(), shell().isDrawerOpen]).toEqual(['/orders/7', true]);

  act(() => router.push('/orders'));
  act(() => router.push('/orders/8'));
  // The presses that follow undo the search, then the push of /orders/8. On /orders the last one
  // opens the drawer and does not return to /orders/7, although that was open before.
  act(shell().openSearch);
  pressBack();
  expect([app.getPathname(), shell().isSearchActive]).toEqual(['/orders/8', false]);
  pressBack();
  expect([app.getPathname(), shell().isDrawerOpen]).toEqual(['/orders', false]);
  pressBack();
  expect([app.getPathname(), shell().isDrawerOpen]).toEqual(['/orders', true]);
});

test('grants that were renewed without a change redraw nothing', () => {
  renderRouter(routes, { initialUrl: '/home' });
  // Forgets the draws of the mount, so that the count starts at the renewal.
  onDrawn.mockClear();
  act(() => useCurrentUserStore.setState({ permissions: {} }));
  expect(onDrawn).not.toHaveBeenCalled();
});
