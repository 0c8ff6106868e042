/// <reference types="expo/types/metro-require" />
import '@/app/(app)/home';
import { registerRootComponent } from 'expo';
import { ExpoRoot } from 'expo-router';
import { startTransition } from 'react';
import { screenFiles } from '@/platform/screenCode/screenFiles';
import { ScreenPlace } from './ScreenPlace';

// The router asks for every layout at once. With them and the usual first screen, the start needs none of
// the code that later screens share.
require.context('../../app', true, /\/_layout\.tsx$/);

/**
 * What the router takes for a screen's module. Left alone, it would ask for the file once and for all:
 * a lost one would end the app.
 */
function screenAt(name: string) {
  const code = screenFiles.get(name);
  void code?.fetch();
  return code?.get() ?? { default: () => code && <ScreenPlace code={code} /> };
}

const screens = Object.assign(screenAt, {
  keys: () => [...screenFiles.keys()],
  resolve: (name: string) => name,
  id: 'screens',
});

const App = () => <ExpoRoot context={screens} />;

startTransition(() => registerRootComponent(App));
