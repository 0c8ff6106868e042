import { router } from 'expo-router';
import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import { clearSession } from '@/core/session/signOut';
import { Button, Screen } from '@/ui';
import { space } from '@/ui/tokens';

type LandingNoticeProps = {
  children: ReactNode;
  /** Signing out is all that can be done here. */
  isDeadEnd?: boolean;
};

/** Why there is no app to open, with the way out that always works. */
export function LandingNotice({ children, isDeadEnd = false }: LandingNoticeProps) {
  const [isLeaving, setIsLeaving] = useState(false);
  const signOut = async () => {
    setIsLeaving(true);
    await clearSession();
    router.replace('/(auth)/login');
  };
  return (
    <Screen reserveDock={false} contentStyle={styles.center}>
      {children}
      <Button
        title="Cerrar sesión"
        variant={isDeadEnd ? 'secondary' : 'ghost'}
        loading={isLeaving}
        onPress={() => void signOut()}
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  center: {
    flexGrow: 1,
    width: '100%',
    maxWidth: 480,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.md,
  },
});
