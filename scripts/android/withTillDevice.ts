import {
  AndroidConfig,
  type ConfigPlugin,
  withAndroidManifest,
  withAndroidStyles,
} from 'expo/config-plugins';

const { getMainActivityOrThrow } = AndroidConfig.Manifest;
const { assignStylesValue, getAppThemeGroup } = AndroidConfig.Styles;

/** What may change while the app is open. Any other change starts the screen anew, even in a checkout. */
const CHANGES_TO_LIVE_WITH = [
  ...['keyboard', 'keyboardHidden', 'navigation', 'touchscreen'],
  ...['fontScale', 'fontWeightAdjustment', 'density', 'locale', 'layoutDirection'],
  ...['orientation', 'screenLayout', 'screenSize', 'smallestScreenSize', 'uiMode', 'colorMode'],
];

/** Asking for their permissions would otherwise keep the app off tills that lack one of them. */
const OPTIONAL_FEATURES = [
  'android.hardware.bluetooth',
  'android.hardware.camera',
  'android.hardware.camera.autofocus',
  'android.hardware.location',
];

/** By default the bars follow the system: white over a dark app, wherever that is set to light. */
const DARK_BARS = {
  'android:windowLightStatusBar': 'false',
  'android:windowLightNavigationBar': 'false',
  'android:enforceNavigationBarContrast': 'false',
};

const withTillDevice: ConfigPlugin = (config) => {
  const withManifest = withAndroidManifest(config, (mod) => {
    const activity = getMainActivityOrThrow(mod.modResults).$;
    const known = activity['android:configChanges']?.split('|') ?? [];
    activity['android:configChanges'] = [...new Set([...known, ...CHANGES_TO_LIVE_WITH])].join('|');
    mod.modResults.manifest['uses-feature'] = OPTIONAL_FEATURES.map((name) => ({
      $: { 'android:name': name, 'android:required': 'false' },
    }));
    return mod;
  });
  return withAndroidStyles(withManifest, (mod) => {
    for (const [name, value] of Object.entries(DARK_BARS)) {
      const style = { add: true, parent: getAppThemeGroup(), name, value };
      mod.modResults = assignStylesValue(mod.modResults, style);
    }
    return mod;
  });
};

export default withTillDevice;
