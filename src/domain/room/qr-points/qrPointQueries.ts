import { queryOptions, useMutation, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { fetchAllPages } from '@/core/cache/pagedList';
import { qrPointKeys, tableKeys } from '@/core/cache/queryKeys';
import { recordWrites } from '@/core/writes/recordWrites';
import { twcKeys } from '@/domain/online-store/website/websiteQueries';
import type { NfcBranchKeys, QrPoint } from './types';

/** A new one has a label at most. */
type QrPointInput = { label?: string; isActive?: boolean; tableId?: string };

export const qrPointsQuery = (deleted: boolean) =>
  queryOptions({
    queryKey: qrPointKeys.list(deleted),
    queryFn: async ({ signal }) => {
      const filters = deleted ? { deleted: 'true' } : undefined;
      return (await fetchAllPages<QrPoint>('qr-points', filters, signal)).items;
    },
  });

/** The points of the active branch. */
export const useQrPoints = (deleted = false) => useQuery(qrPointsQuery(deleted));

const nfcKeysQuery = queryOptions({
  queryKey: qrPointKeys.nfcKeys(),
  queryFn: ({ signal }) => apiClient.get('qr-points/nfc-keys', { signal }).json<NfcBranchKeys[]>(),
  // Passwords: they are forgotten with the form that writes the tags.
  staleTime: 0,
  gcTime: 0,
});

export const useNfcTagKeys = (enabled = false) => useQuery({ ...nfcKeysQuery, enabled });

export const qrPointWrites = recordWrites<QrPoint, QrPointInput>({
  path: 'qr-points',
  list: qrPointsQuery(false),
  knownBy: ['label'],
  hasFixedIdentity: true,
  // Tables carry the codes of their points, and the store's name can't change while there are any.
  families: [qrPointKeys.all, tableKeys.all, twcKeys.all],
});

export const useUpdateQrPoint = () => useMutation(qrPointWrites.change);

export const useDeleteQrPoint = () => useMutation(qrPointWrites.remove);
