import LogIn from 'lucide-react-native/icons/log-in';
import type { User } from '@/core/session/types';
import type { PosSession } from '@/domain/open-till/types';
import { useAllOpenSessions } from '@/domain/till/tillQueries';
import { Button, confirmDestructive, FormSection, Text } from '@/ui';
import type { UserAdmin } from '../useUserAdmin';

type AccessSectionProps = {
  name: string;
  user: User;
  admin: Pick<UserAdmin, 'toggleActive' | 'isToggling' | 'branchNameById'>;
};

export function AccessSection({ name, user, admin }: AccessSectionProps) {
  const { id, isActive } = user;
  const { toggleActive, isToggling, branchNameById } = admin;
  const openTills = useAllOpenSessions(isActive).data?.filter(
    ({ userId, openedBy }) => (userId ?? openedBy) === id,
  );
  const askFirst = () =>
    confirmDestructive({
      title: 'Desactivar acceso',
      message: [
        `${name} no va a poder iniciar sesión ni fichar hasta que lo reactives. Sus ventas y su historial quedan como están.`,
        openTills?.length && openTillText(openTills, branchNameById),
      ]
        .filter(Boolean)
        .join(' '),
      confirmLabel: 'Desactivar',
      onConfirm: toggleActive,
    });
  return (
    <FormSection icon={LogIn} title="Acceso">
      <Text variant="caption" tone="muted">
        {isActive
          ? 'Puede iniciar sesión y fichar.'
          : 'No puede iniciar sesión ni fichar hasta que lo reactives.'}
      </Text>
      <Button
        title={isActive ? 'Desactivar acceso' : 'Activar acceso'}
        variant={isActive ? 'danger' : 'secondary'}
        size="md"
        fullWidth={false}
        loading={isToggling}
        onPress={isActive ? askFirst : toggleActive}
      />
    </FormSection>
  );
}

function openTillText(tills: readonly PosSession[], branches: ReadonlyMap<string, string>) {
  const places = tills.flatMap(({ locationId }) => branches.get(locationId) ?? []);
  const where = places.length > 0 ? ` en ${places.join(' y ')}` : '';
  return `Tiene una caja abierta${where}: si no la cierra antes, la va a tener que contar otra persona.`;
}
