import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQueries,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { LONG_LIST } from '@/core/cache/longLists';
import { queryClient } from '@/core/cache/queryClient';
import { menuKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { refresh, refreshOnSuccess } from '@/core/cache/refresh';
import { onServiceClock, serviceNow } from '@/core/dates/serviceClock';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { holdsFields } from '@/core/writes/holdsFields';
import { refreshIfInDoubt } from '@/core/writes/inDoubt';
import { recordWrites } from '@/core/writes/recordWrites';
import { takeStep } from '@/core/writes/takeStep';
import { useCreation } from '@/core/writes/useCreation';
import { LONG_MENU_FRESH_MS } from '../products/productQueries';
import { nextMenuChange } from './nextMenuChange';
import type { ActiveMenu, Menu, MenuSchedule } from './types';

const MENUS_FRESH_MS = 60_000;
/** As often as the terminal reads its products again. */
const STAYS_OPEN_POLL_MS = 5 * 60_000;
const SOON_MS = 1000;

type Id = string | null | undefined;

type MenuInput = Pick<Menu, 'name' | 'isActive'>;

const menuPath = (id: string, ...parts: string[]) =>
  ['menus', id, ...parts].map(encodeURIComponent).join('/');

const areLong = (menus: readonly Menu[] = []) =>
  menus.some(({ products }) => products?.length > LONG_LIST);

export const menusQuery = (includeInactive: boolean) =>
  queryOptions({
    queryKey: includeInactive ? menuKeys.listWithInactive() : menuKeys.list(),
    queryFn: ({ signal }) =>
      apiClient
        .get('menus', { searchParams: includeInactive ? { includeInactive } : undefined, signal })
        .json<Menu[]>(),
    staleTime: ({ state }) => (areLong(state.data) ? LONG_MENU_FRESH_MS : MENUS_FRESH_MS),
  });

/** Without the paused ones, unless asked for. A screen that stays open all day reads them by itself. */
export const useMenus = ({ includeInactive = false, staysOpen = false } = {}) =>
  useQuery({
    ...menusQuery(includeInactive),
    refetchInterval: ({ state }) =>
      staysOpen && (areLong(state.data) ? LONG_MENU_FRESH_MS : STAYS_OPEN_POLL_MS),
    refetchOnWindowFocus: staysOpen,
  });

/** For what opens over such a screen: as that knows them. */
export const useMenusBelow = () => useQuery({ ...menusQuery(false), refetchOnMount: false });

const loadedMenus = () => queryClient.getQueryData(menusQuery(false).queryKey);
const knownMenus = () => loadedMenus() ?? [];

/** For whoever is about to read that a menu lacks something: the office may have put it there since. */
export const useMenusNow = (enabled: boolean) =>
  useQuery({ ...menusQuery(false), staleTime: MENUS_FRESH_MS, enabled });

/**
 * How long the menu holds that was in force when the service last told. Menus change by its clock, of which
 * the device knows no more than the minute.
 */
const msToNextMenu = (toldAt: number) =>
  nextMenuChange(knownMenus(), onServiceClock(toldAt)) - serviceNow();

/** The office has made it since the long menus were read, which may be half an hour ago. */
const isNews = (active: ActiveMenu) =>
  active !== null && loadedMenus()?.some(({ id }) => id === active.menuId) === false;

export const activeMenuQuery = (branchId: Id) =>
  queryOptions({
    queryKey: menuKeys.active(branchId || ''),
    queryFn: branchId
      ? async ({ signal }) => {
          const searchParams = { locationId: branchId };
          const active = await apiClient
            .get('menus/active', { searchParams, signal })
            .json<ActiveMenu>();
          if (isNews(active)) refresh(queryClient, menuKeys.list());
          return active;
        }
      : skipToken,
    staleTime: MENUS_FRESH_MS,
    refetchInterval({ state }) {
      // Counted from the last answer: drawn just when another menu begins, a screen would wait for the next.
      const told = Math.max(state.dataUpdatedAt, state.errorUpdatedAt) || Date.now();
      return Math.min(Math.max(msToNextMenu(told), SOON_MS), STAYS_OPEN_POLL_MS);
    },
    refetchOnWindowFocus: true,
  });

export const useActiveMenu = (branchId: Id) => useQuery(activeMenuQuery(branchId));

/** In the order of the branches. */
export const useActiveMenus = (branchIds: readonly string[]) =>
  useQueries({ queries: branchIds.map(activeMenuQuery) });

const menuHere = () => activeMenuQuery(useCurrentUserStore.getState().activeBranchId);

/** For a tap: the menus at hand, and which of them was in force here when the server last told. */
export function currentMenus() {
  const inForce = queryClient.getQueryState<ActiveMenu>(menuHere().queryKey);
  const toldAt = inForce?.dataUpdatedAt ?? 0;
  return {
    menus: knownMenus(),
    activeMenuId: inForce?.data?.menuId ?? null,
    toldAt,
    /** By now it may be another. */
    isOver: msToNextMenu(toldAt) < 0,
  };
}

/** For whoever looks for something that they leave out: the office may have put it on a long one since it was read. */
export const readOldMenus = () =>
  queryClient.prefetchQuery({ ...menusQuery(false), staleTime: STAYS_OPEN_POLL_MS });

/** Brings them up to date for somebody who waits. */
export const readMenusNow = () =>
  Promise.all([readNow(queryClient, menusQuery(false)), readNow(queryClient, menuHere())]);

const menuQuery = (id: Id) =>
  queryOptions({
    queryKey: menuKeys.detail(id),
    queryFn: id ? ({ signal }) => apiClient.get(menuPath(id), { signal }).json<Menu>() : skipToken,
    staleTime: MENUS_FRESH_MS,
  });

export const useMenu = (id: Id) => useQuery(menuQuery(id));

/** As the server has it at this moment. */
export const readMenu = (id: string) => readNow(queryClient, menuQuery(id));

export const menuWrites = recordWrites<Menu, MenuInput>({
  path: 'menus',
  list: menusQuery(true),
  knownBy: ['name'],
  families: [menuKeys.all],
});

export const useCreateMenu = () => useCreation(menuWrites.create);

export const useUpdateMenu = () => useMutation(menuWrites.change);

/** The writes to one menu's slots and products. */
const partMutation = <Input>(menuId: string, write: (input: Input) => Promise<unknown>) =>
  mutationOptions({
    mutationFn: write,
    onSuccess: refreshOnSuccess(menuKeys.all),
    onError: refreshIfInDoubt(menuKeys.list(), menuKeys.detail(menuId)),
  });

/** Done also when its answer was lost, or when a colleague was first. */
const addPart = (menuId: string, part: 'schedules' | 'products', json: object) =>
  takeStep({
    send: () => apiClient.post(menuPath(menuId, part), { json }),
    read: async () => (await readMenu(menuId))[part],
    isDone: (entries) => entries.some((entry) => holdsFields(entry, json)),
  });

export const useAddSchedule = (menuId: string) =>
  useMutation(
    partMutation(menuId, (slot: Omit<MenuSchedule, 'id'>) => addPart(menuId, 'schedules', slot)),
  );

export const useRemoveSchedule = (menuId: string) =>
  useMutation(
    partMutation(menuId, (slotId: string) => deleteRecord(menuPath(menuId, 'schedules', slotId))),
  );

export const addProductMutation = (menuId: string) =>
  partMutation(menuId, (product: { productId: string }) => addPart(menuId, 'products', product));

export const useAddProduct = (menuId: string) => useMutation(addProductMutation(menuId));

/** Takes the id of the menu's entry, not that of the product. */
export const useRemoveProduct = (menuId: string) =>
  useMutation(
    partMutation(menuId, (entryId: string) => deleteRecord(menuPath(menuId, 'products', entryId))),
  );
