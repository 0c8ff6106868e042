// Nothing here can run the Android app, so what was generated for it is read instead.
import { spawnSync } from 'node:child_process';
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { bin, fail, root } from '../project.mjs';

/**
 * Relative to the generated android folder, like the other files in the table below.
 */
const MANIFEST = 'app/src/main/AndroidManifest.xml';
const HTTP_RULES = 'app/src/main/res/xml/network_security_config.xml';
const TEXTS = 'app/src/main/res/values/strings.xml';
const STYLES = 'app/src/main/res/values/styles.xml';

/**
 * Sorted and joined by single spaces, just as permissions() answers. The pattern built from it is
 * anchored at both ends, so one name more, one less or one out of order fails the check.
 */
const PERMISSIONS = [
  ...['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION', 'ACCESS_NETWORK_STATE'],
  ...['BLUETOOTH', 'BLUETOOTH_ADMIN', 'BLUETOOTH_CONNECT', 'BLUETOOTH_SCAN', 'CAMERA'],
  ...['FOREGROUND_SERVICE', 'FOREGROUND_SERVICE_CONNECTED_DEVICE', 'INTERNET', 'NFC'],
  ...['POST_NOTIFICATIONS', 'RECEIVE_BOOT_COMPLETED', 'VIBRATE', 'WAKE_LOCK'],
].join(' ');

