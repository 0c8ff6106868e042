import { router } from 'expo-router';
import MonitorSmartphone from 'lucide-react-native/icons/monitor-smartphone';
import { StyleSheet } from 'react-native';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { NavCard, Screen, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { OwnPinCard } from './components/OwnPinCard';
import { PasswordCard } from './components/PasswordCard';
import { PersonCard } from './components/PersonCard';
import { useAccountPage } from './useAccountPage';

/** What is typed is sent with the button below it. */
const ROOM_FOR_THE_BUTTON = 80;

export function AccountPage() {
  const { user, password, pin } = useAccountPage();
  return (
    <Screen
      header={<SubAppHeader title="Mi cuenta" />}
      keyboardFocusClearance={ROOM_FOR_THE_BUTTON}
      contentStyle={styles.content}
    >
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
    </Screen>
  );
}

const styles = StyleSheet.create({
  content: { width: '100%', maxWidth: 640, alignSelf: 'center', gap: space.lg },
});
