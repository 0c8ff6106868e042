// The app's routes with empty screens, within its frame (?frame) or within the bare router.
import '@/core/device/writeBehindStorage';
import { QueryClientProvider } from '@tanstack/react-query';
import { ExpoRoot, router, Stack } from 'expo-router';
import { ctx as appFiles } from 'expo-router/_ctx';
import { AppRegistry, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { queryClient } from '@/core/cache/queryClient';
import { AppShell } from '@/shell/AppShell';
import { SUB_APP_STACK_OPTIONS } from '@/shell/subAppStackOptions';
import { OverlayHost } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';

/**
 * Only the presence of the parameter counts, not its value: ?frame, ?frame= and ?frame=0 all
 * choose the framed app.
 */
const hasFrame = new URLSearchParams(location.search).has('frame');
const SCREENS = ['/home', '/orders'];

// There is no service behind this page.
queryClient.setDefaultOptions({ queries: { enabled: false } });

const Screens = () => <Stack screenOptions={SUB_APP_STACK_OPTIONS} />;

const FramedApp = () => (
  <GestureHandlerRootView style={{ flex: 1 }}>
    <QueryClientProvider client={queryClient}>
      <OverlayHost>
        <AppShell>
          <Screens />
        </AppShell>
      </OverlayHost>
    </QueryClientProvider>
  </GestureHandlerRootView>
);

/**
 * The empty screens hold no links, so without the frame these buttons are the way from one route
 * to the other.
 */
const BareApp = () => (
  <View style={{ flex: 1 }}>
    <Screens />
    {SCREENS.map((path) => (
      <Pressable
        key={path}
        role="button"
        aria-label={`Open ${path}`}
        onPress={() => router.navigate(path)}
        style={{ height: 40 }}
      />
    ))}
  </View>
);

/**
 * The router calls this with a file's key and takes the default export as that route's component.
 * The layout of (app) must be tested first, because its name also ends in _layout.tsx and would
 * otherwise get the plain stack.
 */
function moduleOf(file: string) {
  if (file === './(app)/_layout.tsx') return { default: hasFrame ? FramedApp : BareApp };
  if (file.endsWith('_layout.tsx')) return { default: Screens };
  // Turns a file into its route: './(app)/orders/index.tsx' loses the leading dot, '/(app)',
  // '/index' and '.tsx', which leaves '/orders'.
  const path = file.replace(/^\.|\/\(\w+\)|\/index|\.tsx$/g, '');
  return { default: () => <View aria-label={`Screen ${path}`} style={{ flex: 1 }} /> };
}

/**
 * The router gets the real list of files but never their modules, since a lookup goes to moduleOf
 * instead of appFiles.
 */
const routes = Object.assign(moduleOf, { ...appFiles, keys: () => appFiles.keys() });

AppRegistry.registerComponent('page', () => () => <ExpoRoot context={routes} location="/home" />);
AppRegistry.runApplication('page', { rootTag: document.getElementById('root') });
