import { router, Stack } from 'expo-router';
import { useEffect, useState } from 'react';
import { useIsAuthenticated } from '@/core/session/currentUserStore';
import { screenCode } from '@/platform/screenCode';
import { authColors } from '@/ui/tokens';
import { takeAuthLanding } from './authLanding';

/** What a sign-in leads to, where the code of a screen has to be fetched first. */
const NEXT_SCREENS = ['/_layout', '/businesses', '/select-branch'];

/** Keeps whoever is signed in to a business out of the sign-in screens. */
export function AuthLayout() {
  const isSignedIn = useIsAuthenticated();
  const [cameSignedIn] = useState(isSignedIn);
  const leave = () => {
    if (isSignedIn) router.replace(takeAuthLanding());
  };
  useEffect(leave, [isSignedIn]);
  useEffect(() => {
    for (const route of NEXT_SCREENS) screenCode.load(route).catch(() => undefined);
  }, []);
  // Whoever signs in here keeps the form in sight until the app has taken its place.
  if (isSignedIn && cameSignedIn) return null;
  // A link may ask for a sign-in screen as the place to go to after the sign-in.
  return <Stack screenOptions={SCREEN_OPTIONS} screenListeners={{ focus: leave }} />;
}

const SCREEN_OPTIONS = {
  headerShown: false,
  animation: 'fade',
  contentStyle: { backgroundColor: authColors.bg },
} as const;
