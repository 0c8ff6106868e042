import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { qrPointKeys, tableKeys } from '@/core/cache/queryKeys';
import { readAgainIfUnanswered } from '@/core/writes/readAgainIfUnanswered';
import type { NfcBranchKeys, QrPoint } from './types';

const MAX_POINTS = 100;

const qrPointsQuery = (deleted: boolean) =>
  queryOptions({
    queryKey: qrPointKeys.list(deleted),
    queryFn: async ({ signal }) => {
      const searchParams = { limit: MAX_POINTS, ...(deleted && { deleted }) };
      const { items } = await apiClient
        .get('qr-points', { searchParams, signal })
        .json<PagedList<QrPoint>>();
      return items;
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

// Nobody knows whether a write without an answer was done: pressed again, it could make a second kiosk.
const endings = {
  onSuccess: refreshPoints,
  onError: readAgainIfUnanswered(qrPointKeys.all, tableKeys.all),
};

const createMutation = mutationOptions({
  mutationFn: (kiosk: { label?: string }) =>
    apiClient.post('qr-points', { json: kiosk }).json<unknown>(),
  ...endings,
});

/** Points of tables come into being with the table's own code. */
export const useCreateKioskQrPoint = () => useMutation(createMutation);

type QrPointChange = { isActive: boolean } | { tableId: string };

const updateMutation = mutationOptions({
  mutationFn: ({ id, input }: { id: string; input: QrPointChange }) =>
    apiClient.patch(pointPath(id), { json: input }).json<unknown>(),
  ...endings,
});

export const useUpdateQrPoint = () => useMutation(updateMutation);

const deleteMutation = mutationOptions({
  mutationFn: (id: string) => apiClient.delete(pointPath(id)),
  ...endings,
});

export const useDeleteQrPoint = () => useMutation(deleteMutation);

const pointPath = (id: string) => `qr-points/${encodeURIComponent(id)}`;

/** Tables carry the codes of their points. */
function refreshPoints(
  _answer: unknown,
  _input: unknown,
  _before: unknown,
  { client }: { client: QueryClient },
) {
  void client.invalidateQueries({ queryKey: qrPointKeys.all });
  void client.invalidateQueries({ queryKey: tableKeys.all });
}
