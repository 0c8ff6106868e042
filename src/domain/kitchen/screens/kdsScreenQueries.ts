import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { deleteRecord } from '@/core/api/deleteRecord';
import type { PagedList } from '@/core/cache/pagedList';
import { kdsKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { keepBranchFor } from '@/core/session/changeBranch';
import { createOnce } from '@/core/writes/createOnce';
import { activeCategoryIds } from '@/domain/catalog/categories/categoryQueries';
import { activeBranchScreens } from './activeBranchScreens';
import type { KdsScreen, KdsScreenBody, KdsScreenType } from './types';

/** A business with more stations than this sees the first ones only. */
const SCREENS_LIMIT = 100;

export const kdsScreenPath = (id: string, rest = '') =>
  `kds-screens/${encodeURIComponent(id)}${rest}`;

const screensQuery = (branchId: string) =>
  queryOptions({
    queryKey: kdsKeys.screens(branchId),
    queryFn: branchId ? ({ signal }) => fetchScreens(signal) : skipToken,
    staleTime: 60_000,
  });

async function fetchScreens(signal: AbortSignal): Promise<KdsScreen[]> {
  const searchParams = { limit: SCREENS_LIMIT };
  const page = await apiClient
    .get('kds-screens', { searchParams, signal })
    .json<PagedList<ScreenAnswer>>();
  return page.items.map(readScreen);
}

/** Stations made before there were dining modes come without them. */
type ScreenAnswer = Omit<KdsScreen, 'filterDiningModes'> & Partial<KdsScreen>;

const readScreen = (screen: ScreenAnswer): KdsScreen => ({
  ...screen,
  filterDiningModes: screen.filterDiningModes ?? [],
  configJson: screen.configJson ?? {},
});

/** All stations of the business, also those of other branches and those switched off. */
export const useKdsScreens = (branchId: string) => useQuery(screensQuery(branchId));

export function useKdsScreensByType(branchId: string, type: KdsScreenType) {
  const query = useKdsScreens(branchId);
  const allActive = activeBranchScreens(query.data ?? [], branchId);
  return { ...query, allActive, screens: allActive.filter((screen) => screen.type === type) };
}

const createMutation = (branchId: string) =>
  mutationOptions({
    mutationFn: (body: KdsScreenBody, { client }) =>
      keepBranchFor(createScreen(client, branchId, body)),
    onSuccess: refreshOnSuccess(kdsKeys.screens(branchId)),
  });

async function createScreen(client: QueryClient, branchId: string, wanted: KdsScreenBody) {
  const filterCategoryIds = await activeCategoryIds(wanted.filterCategoryIds);
  const body = { ...wanted, filterCategoryIds };
  return createOnce<KdsScreen>({
    client,
    list: kdsKeys.screens(branchId),
    fields: { name: body.name, type: body.type, locationId: body.locationId },
    create: async () =>
      readScreen(await apiClient.post('kds-screens', { json: body }).json<ScreenAnswer>()),
    change: (id) => sendChanges(id, body),
  });
}

export const useCreateKdsScreen = (branchId: string) => useMutation(createMutation(branchId));

/** Of `configJson` only the keys to change. */
type ScreenChanges = Pick<KdsScreen, 'id'> & Partial<KdsScreen>;

const sendChanges = async (id: string, changes: Partial<KdsScreen>) =>
  readScreen(await apiClient.patch(kdsScreenPath(id), { json: changes }).json<ScreenAnswer>());

const updateMutation = (branchId: string) =>
  mutationOptions({
    mutationFn: (changes: ScreenChanges, { client }) =>
      keepBranchFor(updateScreen(client, branchId, changes)),
    onSuccess: refreshOnSuccess(kdsKeys.screens(branchId)),
  });

/**
 * The settings travel whole, so they are read first: a colleague may have changed others of them. A
 * station that waits for categories that are gone would receive nothing, so these leave its filter.
 */
async function updateScreen(
  client: QueryClient,
  branchId: string,
  { id, configJson, ...changes }: ScreenChanges,
) {
  const screens = await readNow(client, screensQuery(branchId));
  const latest = screens.find((screen) => screen.id === id);
  const categoryIds = changes.filterCategoryIds ?? latest?.filterCategoryIds ?? [];
  const filterCategoryIds = await activeCategoryIds(categoryIds);
  return sendChanges(id, {
    ...changes,
    ...(filterCategoryIds.length < categoryIds.length && { filterCategoryIds }),
    ...(configJson && { configJson: { ...latest?.configJson, ...configJson } }),
  });
}

export const useUpdateKdsScreen = (branchId: string) => useMutation(updateMutation(branchId));

const deleteMutation = (branchId: string) =>
  mutationOptions({
    mutationFn: (id: string) => deleteRecord(kdsScreenPath(id)),
    onSuccess: refreshOnSuccess(kdsKeys.screens(branchId)),
  });

export const useDeleteKdsScreen = (branchId: string) => useMutation(deleteMutation(branchId));
