import {
  type QueryClient,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { collectPages } from '@/core/cache/pages';
import { kdsKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { recordWrites } from '@/core/writes/recordWrites';
import { areDeleted } from '@/domain/catalog/categories/categoryQueries';
import { activeBranchScreens } from './activeBranchScreens';
import type { KdsScreen, KdsScreenBody } from './types';

export const kdsScreenPath = (id: string, rest = '') =>
  `kds-screens/${encodeURIComponent(id)}${rest}`;

const screensQuery = (branchId: string) =>
  queryOptions({
    queryKey: kdsKeys.screens(branchId),
    queryFn: branchId ? ({ signal }) => fetchScreens(signal) : skipToken,
    staleTime: 60_000,
  });

async function fetchScreens(signal: AbortSignal): Promise<KdsScreen[]> {
  const { items } = await collectPages((page, limit) => {
    const searchParams = { limit, page: page > 1 ? page : undefined };
    return apiClient.get('kds-screens', { searchParams, signal }).json<PagedList<ScreenAnswer>>();
  });
  return items.map(readScreen);
}

/** Stations made before there were dining modes come without them. */
type ScreenAnswer = Omit<KdsScreen, 'filterDiningModes'> & Partial<KdsScreen>;

const readScreen = (screen: ScreenAnswer): KdsScreen => ({
  ...screen,
  filterDiningModes: screen.filterDiningModes ?? [],
  configJson: screen.configJson ?? {},
});

const MISSING_POLL_MS = 60_000;

type Watch = {
  /** As long as the branch lacks something of its stations, it asks again by itself. */
  pollWhile?: (stations: readonly KdsScreen[]) => boolean;
};

/** All stations of the business, also those of other branches and those switched off. */
export const useKdsScreens = (branchId: string, { pollWhile = () => false }: Watch = {}) =>
  useQuery({
    ...screensQuery(branchId),
    refetchInterval: ({ state: { data } }) =>
      data !== undefined && pollWhile(activeBranchScreens(data, branchId)) && MISSING_POLL_MS,
  });

export const knownKdsScreens = (client: QueryClient, branchId: string) =>
  client.getQueryData(screensQuery(branchId).queryKey);

/** What is known already, unless that is old. */
export const loadKdsScreens = (client: QueryClient, branchId: string) =>
  client.fetchQuery({ ...screensQuery(branchId), retry: false });

/** `shown` is the station as it was when people began to change it. */
export const kdsScreenWrites = (branchId: string, shown?: KdsScreen) =>
  recordWrites<KdsScreen, KdsScreenBody>({
    path: 'kds-screens',
    list: screensQuery(branchId),
    knownBy: ['name', 'type', 'locationId'],
    families: [kdsKeys.screens(branchId)],
    complete: (input, { client, id }) => fitScreen(client, branchId, input, { id, shown }),
  });

/**
 * The settings travel whole, so they are read first: a colleague may have changed others of them. A
 * station whose categories are all deleted would receive nothing more, so it then receives everything.
 */
async function fitScreen(
  client: QueryClient,
  branchId: string,
  input: Partial<KdsScreenBody>,
  { id, shown }: { id?: string; shown?: KdsScreen },
) {
  const screens = id ? await readNow(client, screensQuery(branchId)) : [];
  const latest = screens.find((screen) => screen.id === id);
  const chosen = input.filterCategoryIds;
  const changed = chosen && shown && latest ? besideOthers(chosen, shown, latest) : chosen;
  const isLeftWithNone = await areDeleted(changed ?? latest?.filterCategoryIds ?? []);
  return {
    ...input,
    ...(changed && { filterCategoryIds: changed }),
    ...(isLeftWithNone && { filterCategoryIds: [] }),
    ...(input.configJson && { configJson: { ...latest?.configJson, ...input.configJson } }),
  };
}

type Filter = Pick<KdsScreen, 'filterCategoryIds'>;

/** Of a station's categories, what a colleague has added or taken away since people began to choose stays so. */
function besideOthers(
  chosen: string[],
  { filterCategoryIds: shown }: Filter,
  { filterCategoryIds: latest }: Filter,
): string[] {
  // None stands for all.
  if (chosen.length === 0) return chosen;
  if (latest.length === 0) return shown.length > 0 ? latest : chosen;
  const own = chosen.filter((id) => latest.includes(id) || !shown.includes(id));
  const others = latest.filter((id) => !shown.includes(id) && !chosen.includes(id));
  const all = [...own, ...others];
  return all.length > 0 ? all : chosen;
}

/** Of `configJson` only the keys to change. */
export const useUpdateKdsScreen = (branchId: string, shown?: KdsScreen) =>
  useMutation(kdsScreenWrites(branchId, shown).change);

export const useDeleteKdsScreen = (branchId: string) =>
  useMutation(kdsScreenWrites(branchId).remove);
