/*
 * Lays out a person's own account page: who they are, their password, their authorization code and
 * a way to their open sessions. useAccountPage supplies all the data and actions, and the page
 * only passes each part to its card. A password error is shown above its card and announced as an
 * alert.
 */
import { router } from 'expo-router';
import MonitorSmartphone from 'lucide-react-native/icons/monitor-smartphone';
import { PlainPage } from '@/shell/pages/PlainPage';
import { NavCard, Text } from '@/ui';
import { OwnPinCard } from './components/OwnPinCard';
import { PasswordCard } from './components/PasswordCard';
import { PersonCard } from './components/PersonCard';
import { useAccountPage } from './useAccountPage';

export function AccountPage() {
  const { user, password, pin } = useAccountPage();
  return (
    <PlainPage title="Mi cuenta">
      <PersonCard user={user} />
      {password.error ? (
        <Text variant="caption" tone="danger" role="alert">
          {password.error}
        </Text>
      ) : null}
      <PasswordCard password={password} />
      <OwnPinCard {...pin} />
      <NavCard
        icon={MonitorSmartphone}
        title="Sesiones activas"
        description="Dónde quedó abierta tu sesión y cómo cerrarla"
        onPress={() => router.push('/account/sessions')}
      />
    </PlainPage>
  );
}
