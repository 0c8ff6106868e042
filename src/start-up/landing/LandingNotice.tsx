import { router } from 'expo-router';
import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import { clearSession } from '@/core/session/signOut';
import { Button, Screen } from '@/ui';
import { space } from '@/ui/tokens';

/** Why there is no app to open, with the way out that always works. */
export function LandingNotice({ children }: { children: ReactNode }) {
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
        variant="ghost"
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
