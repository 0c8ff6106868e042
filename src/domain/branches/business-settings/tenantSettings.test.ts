/*
 * Saves two settings of the business one after the other and checks that the cached record ends up
 * with both. A shift with a demo server is started for each test and ended after it.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { startTestShift } from '#tests/startTestShift';
import { useTenantSettings, useUpdateTenantSettings } from './tenantSettingsQueries';

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

it('shows what was saved, and keeps the rest', async () => {
  const { result } = renderHook(
    () => ({ settings: useTenantSettings(), update: useUpdateTenantSettings() }),
    { wrapper: shift.wrapper },
  );
  await waitFor(() => expect(result.current.settings.data?.currency).toBe('CLP'));
  await act(() => result.current.update.mutateAsync({ receiptHeader: 'Cocina Boldo' }));
  // The second save doesn't name the receipt header. If changes replaced the record instead of
  // being merged into it, the header would be lost here.
  await act(() => result.current.update.mutateAsync({ qrSheetLayout: { columns: 3 } }));
  await waitFor(() =>
    expect(result.current.settings.data).toMatchObject({
      receiptHeader: 'Cocina Boldo',
      qrSheetLayout: { columns: 3 },
    }),
  );
});
