/*
 * Lists a person's permission exceptions and lets them be added and removed. UserOverridesSection
 * decides whether the viewer sees anything, and Overrides reads the exceptions, the permission
 * catalogue and the branches and turns ids into names for each OverrideRow. Adding opens
 * OverrideFormSheet, while removing runs straight from the row once it is confirmed there.
 */
import Plus from 'lucide-react-native/icons/plus';
import ShieldAlert from 'lucide-react-native/icons/shield-alert';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { showErrorToast } from '@/core/errors/errorToast';
import { useCan } from '@/core/permissions/grants';
import { permissionLabel } from '@/core/permissions/permissionDictionary';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { User } from '@/core/session/types';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { useBranches } from '@/domain/branches/branchQueries';
import { usePermissions } from '@/domain/people/permissions/permissionQueries';
import { useDeleteUserOverride, useUserOverrides } from '@/domain/people/userAccessQueries';
import { DetailCard, FormSection, StateView, Text, useAppColor } from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { Pressable } from '@/ui/motion/Pressable';
import { font, space } from '@/ui/tokens';
import { OverrideFormSheet } from './OverrideFormSheet';
import { OverrideRow } from './OverrideRow';

type UserOverridesSectionProps = {
  user: User;
  /** Whoever looks may change nothing of this person. */
  isLocked: boolean;
};

/**
 * The check stays outside Overrides because hooks can't be skipped within a component: without the
 * permission Overrides isn't mounted, and so none of its queries start.
 */
export const UserOverridesSection = (props: UserOverridesSectionProps) =>
  useCan(PERMISSIONS.USERS_VIEW) ? <Overrides {...props} /> : null;

function Overrides({ user, isLocked }: UserOverridesSectionProps) {
  // Governs both ways of changing something. When false there is no add button, and the rows get
  // no onRemove and therefore show no remove button.
  const canManage = useCan(PERMISSIONS.USERS_MANAGE_PERMISSIONS) && !isLocked;
  const query = useUserOverrides(user.id);
  const catalog = usePermissions();
  // mutateAsync rejects when the removal fails. Nobody awaits the call below, so the catch there
  // is what turns a failure into a toast.
  const { mutateAsync: remove } = useDeleteUserOverride(user.id);
  // One runner serves the whole list, so during a removal the buttons of all rows are disabled and
  // not just the pressed one.
  const removing = useOneAtATime();
  const [isAdding, setAdding] = useState(false);
  // Empty until the query has data, so the flag passed to useBranches turns true only once an
  // exception that is limited to a branch has been read.
  const overrides = query.data ?? [];
  const branches = useBranches(
    {},
    overrides.some(({ branchId }) => branchId),
  );

  // Gives a general word if the catalogue lacks the id or couldn't be read. The section shows an
  // error only for the exceptions themselves, so the rows must manage without the catalogue.
  function labelOf(permissionId: string) {
    const permission = catalog.data?.find(({ id }) => id === permissionId);
    return permission ? permissionLabel(permission) : 'Permiso';
  }

  /** Two exceptions to one permission may differ in nothing else. */
  function branchNameOf(branchId: string) {
    // Even with the name unknown the row has to say that the exception counts in one branch only,
    // or it would look as if it counted everywhere.
    return branches.data?.items.find(({ id }) => id === branchId)?.name ?? 'una sucursal';
  }

  return (
    <FormSection
      icon={ShieldAlert}
      title="Excepciones de permisos"
      action={canManage ? <AddButton onPress={() => setAdding(true)} /> : null}
    >
      <StateView
        loading={query.isLoading || catalog.isLoading}
        skeletonRows={1}
        error={query.isLoadingError}
        onRetry={() => void query.refetch()}
      >
        {overrides.length > 0 ? (
          <SettlingRows order={overrides.length}>
            <DetailCard>
              {overrides.map((override) => (
                <OverrideRow
                  key={override.id}
                  override={override}
                  label={labelOf(override.permissionId)}
                  branchName={override.branchId ? branchNameOf(override.branchId) : undefined}
                  isRemoving={removing.isRunning}
                  onRemove={
                    canManage
                      ? () => void removing.run(() => remove(override).catch(showErrorToast))
                      : undefined
                  }
                />
              ))}
            </DetailCard>
          </SettlingRows>
        ) : (
          <Text variant="caption" tone="muted">
            Sin excepciones: esta persona tiene exactamente lo que dictan sus roles.
          </Text>
        )}
      </StateView>
      {isAdding ? <OverrideFormSheet user={user} onClose={() => setAdding(false)} /> : null}
    </FormSection>
  );
}

/**
 * At least 32 high, and with a hitSlop of 6 above and below presses count over 44. The spoken
 * label says what is added, which the visible word alone doesn't.
 */
function AddButton({ onPress }: { onPress: () => void }) {
  const color = useAppColor();
  return (
    <Pressable
      role="button"
      aria-label="Agregar excepción de permiso"
      hitSlop={6}
      onPress={onPress}
      style={({ pressed }) => [styles.add, pressed && styles.pressed]}
    >
      <Plus size={16} color={color} />
      <Text style={[styles.strong, { color }]}>Agregar</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  add: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: space.xs },
  strong: { fontWeight: font.weight.medium },
  pressed: { opacity: 0.6 },
});
