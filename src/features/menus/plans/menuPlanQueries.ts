/*
 * Reads the menu plans and writes them through the API. The list is gathered from all its pages
 * into one cached query, which the record writes also build on. Publishing is a mutation of its
 * own, and it refreshes the same cache families as the other writes.
 */
import { mutationOptions, queryOptions, useMutation, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { collectPages } from '@/core/cache/pages';
import { menuKeys, menuPlanKeys } from '@/core/cache/queryKeys';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { changeFields } from '@/core/writes/changeFields';
import { recordWrites } from '@/core/writes/recordWrites';
import type { MenuPlan, MenuPlanInput } from './menuPlans';

/**
 * For 30 seconds a screen that opens gets the cached list without a new request, unless a write
 * has refreshed it.
 */
const PLANS_FRESH_MS = 30_000;

const menuPlansQuery = queryOptions({
  queryKey: menuPlanKeys.list(),
  // The signal goes into each page's request, so a cancelled query also stops the page that is on
  // its way.
  queryFn: ({ signal }) =>
    collectPages((page, limit) =>
      apiClient
        .get('menu-plans', { searchParams: { limit, page }, signal })
        .json<PagedList<MenuPlan>>(),
    ),
  staleTime: PLANS_FRESH_MS,
});

export const useMenuPlans = () => useQuery(menuPlansQuery);

/** A plan decides what the terminals offer. */
const SHOWN_BY = [menuPlanKeys.all, menuKeys.activeEverywhere()] as const;

/**
 * Shares SHOWN_BY with publishing, so that a plan created, changed or deleted also renews what is
 * shown as active now.
 */
export const menuPlanWrites = recordWrites<MenuPlan, MenuPlanInput>({
  path: 'menu-plans',
  list: menuPlansQuery,
  knownBy: ['menuId', 'date', 'startMinute', 'endMinute', 'locationId'],
  families: SHOWN_BY,
});

/** A plan that is published already stays so. */
const publishMutation = mutationOptions({
  mutationFn(id: string) {
    // Encoded, so that a character such as a slash in the id can't change the path.
    const address = `menu-plans/${encodeURIComponent(id)}/publish`;
    // A function and not a started request: changeFields gets to decide when it is sent.
    const send = () => apiClient.post(address).json<MenuPlan>();
    return changeFields(address, { isPublished: true }, { send });
  },
  onSuccess: refreshOnSuccess(...SHOWN_BY),
});

export const usePublishMenuPlan = () => useMutation(publishMutation);