/** What each file has to hold, and what happens otherwise. */
const EXPECTATIONS = [
  [MANIFEST, /configChanges="[^"]*\bnavigation\b/, 'a scanner that connects restarts a checkout'],
  [MANIFEST, /configChanges="[^"]*\bfontScale\b/, 'a changed font size restarts a checkout'],
  [MANIFEST, /hardware\.camera" android:required="false"/, 'tills without a camera are refused'],
  [MANIFEST, /networkSecurityConfig=/, 'a service on http is out of reach'],
  [
    MANIFEST,
    /\.ForegroundService"[^>]*Type="connectedDevice"/,
    'a print station ends after some hours',
  ],
  [MANIFEST, /BLUETOOTH_SCAN"[^>]*neverForLocation/, 'no printer is found without the location'],
  [
    MANIFEST,
    /_FINE_LOCATION" android:maxSdkVersion="30" tools:node="replace"/,
    'printing asks where one is',
  ],
  [
    MANIFEST,
    /dataExtractionRules="@xml\/secure_store_data_extraction_rules"/,
    'the next phone of a cashier sends sales again that its backup still holds',
  ],
  [MANIFEST, /allowBackup="false"/, "carts and unsent sales lie in the cloud of a phone's owner"],
  ['sounds', /^new_order\.mp3 waiter_call\.mp3$/, 'notifications are silent'],
  [HTTP_RULES, /<base-config cleartextTrafficPermitted="false"/, 'http works with any host'],
  [HTTP_RULES, /"true"><domain [^>]*>till\.test<\/domain><\/domain/, 'the wrong host may use http'],
  [
    TEXTS,
    /"expo_runtime_version">file:fingerprint</,
    'an update reaches installs that lack its native half',
  ],
  [STYLES, /enforceNavigationBarContrast">false/, 'a white bar lies below the dark app'],
  ['gradle.properties', /^android\.minSdkVersion=29$/m, 'the app shows wrong times on old systems'],
  ['gradle.properties', /Architectures=armeabi-v7a,arm64-v8a$/m, 'the package doubles in size'],
  [
    'gradle.properties',
    /^org\.gradle\.jvmargs=.*MaxMetaspaceSize=1024m$/m,
    'a release build runs out of memory',
  ],
  [
    'build.gradle',
    /compileSdk = rootProject\.ext\.compileSdkVersion.*react\.rootproject"/s,
    'a library is compiled against an older system than React Native needs',
  ],
  ['app/build.gradle', /versionName "1\.4\.0"/, 'a forced update refuses the new package, too'],
  ['fingerprints', /^(\w+) \1$/, 'newer code stops reaching tills with each new version'],
  ['app/build.gradle', /^apply from:.*release\.gradle/m, 'a release carries the public debug key'],
  ['permissions', new RegExp(`^${PERMISSIONS}$`), 'nothing uses one of them'],
  [
    'modules',
    /\bcl\.kova\.wakelock\.WakeLockModule\b/,
    'a print station sleeps with the screen off',
  ],
  ['code', /KovaWakeLock/, 'a print station sleeps with the screen off'],
  ['code', /^(?!.*expo\/fetch expected)/s, 'an answer that breaks off reads as a success'],
];

/**
 * Latin-1 makes one character of each byte, which is enough for patterns in plain ASCII; an
 * accented letter in UTF-8 would come out as two characters. A file that isn't there throws and
 * ends the script.
 */
const read = (...path) => readFileSync(join(root, ...path), 'latin1');

/**
 * Runs the autolinking tool and parses what it prints. The shape depends on the command: 'resolve'
 * gives a list of modules with their projects, 'react-native-config' an object of dependencies by
 * name.
 */
const linkedLibraries = (command) =>
  JSON.parse(
    spawnSync(bin('expo-modules-autolinking'), [command, '-p', 'android', '--json'], {
      cwd: root,
      encoding: 'utf8',
    }).stdout,
  );

/** Those of the app and its libraries, without what the app's own manifest takes out. */
function permissions() {
  const { modules } = linkedLibraries('resolve');
  const { dependencies } = linkedLibraries('react-native-config');
  const folders = [
    ...modules.flatMap(({ projects }) => projects),
    ...Object.values(dependencies).map(({ platforms }) => platforms.android),
  ].map(({ sourceDir }) => join(sourceDir, 'src/main/AndroidManifest.xml'));
  // A library without a manifest at this place adds nothing.
  const manifests = folders.filter(existsSync).map((file) => readFileSync(file, 'utf8'));
  const tags = [read('android', MANIFEST), ...manifests].join('').match(/<uses-permission[^>]*>/g);
  // The system's prefix is cut off, so android.permission.CAMERA becomes CAMERA, while a
  // permission with another prefix keeps its full name.
  const nameOf = (tag) => tag.match(/android:name="(?:android\.permission\.)?([^"]+)"/)[1];
  // A tag that removes a name strikes it from the whole result, whichever manifest asks for it:
  // RECORD_AUDIO wanted by a library and removed by the app is gone.
  const removed = tags.filter((tag) => tag.includes('tools:node="remove"')).map(nameOf);
  const names = new Set(tags.map(nameOf).filter((name) => !removed.includes(name)));
  return [...names].sort().join(' ');
}

/** Native code that the generated project takes in by itself, the app's own included. */
const modules = () =>
  linkedLibraries('resolve')
    .modules.flatMap(({ projects }) => projects)
    .flatMap(({ modules: classes }) => classes)
    .map(({ classifier }) => classifier)
    .join(' ');

/**
 * Needs the export that test.mjs writes to .build/android. Its metadata names the bundle, with a
 * path relative to that folder.
 */
function code() {
  const { fileMetadata } = JSON.parse(read('.build/android/metadata.json'));
  return read('.build/android', fileMetadata.android.bundle);
}

/** What decides which installs an update fits, for two versions with the same native half. */
const fingerprints = () =>
  ['1.4.0', '1.5.0']
    .map((version) => {
      // The two runs differ in KOVA_VERSION alone. Equal hashes give a text such as "ab12 ab12",
      // which the pattern with its back reference accepts; "ab12 cd34" fails. Without the raised
      // maxBuffer, Node would stop the tool once it prints more than the default limit, and the
      // JSON would be cut off.
      const { stdout } = spawnSync(
        bin('expo-updates'),
        ['fingerprint:generate', '--platform', 'android'],
        {
          cwd: root,
          encoding: 'utf8',
          env: { ...process.env, EXPO_OFFLINE: '1', KOVA_VERSION: version },
          maxBuffer: Number.POSITIVE_INFINITY,
        },
      );
      return JSON.parse(stdout).hash;
    })
    .join(' ');

/**
 * Sorted, since the pattern expects one order; a further file in the folder fails it as well.
 */
const sounds = () => readdirSync(join(root, 'android/app/src/main/res/raw')).sort().join(' ');

/**
 * The keys are names that the table uses in place of a file: their text is worked out, and any
 * other name is read from the android folder.
 */
const GATHERED = { permissions, sounds, modules, code, fingerprints };

const broken = EXPECTATIONS.filter(([file, pattern, consequence]) => {
  // Only a name without a function falls through to the file: an empty text, such as no
  // permissions at all, is still tested. The function runs once for each entry, so the bundle is
  // read twice.
  const text = GATHERED[file]?.() ?? read('android', file);
  if (pattern.test(text)) return false;
  // Keeps a whole bundle or manifest out of the message.
  const found = text.length < 1000 ? `\n  Found: ${text}` : '';
  console.error(`Android: ${consequence}. ${file} should match ${pattern}${found}`);
  return true;
});
if (broken.length > 0) fail(`${broken.length} of ${EXPECTATIONS.length} checks failed.`);
console.log(`Android project: ${EXPECTATIONS.length} checks passed.`);
