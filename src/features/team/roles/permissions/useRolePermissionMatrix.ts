import { useDeferredValue, useState } from 'react';
import { errorToast } from '@/core/errors/errorToast';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { addToast } from '@/core/notices/addToast';
import { usePermissions } from '@/domain/people/permissions/permissionQueries';
import {
  useAssignRolePermission,
  useChangingPermissions,
  useRemoveRolePermission,
  useRolePermissions,
  useSetRolePermissions,
} from '@/domain/people/roles/roleQueries';
import { isActive, type MatrixEntry, matrixApps, matrixEntries } from './roleMatrix';

/** All who have the role work by it at once, and nobody remembers what it held. */
const UNDO_MS = 30_000;

/** What a role may do, and the changes to it. The switches show what the server has. */
export function useRolePermissionMatrix(roleId: string, readOnly: boolean) {
  const catalog = usePermissions();
  const held = useRolePermissions(roleId);
  const { mutateAsync: assign } = useAssignRolePermission(roleId);
  const { mutateAsync: remove } = useRemoveRolePermission(roleId);
  const { mutateAsync: setAll } = useSetRolePermissions(roleId);
  const changing = useChangingPermissions(roleId);
  const [search, setSearch] = useState('');
  // A few letters list nearly everything: typing goes on while that is drawn.
  const term = useDeferredValue(search);
  const isGone = httpStatusOf(held.error) === 404;
  const entries = matrixEntries(catalog.data ?? [], held.data ?? []);

  function toggle(permissionId: string, on: boolean) {
    if (readOnly || changing.has(permissionId)) return;
    (on ? assign : remove)(permissionId).catch(tellFailure);
  }

  function setMany(chosen: readonly MatrixEntry[], on: boolean) {
    const permissionIds = chosen
      .filter(({ impliedByLabel }) => impliedByLabel === undefined)
      .map(({ perm }) => perm.id);
    if (readOnly || permissionIds.length === 0) return;
    setAll({ permissionIds, on }).then((changed) => tellChange(changed, on), tellFailure);
  }

  function tellChange(permissionIds: readonly string[], on: boolean) {
    const undo = () =>
      setAll({ permissionIds, on: !on }).then(tellUndone, (error) => {
        tellFailure(error);
        tellChange(permissionIds, on);
      });
    addToast({
      title: 'Permisos actualizados',
      color: 'success',
      ...(permissionIds.length > 0 && {
        timeout: UNDO_MS,
        action: { label: 'Deshacer', onPress: () => void undo() },
      }),
    });
  }

  return {
    apps: matrixApps(entries, term),
    totals: { active: entries.filter(isActive).length, total: entries.length },
    toggle,
    setMany,
    search,
    setSearch,
    changing,
    isLoading: catalog.isPending || held.isPending,
    /** What was read once stays on the screen, unless a colleague has deleted the role. */
    error: (catalog.data ? null : catalog.error) ?? (held.data && !isGone ? null : held.error),
  };
}

const tellUndone = () => void addToast({ title: 'Permisos restaurados', color: 'success' });
const tellFailure = (error: unknown) => void addToast(errorToast(error));
