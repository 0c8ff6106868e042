import { useDeferredValue, useState } from 'react';
import { errorToast } from '@/core/errors/errorToast';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { addToast, dismissNotice, isNoticeShown } from '@/core/notices/addToast';
import { onClearUser } from '@/core/session/clearUserHooks';
import { appForPermission } from '@/domain/people/permissions/permissionCatalog';
import { usePermissions } from '@/domain/people/permissions/permissionQueries';
import {
  type HeldPermissions,
  useAssignRolePermission,
  useChangingPermissions,
  useRemoveRolePermission,
  useRolePermissions,
  useSetRolePermissions,
} from '@/domain/people/roles/roleQueries';
import { isActive, type MatrixEntry, matrixApps, matrixEntries } from './roleMatrix';

/** All who have the role work by it at once, and nobody remembers what it held. */
const UNDO_MS = 30_000;

/** What the notices give back, by the area of a role. */
const offers = new Map<string, { notice: string; before: HeldPermissions }>();

// Whoever signs in next hasn't changed it.
onClearUser(() => {
  for (const { notice } of offers.values()) dismissNotice(notice);
  offers.clear();
});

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
    const open = chosen.filter(({ impliedByLabel }) => impliedByLabel === undefined);
    const [first] = open;
    if (readOnly || !first) return;
    // During a search only what it has found is changed, and taken back.
    const area = `permissions ${roleId} ${appForPermission(first.perm)?.id} ${term}`.trim();
    setAll(Object.fromEntries(open.map(({ perm }) => [perm.id, on]))).then(
      (before) => offerUndo(area, before),
      tellFailure,
    );
  }

  /** Whoever mends one tap with another gets back what the role held before both. */
  function offerUndo(area: string, changed: HeldPermissions) {
    const last = offers.get(area);
    const before = { ...changed, ...(last && isNoticeShown(last.notice) && last.before) };
    const undo = () =>
      setAll(before).then(tellUndone, (error) => {
        // Signed out meanwhile.
        if (!offers.has(area)) return;
        tellFailure(error);
        offerUndo(area, before);
      });
    const notice = addToast({
      title: 'Permisos actualizados',
      color: 'success',
      dedupeKey: area,
      ...(Object.keys(before).length > 0 && {
        timeout: UNDO_MS,
        action: { label: 'Deshacer', onPress: () => void undo() },
      }),
    });
    offers.set(area, { notice, before });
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
