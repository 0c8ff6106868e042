/*
 * Loads one person and lays out the sections of their page by what the viewer may do. RecordPage
 * takes the query and passes the loaded user on, so the sections never deal with a missing one.
 * The rights come from useUserAdmin, and isLocked tells that the person stands above the viewer.
 * The lock outweighs the rights: editing access and assigning roles are withheld even from a
 * viewer who has both.
 */
import { formatDate } from '@/core/dates/dates';
import type { User } from '@/core/session/types';
import { userInitials, userLabel } from '@/domain/people/userNames';
import { useUser } from '@/domain/people/userQueries';
import { userTypeLabel } from '@/domain/people/userTypes';
import { useStandsAbove } from '@/domain/people/useStandsAbove';
import { RecordPage } from '@/shell/pages/RecordPage';
import { Callout } from '@/ui';
import { AccessSection } from './components/AccessSection';
import { ProfileHero } from './components/ProfileHero';
import { UserRolesSection } from './components/UserRolesSection';
import { UserOverridesSection } from './overrides/UserOverridesSection';
import { PosPinSection } from './pin/PosPinSection';
import { useUserAdmin } from './useUserAdmin';

export function UserDetailPage({ id }: { id: string }) {
  const query = useUser(id);
  return (
    <RecordPage
      title="Equipo"
      description={query.data && 'Ficha de la persona'}
      create={false}
      query={query}
      errorLabel="No se pudo cargar la persona."
    >
      {(user) => <UserSections user={user} />}
    </RecordPage>
  );
}

function UserSections({ user }: { user: User }) {
  // Made once and handed to both the roles and the access section, so the two work with the same
  // object.
  const admin = useUserAdmin(user);
  const name = userLabel(user);
  // A lock takes away the sections for roles, PIN and access. The one for overrides stays and is
  // told of the lock.
  const isLocked = useStandsAbove(user);
  // The two notices never show together: a viewer with neither right sees "Solo lectura" only when
  // there is no lock, since otherwise the notice about the role gives the reason. With
  // canAssignRoles alone and no lock, there is no notice, and the roles section appears without
  // the access section.
  return (
    <>
      {isLocked || admin.canEdit || admin.canAssignRoles ? null : (
        <Callout
          title="Solo lectura"
          description="Tu rol puede ver esta ficha, pero no cambiar el acceso ni los roles de esta persona."
        />
      )}
      <ProfileHero
        name={name}
        initials={userInitials(user)}
        email={user.email}
        avatarUrl={user.avatarUrl}
        phone={user.phone}
        isActive={user.isActive}
        typeLabel={userTypeLabel(user.userType)}
        primaryRoleName={user.primaryRoleName}
        roleCount={user.roleCount}
        memberSince={formatDate(user.createdAt)}
      />
      {isLocked ? (
        <Callout
          title="Su rol está por encima del tuyo"
          description="Sus roles, sus permisos, su código y su acceso los cambia alguien de su mismo nivel."
        />
      ) : null}
      {admin.canAssignRoles && !isLocked ? (
        <UserRolesSection name={name} user={user} admin={admin} />
      ) : null}
      <UserOverridesSection user={user} isLocked={isLocked} />
      {isLocked ? null : <PosPinSection userId={user.id} name={name} />}
      {admin.canEdit && !isLocked ? <AccessSection name={name} user={user} admin={admin} /> : null}
    </>
  );
}
