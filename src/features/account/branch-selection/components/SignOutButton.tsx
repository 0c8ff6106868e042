/*
 * Ends the session and leads to the login, showing progress meanwhile.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { clearSession } from '@/core/session/signOut';
import { Button } from '@/ui';

export function SignOutButton() {
  const [isLeaving, setIsLeaving] = useState(false);
  const signOut = async () => {
    setIsLeaving(true);
    // Awaited before leaving, because AuthLayout turns away whoever still counts as signed in.
    await clearSession();
    router.replace('/(auth)/login');
  };
  return (
    <Button
      title="Cerrar sesión"
      variant="ghost"
      loading={isLeaving}
      onPress={() => void signOut()}
    />
  );
}
