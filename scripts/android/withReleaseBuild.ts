import {
  type ConfigPlugin,
  withAppBuildGradle,
  withGradleProperties,
  withProjectBuildGradle,
} from 'expo/config-plugins';

const PROPERTIES = {
  // Android 10: see the README.
  'android.minSdkVersion': '29',
  // Those of phones and tablets; the others only serve emulators.
  reactNativeArchitectures: 'armeabi-v7a,arm64-v8a',
  // With the half gigabyte of a new project, compiling this many libraries runs out of metaspace.
  'org.gradle.jvmargs': '-Xmx4096m -XX:MaxMetaspaceSize=1024m',
};

const SIGNING = 'apply from: "$rootDir/../scripts/android/release.gradle"';

/** From this line on, the first of the projects is read already, and nothing can be set any more. */
const PROJECTS_ARE_READ = 'apply plugin: "com.facebook.react.rootproject"';

/** Some library names an older system to compile against than React Native, whose code it uses, needs. */
const ONE_SDK = `subprojects {
  afterEvaluate { project ->
    project.extensions.findByName('android')?.compileSdk = rootProject.ext.compileSdkVersion
  }
}
`;

const withOneSdk: ConfigPlugin = (config) =>
  withProjectBuildGradle(config, (mod) => {
    const { contents } = mod.modResults;
    if (!contents.includes(PROJECTS_ARE_READ)) throw new Error(`No line ${PROJECTS_ARE_READ}`);
    if (contents.includes(ONE_SDK)) return mod;
    mod.modResults.contents = contents.replace(PROJECTS_ARE_READ, `${ONE_SDK}\n$&`);
    return mod;
  });

const withReleaseBuild: ConfigPlugin = (config) => {
  const withProperties = withGradleProperties(withOneSdk(config), (mod) => {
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
