import { setPermissionResyncHandler } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { MY_PERMISSIONS_KEY } from '@/core/session/useSyncMyPermissions';

setPermissionEnforcement(true);
setPermissionResyncHandler(() => {
  void queryClient.invalidateQueries({ queryKey: MY_PERMISSIONS_KEY });
});
