import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { menuKeys } from '@/core/cache/queryKeys';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { readAgainIfUnanswered } from '@/core/writes/readAgainIfUnanswered';
import { recordWrites } from '@/core/writes/recordWrites';
import type { ActiveMenu, Menu, MenuSchedule } from './types';

const MENUS_FRESH_MS = 60_000;
const MENU_IN_FORCE_POLL_MS = 30 * 60_000;

type Id = string | null | undefined;

type MenuInput = Pick<Menu, 'name' | 'isActive'>;

const menuPath = (id: string, ...parts: string[]) =>
  ['menus', id, ...parts].map(encodeURIComponent).join('/');

const menusQuery = (includeInactive: boolean) =>
  queryOptions({
    queryKey: includeInactive ? menuKeys.listWithInactive() : menuKeys.list(),
    queryFn: ({ signal }) =>
      apiClient
        .get('menus', { searchParams: includeInactive ? { includeInactive } : undefined, signal })
        .json<Menu[]>(),
    staleTime: MENUS_FRESH_MS,
  });

/** Without the paused ones, unless asked for. */
export const useMenus = ({ includeInactive = false } = {}) => useQuery(menusQuery(includeInactive));

const activeMenuQuery = (branchId: Id) =>
  queryOptions({
    queryKey: menuKeys.active(branchId || ''),
    queryFn: branchId
      ? ({ signal }) =>
          apiClient
            .get('menus/active', { searchParams: { locationId: branchId }, signal })
            .json<ActiveMenu>()
      : skipToken,
    staleTime: MENUS_FRESH_MS,
    refetchInterval: MENU_IN_FORCE_POLL_MS,
    refetchOnWindowFocus: true,
  });

export const useActiveMenu = (branchId: Id) => useQuery(activeMenuQuery(branchId));

const menuQuery = (id: Id) =>
  queryOptions({
    queryKey: menuKeys.detail(id),
    queryFn: id ? ({ signal }) => apiClient.get(menuPath(id), { signal }).json<Menu>() : skipToken,
    staleTime: MENUS_FRESH_MS,
  });

export const useMenu = (id: Id) => useQuery(menuQuery(id));

export const menuWrites = recordWrites<Menu, MenuInput>({
  path: 'menus',
  list: menusQuery(true),
  knownBy: ['name'],
  families: [menuKeys.all],
});

export const useCreateMenu = () => useMutation(menuWrites.create);

export const useUpdateMenu = () => useMutation(menuWrites.change);

export const useDeleteMenu = () => useMutation(menuWrites.remove);

/** The writes to one menu's slots and products. */
const partMutation = <Input>(menuId: string, write: (input: Input) => Promise<unknown>) =>
  mutationOptions({
    mutationFn: write,
    onSuccess: refreshOnSuccess(menuKeys.all),
    onError: readAgainIfUnanswered(menuKeys.list(), menuKeys.detail(menuId)),
  });

export const useAddSchedule = (menuId: string) =>
  useMutation(
    partMutation(menuId, (slot: Omit<MenuSchedule, 'id'>) =>
      apiClient.post(menuPath(menuId, 'schedules'), { json: slot }),
    ),
  );

export const useRemoveSchedule = (menuId: string) =>
  useMutation(
    partMutation(menuId, (slotId: string) => deleteRecord(menuPath(menuId, 'schedules', slotId))),
  );

export const useAddProduct = (menuId: string) =>
  useMutation(
    partMutation(menuId, (product: { productId: string }) =>
      apiClient.post(menuPath(menuId, 'products'), { json: product }),
    ),
  );

/** Takes the id of the menu's entry, not that of the product. */
export const useRemoveProduct = (menuId: string) =>
  useMutation(
    partMutation(menuId, (entryId: string) => deleteRecord(menuPath(menuId, 'products', entryId))),
  );
