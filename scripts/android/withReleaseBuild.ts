import { type ConfigPlugin, withAppBuildGradle, withGradleProperties } from 'expo/config-plugins';

const PROPERTIES = {
  // Android 10: see the README.
  'android.minSdkVersion': '29',
  // Those of phones and tablets; the others only serve emulators.
  reactNativeArchitectures: 'armeabi-v7a,arm64-v8a',
};

const SIGNING = 'apply from: "$rootDir/../scripts/android/release.gradle"';

const withReleaseBuild: ConfigPlugin = (config) => {
  const withProperties = withGradleProperties(config, (mod) => {
    const others = mod.modResults.filter((line) => !('key' in line && line.key in PROPERTIES));
    const own = Object.entries(PROPERTIES).map(
      ([key, value]) => ({ type: 'property', key, value }) as const,
    );
    mod.modResults = [...others, ...own];
    return mod;
  });
  return withAppBuildGradle(withProperties, (mod) => {
    const { contents } = mod.modResults;
    if (!contents.includes(SIGNING)) mod.modResults.contents = `${contents}\n${SIGNING}\n`;
    return mod;
  });
};

export default withReleaseBuild;
