/*
 * Lists the roles a person holds and lets them be assigned or taken away, with all data and writes
 * coming from the admin object. Choosing a role calls admin.addRole, and while admin.pendingRole
 * is set a second select asks for the branch. Each held role is a HeldRole row, which asks for
 * confirmation before it calls admin.removeRole.
 */
import ShieldCheck from 'lucide-react-native/icons/shield-check';
import type { User } from '@/core/session/types';
import type { UserRoleAssignment } from '@/domain/people/types';
import {
  confirmDestructive,
  DetailCard,
  FormSection,
  IconTile,
  ListRow,
  RemoveButton,
  Select,
  StateView,
  Text,
  useAppColor,
} from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { ChoicesProblem } from '../../ChoicesProblem';
import type { UserAdmin } from '../useUserAdmin';
import { useOpenTillText } from './useOpenTillText';

type UserRolesSectionProps = { name: string; user: User; admin: UserAdmin };

export function UserRolesSection({ name, user, admin }: UserRolesSectionProps) {
  // Read once for the section and handed to a row only when a single role is left, since only then
  // does its removal leave the person without any.
  const openTillText = useOpenTillText(user, admin.branchNameById);
  // A pendingRole has been chosen but waits for its branch, and choosing that branch is what
  // assigns it. The role select has a fixed value of null, so it shows its placeholder again after
  // each choice. While isAssigning is true both selects and the remove buttons are disabled.
  const { held, assigned, pendingRole, isAssigning } = admin;
  return (
    <FormSection icon={ShieldCheck} title="Roles">
      <StateView
        loading={held.isLoading}
        skeletonRows={1}
        error={held.isLoadingError}
        onRetry={() => void held.refetch()}
      >
        {assigned.length > 0 ? (
          <SettlingRows order={assigned.length}>
            <DetailCard>
              {assigned.map((assignment) => (
                <HeldRole
                  key={assignment.id}
                  assignment={assignment}
                  name={name}
                  admin={admin}
                  lastRoleText={assigned.length === 1 ? openTillText : undefined}
                />
              ))}
            </DetailCard>
          </SettlingRows>
        ) : (
          <Text variant="caption" tone="muted">
            Sin roles asignados.
          </Text>
        )}
      </StateView>
      <ChoicesProblem lists={admin.choices} />
      <Select
        label="Asignar rol"
        placeholder="Elegí un rol"
        value={null}
        options={admin.roleOptions}
        disabled={isAssigning}
        onChange={admin.addRole}
      />
      {pendingRole ? (
        <>
          <Select
            label="¿En qué sucursal?"
            placeholder="Elegí una sucursal"
            value={admin.branchId}
            options={admin.branchOptions}
            disabled={isAssigning}
            onChange={admin.chooseBranch}
          />
          <Text variant="caption" tone="muted">
            {`«${pendingRole.name}» se asigna al elegir la sucursal.`}
          </Text>
        </>
      ) : null}
    </FormSection>
  );
}

type HeldRoleProps = Pick<UserRolesSectionProps, 'name' | 'admin'> & {
  assignment: UserRoleAssignment;
  /** What else becomes of somebody who is left without a role. */
  lastRoleText?: string;
};

function HeldRole({ name, admin, assignment, lastRoleText }: HeldRoleProps) {
  const appColor = useAppColor();
  const { roleId, branchId, isPrimary } = assignment;
  // The assignment holds only ids. If the role or the branch isn't found under its id, the row
  // still appears, with a general word in place of the name.
  const role = admin.roleById.get(roleId);
  const title = role?.name ?? 'Rol';
  const branchName = branchId && admin.branchNameById.get(branchId);
  // No branchId means that the role counts in the whole business.
  const place = branchId ? (branchName ?? 'Sucursal') : 'Todo el negocio';
  // Only a colour that begins with # is used as it is. Without one the icon takes the app's
  // colour.
  const tone = role?.colorHex?.startsWith('#') ? role.colorHex : appColor;
  // The same place worded for the middle of a sentence: an unknown branch is "Sucursal" in the row
  // but "esa sucursal" in the question.
  const where = branchId ? (branchName ?? 'esa sucursal') : 'todo el negocio';
  const loss = `${name} pierde los permisos de «${title}» en ${where} al instante, en todos los dispositivos donde tenga sesión abierta.`;
  // The message has one to three parts. filter(Boolean) removes an undefined lastRoleText and a
  // false isSelf, so that neither they nor extra spaces end up in the text.
  const askFirst = () =>
    confirmDestructive({
      title: 'Quitar rol',
      message: [
        loss,
        lastRoleText,
        admin.isSelf && 'Es tu propia cuenta: solo otro administrador puede devolvértelos.',
      ]
        .filter(Boolean)
        .join(' '),
      confirmLabel: 'Quitar rol',
      // The removal goes by role and branch and not by the assignment's id, so both must be passed
      // just as the assignment holds them.
      onConfirm: () => admin.removeRole(roleId, branchId),
    });
  return (
    <ListRow
      title={title}
      subtitle={isPrimary ? `${place} · principal` : place}
      leading={<IconTile icon={ShieldCheck} tint={tone} size={36} />}
      trailing={
        <RemoveButton label={`Quitar ${title}`} disabled={admin.isAssigning} onPress={askFirst} />
      }
    />
  );
}
