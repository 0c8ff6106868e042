import type { NavigationProp, ParamListBase } from 'expo-router/react-navigation';
import { queryClient } from '@/core/cache/queryClient';
import { screenMemory } from '@/platform/screenMemory';
import { onTyping } from '@/ui/sheet/typedWork';
import { screensToKeep } from './screensToKeep';

type OpenScreen = { navigation: NavigationProp<ParamListBase>; route: { key: string } };

const typedInto = new Set<string>();
let openScreen = '';

onTyping(() => typedInto.add(openScreen));

/** For the stack of all apps: whatever screen comes to the front, those left long ago make room. */
export const tidyScreens = ({ navigation, route }: OpenScreen) => ({
  focus() {
    openScreen = route.key;
    const stack = navigation.getState();
    if (!stack) return;
    const routes = screensToKeep(stack.routes, typedInto, screenMemory.apps);
    // Some screen may still wait to tell how its change ended.
    if (routes.length === stack.routes.length || queryClient.isMutating() > 0) return;
    const payload = { ...stack, routes, index: routes.length - 1 };
    navigation.dispatch({ type: 'RESET', payload, target: stack.key });
  },
});
