import '@/core/device/writeBehindStorage';
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { type ComponentType, type ReactNode, Suspense } from 'react';
import { View } from 'react-native';
import { ShellProvider, useShellStore } from '@/shell/shellStore';
import { Pressable } from '@/ui/motion/Pressable';
import { PhoneFrame } from '../PhoneFrame';

/*
 * The app with a single page, as its route draws it, guards and all. Tests import it before anything of
 * the app.
 */

const mockPage: { path: string; id?: string; Route: ComponentType } = {
  path: '/',
  Route: () => null,
};

jest.mock('expo-router', () => {
  const { useEffect } = jest.requireActual('react');
  const ignore = () => undefined;
  const addListener = () => ignore;
  const router = {
    canGoBack: () => true,
    back: ignore,
    push: ignore,
    replace: ignore,
    navigate: ignore,
    setParams: ignore,
  };
  return {
    router,
    useRouter: () => router,
    usePathname: () => mockPage.path,
    useLocalSearchParams: () => ({ id: mockPage.id }),
    useIsFocused: () => true,
    useFocusEffect: (effect: () => void) => useEffect(effect, [effect]),
    useNavigationContainerRef: () => ({ addListener }),
    useNavigation: () => ({ isFocused: () => true, addListener }),
    Redirect: () => null,
    Stack: () => <mockPage.Route />,
  };
});
jest.mock('expo-router/react-navigation', () => ({ usePreventRemove: () => undefined }));
// They look for the page's app among those that the user may see, and would ask for every right of the menu.
jest.mock('@/shell/dock/useCurrentApp', () => {
  const { appForMobilePath } = jest.requireActual('@/core/navigation/phoneRoutes');
  const { NAVIGATION_DATA } = jest.requireActual('@/core/navigation/navigationData');
  return { useCurrentApp: () => appForMobilePath(NAVIGATION_DATA, mockPage.path) };
});
jest.mock('@/shell/useAppBack', () => ({
  useAppBack: () => ({ canBack: true, back: () => undefined }),
}));
jest.mock('@/shell/dock/useOpenRoute', () => ({ useOpenRoute: () => () => undefined }));
jest.mock('@/platform/audio', () => ({ audio: { createPlayer: () => null } }));
jest.mock('@/platform/keepAwake', () => ({ keepAwake: { hold: () => () => undefined } }));
// Nobody reads icons here, and they are a third of what there is to draw.
jest.mock('react-native-svg', () => {
  const Drawing = () => null;
  return new Proxy(
    { __esModule: true },
    { get: (_none, name) => name === '__esModule' || Drawing },
  );
});

jest.mock('@/ui/list/VirtualList', () => jest.requireActual('./VirtualList'));

const ROUTES = join(__dirname, '..', '..', 'src', 'app', '(app)');

/** Finds the route as the router does: a folder or file of that name, or the one for any id. */
function findRoute(path: string) {
  let route = '';
  let id: string | undefined;
  for (const part of path.slice(1).split('/')) {
    const named = join(route, part);
    const isNamed = [named, `${named}.tsx`].some((file) => existsSync(join(ROUTES, file)));
    if (!isNamed) id = part;
    route = isNamed ? named : join(route, '[id]');
  }
  const file = existsSync(join(ROUTES, `${route}.tsx`)) ? route : join(route, 'index');
  return { Route: load(file), id };
}

const load = (file: string): ComponentType => require(join(ROUTES, `${file}.tsx`)).default;

/** The page at an address, behind the guard of its area. */
export function openRoute(path: string) {
  Object.assign(mockPage, { path, ...findRoute(path) });
  const layout = join(path.split('/')[1] ?? '', '_layout');
  return existsSync(join(ROUTES, `${layout}.tsx`)) ? load(layout) : mockPage.Route;
}

/** The app around a page. */
export const Frame = ({ children }: { children?: ReactNode }) => (
  <ShellProvider>
    <PhoneFrame>
      <Suspense>{children}</Suspense>
      <QuickActions />
    </PhoneFrame>
  </ShellProvider>
);

/** The shell has them behind a button. */
const QuickActions = () => (
  <View>
    {useShellStore(({ quickActions }) => quickActions).map(({ id, label, onPress }) => (
      <Pressable key={id} role="button" aria-label={label} onPress={onPress} />
    ))}
  </View>
);
