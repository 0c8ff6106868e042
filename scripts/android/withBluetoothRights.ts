import { AndroidConfig, type ConfigPlugin, withAndroidManifest } from 'expo/config-plugins';

/** The last system that lets nobody look for printers who may not know where the device is. */
const LAST_SYSTEM_WITH_LOCATION = '30';

const LOCATION = ['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'].map(
  (name) => `android.permission.${name}`,
);

/**
 * The library's own settings limit the location to these systems, but the build lifts that limit as soon as any
 * other manifest asks for it without one. What replaces the others stays.
 */
const withBluetoothRights: ConfigPlugin = (config) =>
  withAndroidManifest(config, (mod) => {
    AndroidConfig.Manifest.ensureToolsAvailable(mod.modResults);
    const { manifest } = mod.modResults;
    const others = (manifest['uses-permission'] ?? []).filter(
      ({ $ }) => !LOCATION.includes($['android:name']),
    );
    const capped = LOCATION.map((name) => ({
      $: {
        'android:name': name,
        'android:maxSdkVersion': LAST_SYSTEM_WITH_LOCATION,
        'tools:node': 'replace',
      },
    }));
    manifest['uses-permission'] = [...others, ...capped];
    return mod;
  });

export default withBluetoothRights;
