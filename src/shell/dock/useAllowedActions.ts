import { useShallow } from 'zustand/react/shallow';
import type { ActionContext } from '@/core/navigation/appActions';
import type { AppAction } from '@/core/navigation/appActionTables';
import { useCommandRegistryStore } from '@/core/navigation/navCommands';
import { useCurrentUserStore } from '@/core/session/currentUserStore';

/**
 * Picks actions by what the signed-in user may do and what the open screens offer. The caller is
 * drawn again only when the picked ones change: a renewed session brings an equal but new grant map.
 */
export function useAllowedActions(
  pick: (context: ActionContext) => readonly AppAction[],
): readonly AppAction[] {
  const handlers = useCommandRegistryStore((state) => state.handlers);
  return useCurrentUserStore(
    useShallow(({ permissions, activeBranchId, inventoryMode }) =>
      pick({
        perms: permissions,
        branchId: activeBranchId,
        inventoryMode,
        isCommandAvailable: (id) => id in handlers,
      }),
    ),
  );
}
