import LogIn from 'lucide-react-native/icons/log-in';
import { Button, confirmDestructive, FormSection, Text } from '@/ui';
import type { UserAdmin } from '../useUserAdmin';

type AccessSectionProps = {
  name: string;
  isActive: boolean;
  admin: Pick<UserAdmin, 'toggleActive' | 'isToggling'>;
};

export function AccessSection({ name, isActive, admin }: AccessSectionProps) {
  const { toggleActive, isToggling } = admin;
  const askFirst = () =>
    confirmDestructive({
      title: 'Desactivar acceso',
      message: `${name} no va a poder iniciar sesión ni fichar hasta que lo reactives. Sus ventas y su historial quedan como están.`,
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
