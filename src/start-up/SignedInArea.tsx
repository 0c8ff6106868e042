import { Stack } from 'expo-router';
import { useIsSessionOver } from '@/core/session/currentUserStore';
import { AppShell } from '@/shell/AppShell';
import { tidyScreens } from '@/shell/old-screens/tidyScreens';
import { ShellProvider } from '@/shell/shellStore';
import { SUB_APP_STACK_OPTIONS } from '@/shell/subAppStackOptions';
import { SignedInServices } from './SignedInServices';

/** Going back is the shell's business, also for a swipe from the edge. */
const SCREENS = { ...SUB_APP_STACK_OPTIONS, gestureEnabled: false };

/** All screens of a signed-in user, with the services that run whichever of them is open. */
export function SignedInArea() {
  const isSessionOver = useIsSessionOver();
  return (
    <ShellProvider>
      {isSessionOver ? null : <SignedInServices />}
      <AppShell>
        <Stack screenOptions={SCREENS} screenListeners={tidyScreens} />
      </AppShell>
    </ShellProvider>
  );
}
