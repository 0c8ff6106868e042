import type { ExpoConfig } from 'expo/config';

const setting = (name: string) => process.env[name] || undefined;

const BACKGROUND = '#0B0B0B';

const updatesUrl = setting('KOVA_UPDATES_URL');

/** Android finds a font by the name of its file. */
const fonts = ['400Regular', '500Medium', '600SemiBold', '700Bold', '800ExtraBold'].map(
  (weight) => `./node_modules/@expo-google-fonts/inter/${weight}/Inter_${weight}.ttf`,
);

export default {
  name: 'Kova',
  slug: 'kova-pos',
  scheme: 'kovapos',
  // Tills compare it with what the service still accepts, so each release has its own.
  version: setting('KOVA_VERSION') ?? '0.0.0',
  orientation: 'default',
  userInterfaceStyle: 'dark',
  backgroundColor: BACKGROUND,
  icon: './assets/icon.png',
  platforms: ['android', 'web'],
  android: {
    package: 'cl.kova.pos',
    // A till's carts and unsent sales are no part of somebody's cloud.
    allowBackup: false,
    // Of the project through which push messages travel.
    googleServicesFile: setting('KOVA_GOOGLE_SERVICES_FILE'),
    // Libraries ask for them in case; nothing here needs them.
    blockedPermissions: [
      'android.permission.ACCESS_NOTIFICATION_POLICY',
      'android.permission.ACCESS_WIFI_STATE',
      'android.permission.MODIFY_AUDIO_SETTINGS',
      'android.permission.READ_EXTERNAL_STORAGE',
      'android.permission.RECORD_AUDIO',
      'android.permission.SCHEDULE_EXACT_ALARM',
      'android.permission.SYSTEM_ALERT_WINDOW',
      'android.permission.WRITE_EXTERNAL_STORAGE',
    ],
    adaptiveIcon: {
      backgroundColor: BACKGROUND,
      foregroundImage: './assets/adaptive-icon.png',
      monochromeImage: './assets/monochrome-icon.png',
    },
  },
  // Newer code reaches only those installs whose native half and settings are the ones it was built with.
  runtimeVersion: { policy: 'fingerprint' },
  // The app itself asks for newer code, and tells how that goes.
  updates: updatesUrl ? { url: updatesUrl, checkAutomatically: 'NEVER' } : { enabled: false },
  web: {
    bundler: 'metro',
    output: 'single',
    name: 'Kova',
    lang: 'es-CL',
    backgroundColor: BACKGROUND,
  },
  plugins: [
    ['expo-router', { sitemap: false, asyncRoutes: { web: 'production', default: false } }],
    ['expo-font', { android: { fonts } }],
    [
      'expo-splash-screen',
      { backgroundColor: BACKGROUND, image: './assets/splash-icon.png', imageWidth: 200 },
    ],
    'expo-secure-store',
    [
      'expo-camera',
      { cameraPermission: 'Kova usa la cámara para leer códigos.', recordAudioAndroid: false },
    ],
    ['react-native-ble-plx', { isBackgroundEnabled: false, neverForLocation: true }],
    [
      'react-native-notify-kit',
      // Services of most other types are ended after some hours.
      { android: { foregroundService: { types: ['connectedDevice'] } } },
    ],
    [
      'expo-notifications',
      {
        icon: './assets/monochrome-icon.png',
        sounds: ['./assets/sounds/new_order.mp3', './assets/sounds/waiter_call.mp3'],
      },
    ],
    './scripts/android/withBluetoothRights',
    './scripts/android/withTillDevice',
    './scripts/android/withReleaseBuild',
    ['./scripts/android/withPlainHttp', [setting('KOVA_API_URL'), setting('KOVA_WS_URL')]],
  ],
  experiments: { reactCompiler: true, typedRoutes: false },
  extra: {
    apiBaseUrl: setting('KOVA_API_URL'),
    wsUrl: setting('KOVA_WS_URL'),
    storefrontOrigin: setting('KOVA_STOREFRONT_ORIGIN'),
    qrHost: setting('KOVA_QR_HOST'),
    secondDomain: setting('KOVA_SECOND_DOMAIN'),
    googleWebClientId: setting('KOVA_GOOGLE_WEB_CLIENT_ID'),
    googleIosClientId: setting('KOVA_GOOGLE_IOS_CLIENT_ID'),
    googleAndroidClientId: setting('KOVA_GOOGLE_ANDROID_CLIENT_ID'),
    featureDte: setting('KOVA_FEATURE_DTE'),
    pushProjectId: setting('KOVA_PUSH_PROJECT_ID'),
    crashReportDsn: setting('KOVA_CRASH_REPORT_DSN'),
  },
} satisfies ExpoConfig;
