/*
 * Joins three kinds of cached reads into the modifier groups of a product: its assignments, the
 * catalogue of groups and one list of options per assignment. The assignments must arrive first,
 * because their group ids decide which options are requested. The catalogue is read alongside and
 * adds the name and the ticket priority. Since the join runs on each render, a group can already
 * appear under its default name and without options while the other reads are under way.
 */
import { queryOptions, skipToken, useQueries, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import type { PagedList } from '@/core/cache/pagedList';
import type { DiningMode } from '@/domain/orders/labels/diningModeLabels';
import { modifierGroupsQuery } from '../modifiers/modifierGroupQueries';
import type { ModifierGroup, ModifierOption, ProductModifierGroup } from '../modifiers/types';
import { productPath } from '../products/productPath';
import type { EffectiveModifierGroup } from './types';

const FRESH_MS = 5 * 60_000;

type Id = string | null | undefined;

/** The options that a product offers by its assignments alone, for trying them out. */
export function useProductModifiers(
  productId: Id,
  enabled: boolean,
  variantId?: string | null,
  diningMode?: DiningMode | null,
) {
  // The variant and the mode are part of the request, so the rules come back for that combination.
  const assigned = useQuery({
    ...assignmentsQuery(productId, variantId ?? null, diningMode ?? null),
    enabled,
  });
  const catalog = useQuery({ ...modifierGroupsQuery(), enabled: enabled && Boolean(productId) });
  const assignments = assigned.data ?? [];
  // One query per assignment in the same order, which is why the join below can pair them by
  // index.
  const options = useQueries({
    queries: assignments.map(({ modifierGroupId }) => ({
      ...optionsQuery(modifierGroupId),
      enabled,
    })),
  });
  return {
    groups: assignments.map((assignment, index) =>
      effectiveGroup(
        assignment,
        catalog.data?.find(({ id }) => id === assignment.modifierGroupId),
        options[index]?.data,
      ),
    ),
    isLoading: [assigned, catalog, ...options].some((query) => query.isLoading),
  };
}

const assignmentsQuery = (productId: Id, variantId: Id, diningMode: DiningMode | null) =>
  queryOptions({
    queryKey: ['product-modifiers', 'assignments', productId, variantId, diningMode],
    queryFn: productId
      ? async ({ signal }) => {
          const path = productPath(productId, 'modifier-groups');
          const rules = listParams({ variantId, diningMode });
          return bySortOrder(await loadList<ProductModifierGroup>(path, signal, rules));
        }
      : skipToken,
    staleTime: FRESH_MS,
    // While another variant or mode loads, the last list stays on screen. Position 2 of the key is
    // the product, so a change of product starts empty instead of showing the groups of the former
    // one.
    placeholderData: (shown, query) => (query?.queryKey[2] === productId ? shown : undefined),
  });

const optionsQuery = (groupId: string) =>
  queryOptions({
    queryKey: ['product-modifiers', 'options', groupId],
    queryFn: async ({ signal }) => {
      const path = `modifier-groups/${encodeURIComponent(groupId)}/options`;
      const options = await loadList<ModifierOption>(path, signal);
      // Inactive options are dropped before caching, so readers of this key never receive them.
      return bySortOrder(options.filter(({ isActive }) => isActive));
    },
    staleTime: FRESH_MS,
  });

/** The first hundred. Servers differ in whether they page these lists. */
async function loadList<Item>(
  path: string,
  signal: AbortSignal,
  filters: Record<string, string> = {},
): Promise<Item[]> {
  const answer = await apiClient
    .get(path, { searchParams: { ...filters, limit: 100 }, signal })
    .json<Item[] | PagedList<Item>>();
  return Array.isArray(answer) ? answer : (answer.items ?? []);
}

/**
 * Sorts a copy, because sort would reorder the caller's array in place.
 */
const bySortOrder = <Item extends { sortOrder: number }>(items: readonly Item[]) =>
  [...items].sort((a, b) => a.sortOrder - b.sortOrder);

/**
 * Takes the assignment's own id, group id and place out of the rules, then fills in what the
 * server left out or sent as null.
 */
const effectiveGroup = (
  { id, modifierGroupId, sortOrder, ...rules }: ProductModifierGroup,
  group: ModifierGroup | undefined,
  options: ModifierOption[] = [],
): EffectiveModifierGroup => ({
  ...rules,
  pmgId: id,
  groupId: modifierGroupId,
  name: group?.name ?? 'Opciones',
  ticketPriority: group?.ticketPriority,
  creditPoolId: rules.creditPoolId ?? null,
  creditPoolCredits: rules.creditPoolCredits ?? null,
  ingredientMode: rules.ingredientMode ?? false,
  displayMode: rules.displayMode ?? 'AUTO',
  options,
});
