import { mutationOptions, queryOptions, useMutation, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { changeFields } from '@/core/writes/changeFields';

const SETTINGS_FRESH_MS = 5 * 60_000;

/** What holds for the whole business. */
export type TenantSettings = {
  receiptHeader: string | null;
  receiptFooter: string | null;
  receiptLogoUrl: string | null;
  currency: string;
  timezone: string;
  /** Percent, as a number or as text. */
  defaultTaxRate: string | number;
  /** The layout of the printable QR sheet, which only its own area reads. */
  qrSheetLayout: unknown;
};

export const tenantSettingsQuery = queryOptions({
  queryKey: ['tenant-settings', 'detail'],
  queryFn: ({ signal }) => apiClient.get('tenant-settings', { signal }).json<TenantSettings>(),
  staleTime: SETTINGS_FRESH_MS,
});

export const useTenantSettings = () => useQuery(tenantSettingsQuery);

const updateMutation = mutationOptions({
  mutationFn: (changes: Partial<TenantSettings>) =>
    changeFields<TenantSettings>('tenant-settings', changes),
  onSuccess(_settings, changes, _before, { client }) {
    // A form that was saved must not fall back to the old texts until they are read again.
    client.setQueryData(tenantSettingsQuery.queryKey, (known) => known && { ...known, ...changes });
    void client.invalidateQueries({ queryKey: tenantSettingsQuery.queryKey });
  },
});

export const useUpdateTenantSettings = () => useMutation(updateMutation);
