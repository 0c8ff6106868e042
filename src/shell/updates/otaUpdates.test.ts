/*
 * Tests when an automatic update check may run and how a check moves the `useOta` store from state
 * to state. The update service is a mock. The table gives `shouldCheck` plain values, while the
 * second test runs `checkNow` three times on the same store, so its steps build on each other.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { createElement } from 'react';
import { updateService } from '@/platform/updates';
import { OtaReadyCallout } from './OtaReadyCallout';
import { CHECK_THROTTLE_MS, checkNow, shouldCheck, useOta } from './otaUpdates';

jest.mock('@/platform/updates', () => ({
  updateService: {
    isEnabled: true,
    isUpdateAvailable: jest.fn(),
    download: jest.fn(),
    reload: jest.fn(),
  },
}));

const service = jest.mocked(updateService);

test.each([
  ['idle', CHECK_THROTTLE_MS, true],
  ['error', CHECK_THROTTLE_MS, true],
  ['idle', CHECK_THROTTLE_MS - 1, false],
  ['pending', CHECK_THROTTLE_MS, false],
  ['checking', CHECK_THROTTLE_MS, false],
  ['downloading', CHECK_THROTTLE_MS, false],
] as const)('%s, %i ms after the last check: %s', (status, now, expected) => {
  // With `lastCheckedAt` at 0, `now` is itself the time gone by: 900000 ms is enough, 899999 is
  // not.
  expect(shouldCheck({ enabled: true, status, lastCheckedAt: 0, now })).toBe(expected);
  expect(shouldCheck({ enabled: false, status, lastCheckedAt: 0, now })).toBe(false);
});

test('a check ends with nothing new, a failure or an update that people can start', async () => {
  service.isUpdateAvailable.mockResolvedValueOnce(false);
  await checkNow();
  expect(useOta.getState()).toMatchObject({ status: 'idle', lastCheckedAt: expect.any(Number) });

  service.isUpdateAvailable.mockResolvedValue(true);
  // Fails one download only. The next check still finds an update, and its download resolves.
  service.download.mockRejectedValueOnce(new Error('No space'));
  await checkNow();
  expect(useOta.getState()).toMatchObject({ status: 'error', error: 'No space' });

  // `checkNow` doesn't ask `shouldCheck`, so the throttle can't hold up this second try.
  await checkNow();
  expect(useOta.getState().status).toBe('pending');
  render(createElement(OtaReadyCallout));
  fireEvent.press(screen.getByText('Actualizar ahora'));
  await waitFor(() => expect(service.reload).toHaveBeenCalledTimes(1));
});
