import type { QueryClient, QueryKey } from '@tanstack/react-query';
import { modifierBundleKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import type { ModifierBundle } from './types';

/**
 * After a change of a group, an assignment or a pool, the terminal of this device offers it with its products as it is
 * now. It holds the options of the whole menu, and reads none of the others again.
 */
export const refreshOffers = (client: QueryClient, changedId: string) =>
  void client.invalidateQueries({
    queryKey: modifierBundleKeys.all,
    predicate: ({ state }) => isOfferedIn(state.data as ModifierBundle | undefined, changedId),
  });

/** The `onSuccess` of the rules that belong to it. */
export const refreshRules =
  (ownerId: string, rules: QueryKey) =>
  (_answer: unknown, _input: unknown, _before: unknown, { client }: { client: QueryClient }) => {
    refresh(client, rules);
    refreshOffers(client, ownerId);
  };

function isOfferedIn(bundle: ModifierBundle | undefined, id: string): boolean {
  if (!bundle) return false;
  const { groups, overrideGroups, pools } = bundle;
  return (
    groups.some(({ pmgId, modifierGroupId }) => pmgId === id || modifierGroupId === id) ||
    overrideGroups.some(({ modifierGroupId }) => modifierGroupId === id) ||
    pools.some((pool) => pool.id === id)
  );
}
