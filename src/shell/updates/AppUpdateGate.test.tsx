/*
 * Runs the update gate against a demo server whose release settings the test changes. The sale
 * queue is real, but sending is mocked, so the test sees that an upload was asked for without any
 * sale leaving the store.
 */
import '@/core/device/writeBehindStorage';
import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type Demo, startDemo } from '#demo/startDemo';
import { PhoneFrame } from '#tests/PhoneFrame';
import { setEnvConfig } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { KeyValueSyncStore } from '@/domain/sales/offline-queue/storage/keyValueSyncStore';
import { enqueueOfflineOpenTab } from '@/domain/sales/offline-queue/storage/saleWrites';
import { setSyncStore } from '@/domain/sales/offline-queue/storage/syncStore';
import { Text } from '@/ui';
import { AppUpdateGate } from './AppUpdateGate';

/**
 * Jest hoists the mock below above this line, so its factory reads mockFlush only when
 * flushOffline is called. The "mock" prefix is what lets a factory refer to an outside variable.
 */
const mockFlush = jest.fn(async () => undefined);
jest.mock('@/domain/sales/offline-queue/sending/offlineQueue', () => ({
  flushOffline: () => mockFlush(),
}));
// Fixes the version that the release settings are compared with: 1.4.0 falls short of a minimum of
// 1.5 but meets one of 1.4.
jest.mock('@/platform/appVersion', () => ({ appVersion: { installed: '1.4.0' } }));

const SALE = {
  offlineId: 'sale',
  discount: null,
  createDto: {
    sessionId: 'till',
    waiterId: 'ana',
    channel: 'POS' as const,
    diningMode: 'DINE_IN' as const,
    offlineId: 'sale',
    items: [],
  },
};

let demo: Demo;

beforeAll(async () => {
  demo = await startDemo();
  setEnvConfig({ apiBaseUrl: demo.apiUrl, appOrigin: '' });
});

afterAll(async () => {
  queryClient.clear();
  await demo.close();
});

test('a version that may no longer sell can only send its sales and be replaced', async () => {
  // The sale is queued before the gate is drawn, so the blocking screen has one to report.
  const store = new KeyValueSyncStore();
  setSyncStore(store);
  await enqueueOfflineOpenTab(store, SALE);
  const downloadUrl = 'https://www.kova.example/app.apk';
  demo.settings.release = { minSupported: '1.5', latest: '1.5', downloadUrl };
  render(
    <QueryClientProvider client={queryClient}>
      <PhoneFrame>
        <AppUpdateGate>
          <Text>Terminal</Text>
        </AppUpdateGate>
      </PhoneFrame>
    </QueryClientProvider>,
  );
  // The app shows until the release is known; only the answer from the server takes it away.
  expect(screen.getByText('Terminal')).toBeVisible();
  expect(await screen.findByRole('button', { name: 'Descargar desde kova.example' })).toBeVisible();
  expect(screen.queryByText('Terminal')).toBeNull();
  expect(await screen.findByText('1 venta sin subir')).toBeVisible();
  await act(async () => fireEvent.press(screen.getByRole('button', { name: 'Subir ahora' })));
  expect(mockFlush).toHaveBeenCalledTimes(1);

  // Lowering the minimum to 1.4 is enough to bring the app back, though 1.5 is still the latest.
  // Invalidating the queries makes the mounted gate ask again.
  demo.settings.release = { minSupported: '1.4', latest: '1.5', downloadUrl };
  await act(() => queryClient.invalidateQueries());
  expect(await screen.findByText('Terminal')).toBeVisible();
});
