/*
 * Lists the roles, opens a role's permissions page when its row is pressed, and opens the form
 * sheet for creating or editing. Creating and editing are offered only with the permission to
 * manage roles. One state value says both whether the sheet is open and for which role.
 */
import { useRouter } from 'expo-router';
import Shield from 'lucide-react-native/icons/shield';
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { Role } from '@/domain/people/roles/role';
import { useRoles } from '@/domain/people/roles/roleQueries';
import { ListPage } from '@/shell/pages/ListPage';
import { listSummary } from '@/ui';
import { RoleRow } from './components/RoleRow';
import { RoleFormSheet } from './RoleFormSheet';

/** A role for editing it. */
type OpenSheet = Role | 'new' | null;

export function RolesListPage() {
  const query = useRoles();
  const roles = query.data?.items ?? [];
  const isManager = useCan(PERMISSIONS.ROLES_MANAGE);
  const [sheet, setSheet] = useState<OpenSheet>(null);
  // Both 'new' and null become undefined here, so this can't tell whether the sheet is open;
  // `sheet` itself decides that. The sheet's key is the role's id or 'new', which gives another
  // role a form with fresh state.
  const edited = sheet === 'new' ? undefined : (sheet ?? undefined);
  const router = useRouter();
  return (
    <ListPage
      title="Roles"
      summary={listSummary(roles.length, query.data?.meta.total, 'roles')}
      create={
        isManager && {
          label: 'Nuevo rol',
          emptyLabel: 'Crear rol',
          onPress: () => setSheet('new'),
        }
      }
      query={query}
      rows={roles}
      renderRow={(role) => (
        <RoleRow
          role={role}
          onOpen={() => router.push({ pathname: '/team/roles/[id]', params: { id: role.id } })}
          onEdit={isManager ? () => setSheet(role) : undefined}
        />
      )}
      errorLabel="No se pudieron cargar los roles."
      emptyLabel="Todavía no hay roles definidos."
      emptyIcon={Shield}
    >
      {sheet ? (
        <RoleFormSheet key={edited?.id ?? 'new'} role={edited} onClose={() => setSheet(null)} />
      ) : null}
    </ListPage>
  );
}
