/*
 * Brings one run of the app to life. The engine comes first, because the views and animations are
 * built on it. The native side is then laid on the engine's globals, where React Native looks it
 * up, and the bundle runs against them. From there the app calls out through the module registry,
 * and the device calls in through the entries that the bundle has registered.
 */
import { createAnimations } from './animations';
import { appBundle } from './appBundle';
import { startEngine } from './engine';
import { createExpo, type ExpoDevice } from './expoModules';
import { createNetwork } from './network';
import { type Emit, moduleRegistry, systemModules } from './systemModules';
import { createViews } from './views';

type Device = ExpoDevice & {
  window: { width: number; height: number };
  /** What the app was opened by, if not by its icon. */
  link: string | null;
  isOnline: () => boolean;
  /** Nobody in the app wanted the back button. */
  onLastBack: () => void;
  onFailure: (failure: unknown) => void;
};

/** What the app's code lets the system call. */
type Entry = Record<string, ((...values: unknown[]) => void) | undefined> & { default?: Entry };

/** Runs the code that ships, as it is, from its start to the end of its process. */
export function startApp({ window, link, isOnline, onLastBack, onFailure, ...device }: Device) {
  const engine = startEngine(onFailure);
  const views = createViews(window, engine, onFailure);
  const { worklets, reanimated } = createAnimations(engine);
  const entries = new Map<string, () => Entry>();

  const call = (name: string, method: string, ...values: unknown[]) => {
    // An entry is opened anew for each call, and its methods may sit on a default export or on the
    // entry itself. A name or method that the app hasn't registered ends in nothing, not in an
    // error.
    const entry = entries.get(name)?.();
    (entry?.default ?? entry)?.[method]?.(...values);
  };
  const emit: Emit = (...event) => {
    // Network answers run on Node's own clock and may come in after the end of the process, so
    // they are dropped here.
    if (engine.isRunning()) call('RCTDeviceEventEmitter', 'emit', ...event);
  };
  const network = createNetwork(isOnline, emit);
  const moduleOf = moduleRegistry({
    ...systemModules(window),
    ...network.modules,
    ...views.modules,
    IntentAndroid: { getInitialURL: async () => link },
    DeviceEventManager: { invokeDefaultBackPressHandler: onLastBack },
    NativeMicrotasksCxx: { queueMicrotask: engine.globals.queueMicrotask },
  });

  Object.assign(engine.globals, {
    __turboModuleProxy: moduleOf,
    nativeModuleProxy: new Proxy({}, { get: (_, name) => moduleOf(String(name)) }),
    nativeFabricUIManager: views.manager,
    // React Native logs warnings at level 2 and errors at 3, so an error that is merely logged
    // counts as a failure too.
    nativeLoggingHook: (text: string, level: number) => level > 2 && onFailure(new Error(text)),
    RN$Bridgeless: true,
    RN$LegacyInterop_UIManager_getConstants: () => ({}),
    RN$LegacyInterop_UIManager_getConstantsForViewManager: () => null,
    RN$LegacyInterop_UIManager_getDefaultEventTypes: () => [],
    RN$registerCallableModule: (name: string, open: () => Entry) => entries.set(name, open),
    RN$handleException: (failure: unknown) => {
      onFailure(failure);
      return true;
    },
    expo: createExpo(device),
    __workletsModuleProxy: worklets,
    __reanimatedModuleProxy: reanimated,
    _WORKLET: false,
    __RUNTIME_KIND: 1,
  });
  appBundle.runInContext(engine.globals);
  // Has to follow the bundle, which registers AppRegistry while it runs.
  call('AppRegistry', 'runApplication', 'main', { rootTag: 1, initialProps: {}, fabric: true });

  return { views, emit, network, end: engine.end };
}
