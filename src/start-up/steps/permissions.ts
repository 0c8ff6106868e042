/*
 * Turns on the enforcement of permissions, and gives the core their labels and a way to refresh
 * them.
 */
import { setPermissionResyncHandler } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { setPermissionLabelResolver } from '@/core/errors/permissionDenial';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { permissionLabel } from '@/core/permissions/permissionDictionary';
import { MY_PERMISSIONS_KEY } from '@/core/session/useSyncMyPermissions';

setPermissionEnforcement(true);
setPermissionLabelResolver((key) => permissionLabel({ key }));
setPermissionResyncHandler(() => {
  // Marks the cached permissions as stale, so that whatever shows them now fetches them again.
  void queryClient.invalidateQueries({ queryKey: MY_PERMISSIONS_KEY });
});
