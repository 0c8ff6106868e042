import { router, Stack } from 'expo-router';
import { useEffect, useState } from 'react';
import { useIsAuthenticated } from '@/core/session/currentUserStore';
import { authColors } from '@/ui/tokens';
import { takeAuthLanding } from './authLanding';

/** Keeps whoever is signed in to a business out of the sign-in screens. */
export function AuthLayout() {
  const isSignedIn = useIsAuthenticated();
  const [cameSignedIn] = useState(isSignedIn);
  useEffect(() => {
    if (isSignedIn) router.replace(takeAuthLanding());
  }, [isSignedIn]);
  // Whoever signs in here keeps the form in sight until the app has taken its place.
  if (isSignedIn && cameSignedIn) return null;
  return <Stack screenOptions={SCREEN_OPTIONS} />;
}

const SCREEN_OPTIONS = {
  headerShown: false,
  animation: 'fade',
  contentStyle: { backgroundColor: authColors.bg },
} as const;
