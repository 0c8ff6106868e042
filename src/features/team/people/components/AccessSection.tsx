/*
 * Switches a person's access on or off with one button whose text, colour and action follow
 * user.isActive. Switching off goes through a confirmation that also mentions a till the person
 * has open, while switching on calls toggleActive at once. The write, its progress and the branch
 * names come from the parent through admin.
 */
import LogIn from 'lucide-react-native/icons/log-in';
import type { User } from '@/core/session/types';
import { Button, confirmDestructive, FormSection, Text } from '@/ui';
import type { UserAdmin } from '../useUserAdmin';
import { useOpenTillText } from './useOpenTillText';

type AccessSectionProps = {
  name: string;
  user: User;
  admin: Pick<UserAdmin, 'toggleActive' | 'isToggling' | 'branchNameById'>;
};

export function AccessSection({ name, user, admin }: AccessSectionProps) {
  const { isActive } = user;
  const { toggleActive, isToggling, branchNameById } = admin;
  // Undefined while the tills are unread or when none of them is this person's. filter(Boolean)
  // then drops it, so the message ends after its first part.
  const openTillText = useOpenTillText(user, branchNameById);
  const askFirst = () =>
    confirmDestructive({
      title: 'Desactivar acceso',
      message: [
        `${name} no va a poder iniciar sesión ni fichar hasta que lo reactives. Sus ventas y su historial quedan como están.`,
        openTillText,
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
