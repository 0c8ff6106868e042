import { router, Stack, useNavigation } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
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
  const navigation = useNavigation();
  const leave = () => {
    const landing = takeAuthLanding();
    // A link has opened this over the app: a second one beside it would ring and print, too.
    if (navigation.getState()?.routes.some(({ name }) => name === '(app)')) navigation.goBack();
    else router.replace(landing);
  };
  const onSignedIn = useEffectEvent(leave);
  useEffect(() => {
    if (isSignedIn) onSignedIn();
  }, [isSignedIn]);
  useEffect(() => {
    for (const route of NEXT_SCREENS) screenCode.load(route).catch(() => undefined);
  }, []);
  // Whoever signs in here keeps the form in sight until the app has taken its place.
  if (isSignedIn && cameSignedIn) return null;
  // A link may ask for a sign-in screen as the place to go to after the sign-in.
  const listeners = isSignedIn ? { focus: leave } : {};
  return <Stack screenOptions={SCREEN_OPTIONS} screenListeners={listeners} />;
}

const SCREEN_OPTIONS = {
  headerShown: false,
  animation: 'fade',
  contentStyle: { backgroundColor: authColors.bg },
} as const;
