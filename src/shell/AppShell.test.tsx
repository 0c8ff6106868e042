import '@/core/session/writeBehindStorage';
import { QueryClientProvider } from '@tanstack/react-query';
import { router, Stack } from 'expo-router';
import { act, fireEvent, renderRouter, screen } from 'expo-router/testing-library';
import { DeviceEventEmitter } from 'react-native';
import { queryClient } from '@/core/cache/queryClient';
import { OverlayHost } from '@/ui';
import { AppShell } from './AppShell';
import { shellStore } from './shellStore';

// It would replace the animation library by one that lacks what the kit uses.
jest.mock('expo-router/build/testing-library/mocks', () => ({}));

const Layout = () => (
  <QueryClientProvider client={queryClient}>
    <OverlayHost>
      <AppShell>
        <Stack />
      </AppShell>
    </OverlayHost>
  </QueryClientProvider>
);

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
  pressBack();
  expect(shell().isDrawerOpen).toBe(false);
  pressBack();
  expect([app.getPathname(), shell().isDrawerOpen]).toEqual(['/orders/7', true]);

  act(() => router.push('/orders'));
  act(() => router.push('/orders/8'));
  act(shell().openSearch);
  pressBack();
  expect([app.getPathname(), shell().isSearchActive]).toEqual(['/orders/8', false]);
  pressBack();
  expect([app.getPathname(), shell().isDrawerOpen]).toEqual(['/orders', false]);
  pressBack();
  expect([app.getPathname(), shell().isDrawerOpen]).toEqual(['/orders', true]);
});
