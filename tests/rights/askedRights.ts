import { type GrantMap, PERMISSIONS, type PermissionKey } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';

/** Takes rights from whoever is signed in, and tells which ones the open page has asked for meanwhile. */
export function createAskedRights() {
  const { permissions } = useCurrentUserStore.getState();
  let asked = new Set<PermissionKey>();
  return {
    asked: () => [...asked].sort(),
    without(missing: readonly PermissionKey[]) {
      asked = new Set();
      const watched = new Proxy<GrantMap>(
        {},
        {
          get(_none, name) {
            if (!(name in PERMISSIONS)) return undefined;
            const key = name as PermissionKey;
            asked.add(key);
            return missing.includes(key) ? undefined : permissions[key];
          },
        },
      );
      useCurrentUserStore.setState({ permissions: watched });
    },
  };
}
