/** Tells the app what has happened on the device. */
export type Emit = (event: string, payload?: unknown) => void;

type Calls = Record<string, unknown>;

/** What a till with Android 14 answers to React Native and its libraries. */
export function systemModules({ width, height }: { width: number; height: number }) {
  // React Native wants physical pixels here and divides them by the scale. A window of 411 by 891
  // becomes 822 by 1782, and 320 dpi is twice Android's base of 160.
  const pixels = {
    width: width * 2,
    height: height * 2,
    scale: 2,
    fontScale: 1,
    densityDpi: 320,
  };
  // These modules answer through a callback instead of a promise, so the default answer of an
  // unknown call wouldn't do: the callback would never be called.
  const no = (answer: (value: boolean) => void) => answer(false);
  return {
    PlatformConstants: withConstants({
      isTesting: false,
      reactNativeVersion: { major: 0, minor: 86, patch: 3 },
      Version: 34,
      Release: '14',
      Model: 'Till',
      uiMode: 'normal',
    }),
    DeviceInfo: withConstants({
      Dimensions: { windowPhysicalPixels: pixels, screenPhysicalPixels: pixels },
    }),
    SourceCode: withConstants({ scriptURL: 'file:///app.js' }),
    AppState: {
      ...withConstants({ initialAppState: 'active' }),
      getCurrentAppState: (answer: (state: object) => void) => answer({ app_state: 'active' }),
    },
    I18nManager: withConstants({ isRTL: false, doLeftAndRightSwapInRTL: true }),
    StatusBarManager: withConstants({ HEIGHT: 24, DEFAULT_BACKGROUND_COLOR: 0 }),
    BlobModule: withConstants({ BLOB_URI_SCHEME: 'content', BLOB_URI_HOST: null }),
    RNCSafeAreaContext: withConstants({
      initialWindowMetrics: {
        insets: { top: 24, bottom: 48, left: 0, right: 0 },
        frame: { x: 0, y: 0, width, height },
      },
    }),
    NotifeeApiModule: withConstants({ ANDROID_API_LEVEL: 34 }),
    Appearance: { getColorScheme: () => 'dark' },
    AccessibilityInfo: {
      isReduceMotionEnabled: no,
      isTouchExplorationEnabled: no,
      isAccessibilityServiceEnabled: no,
      isInvertColorsEnabled: no,
      isGrayscaleEnabled: no,
      isHighTextContrastEnabled: no,
    },
    PermissionsAndroid: {
      checkPermission: async () => false,
      // Each name that was asked for gets its own answer, as the app looks them up by permission.
      requestMultiplePermissions: async (names: string[]) =>
        Object.fromEntries(names.map((name) => [name, 'denied'])),
    },
  };
}

const withConstants = (constants: object): Calls => ({ getConstants: () => constants });

/** Modules that a build for users does without. */
const ABSENT = /^(Ex|EX|RNSentry$|NativeUnimoduleProxy$|NativePerformanceCxx$)/;

/** Whatever a module was not told to answer, it answers with nothing. */
export function moduleRegistry(known: Record<string, Calls>) {
  const modules = new Map<string, Calls | null>();
  return (name: string) => {
    // Asks for the key and not the value, since null is an answer worth keeping too. An absent
    // module is null even if it is known, which tells the app that it isn't there. "RNSentry" is
    // absent, but a longer name that begins like it is not.
    if (!modules.has(name)) modules.set(name, ABSENT.test(name) ? null : createModule(known[name]));
    return modules.get(name);
  };
}

function createModule(known: Calls = {}): Calls {
  // Known answers come last, so that a module's own constants replace the empty ones.
  const calls: Calls = { getConstants: () => ({}), ...known };
  return new Proxy(calls, {
    get(target, name) {
      // With a function under "then", awaiting a module would call it and wait forever, because
      // the made-up answer never resolves the promise. JSON.stringify would likewise call
      // "toJSON".
      if (typeof name !== 'string' || name === 'then' || name === 'toJSON') return undefined;
      // The made-up answer is stored, so the app gets the same function each time. Names that
      // begin with "install" answer true at once, as their callers don't wait for a promise; the
      // others resolve to null.
      target[name] ??= /^install/.test(name) ? () => true : async () => null;
      return target[name];
    },
    // A check with "in" finds any name, in line with what get hands out.
    has: () => true,
  });
}
