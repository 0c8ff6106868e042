/*
 * Checks that the failure message speaks of the device's clock only after a stored catalogue has
 * been found too old. The time is fixed, so the date in the text can be matched to the minute. The
 * first render finds no such catalogue; then one is stored and restored, and the text appears.
 */
import { QueryClient } from '@tanstack/react-query';
import { render, screen } from '@testing-library/react-native';
import { restoreCatalogCache } from '@/core/cache/catalogCache';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { User } from '@/core/session/types';
import { keyValueStore } from '@/platform/keyValueStore';
import { ProductsFailed } from './ProductsFailed';

it('asks about the clock where the device has products that are too old by it', async () => {
  jest.useFakeTimers({ now: new Date(2027, 0, 2, 14, 5) });
  useCurrentUserStore.setState({ user: { tenantId: 't1' } as User });
  const { rerender } = render(<ProductsFailed error={new Error('offline')} />);
  expect(screen.queryByText(/Este equipo/) === null).toBe(true);

  // Stamped 26 hours before the fixed time, at 12:05 on 1 January 2027. The tenant is the same as
  // that of the user set above.
  const written = { t: Date.now() - 26 * 3_600_000, v: 1, tenantId: 't1', state: { queries: [] } };
  await keyValueStore.setItem('kova:rq-on-sale', JSON.stringify(written));
  await restoreCatalogCache(new QueryClient());
  // Rendering again makes useSyncExternalStore read its snapshot anew, so the text appears without
  // a tick of the clock.
  rerender(<ProductsFailed error={new Error('no network')} />);
  expect(
    screen.getByText(
      /Este equipo marca el 02-01-2027, 14:05\. Si no es así, corregí la hora y volvé a abrir la app\.$/,
    ),
  ).toBeVisible();
});
