/*
 * Drives the sheet through a router with the change of branch mocked, and checks where the user
 * ends up when that change finishes late. Each case puts something else between the tap and the
 * end of the change. Only the undisturbed case leads to the start screen.
 */
import '@/core/device/writeBehindStorage';
import { QueryClientProvider } from '@tanstack/react-query';
import { router, Stack, usePathname } from 'expo-router';
import { act, fireEvent, renderRouter, screen } from 'expo-router/testing-library';
import { useState } from 'react';
import { queryClient } from '@/core/cache/queryClient';
import { changeBranch } from '@/core/session/changeBranch';
import { OverlayHost } from '@/ui';
import { showLayer } from '@/ui/overlay/layers';
import { BranchPickerSheet } from './BranchPickerSheet';

// It would replace the animation library by one that lacks what the kit uses.
jest.mock('expo-router/build/testing-library/mocks', () => ({}));
jest.mock('@/core/session/changeBranch', () => ({ changeBranch: jest.fn() }));

/**
 * Layout puts its own setter in here at each drawing, so that a case can open the sheet from
 * outside the component.
 */
let openPicker = () => {};

function Layout() {
  const [isOpen, setOpen] = useState(true);
  openPicker = () => setOpen(true);
  return (
    <QueryClientProvider client={queryClient}>
      <OverlayHost page={usePathname()}>
        <BranchPickerSheet open={isOpen} onClose={() => setOpen(false)} />
        <Stack />
      </OverlayHost>
    </QueryClientProvider>
  );
}

/**
 * The cart is a layer and leaves the path at /orders, so a comparison of paths alone would miss
 * it.
 */
const openCart = () => showLayer('cart', { node: null, onBack: () => undefined });

const nothing = () => null;
const routes = {
  _layout: Stack,
  '(app)/_layout': Layout,
  '(app)/index': nothing,
  '(app)/orders': nothing,
  '(app)/pos': nothing,
};

// The table is built before anything is drawn, so openPicker is called within a function; passed
// directly, it would still be the empty placeholder.
test.each([
  ['begins anew once the other branch is there', null, '/'],
  [
    'leaves whoever opened another screen in the meantime at their work',
    () => router.push('/pos'),
    '/pos',
  ],
  ['leaves whoever charges by then at the sheet', openCart, '/orders'],
  ['leaves whoever chooses a branch again at the choice', () => openPicker(), '/orders'],
] as const)('%s', async (_case, meantime, end) => {
  // The promise stays pending until finish is called, which holds the sheet's move at its await
  // while the step in between runs.
  let finish = () => {};
  jest.mocked(changeBranch).mockReturnValue(new Promise((resolve) => (finish = resolve)));
  const items = [{ branchId: '7', branchName: 'Playa', isOwner: true, roles: [] }];
  queryClient.setQueryData(['workspaces', 'me'], { items });

  const app = renderRouter(routes, { initialUrl: '/orders' });
  fireEvent.press(screen.getByLabelText('Playa'));
  if (meantime) act(meantime);
  await act(async () => finish());
  expect(app.getPathname()).toBe(end);
  queryClient.clear();
});
