import type { ExpoConfig } from 'expo/config';
import { withGradleProperties } from 'expo/config-plugins';

const setting = (name: string) => process.env[name] || undefined;

const BACKGROUND = '#0B0B0B';

const updatesUrl = setting('KOVA_UPDATES_URL');

/** Android finds a font by the name of its file. */
const fonts = ['400Regular', '500Medium', '600SemiBold', '700Bold', '800ExtraBold'].map(
  (weight) => `./node_modules/@expo-google-fonts/inter/${weight}/Inter_${weight}.ttf`,
);

const config: ExpoConfig = {
  name: 'Kova',
  slug: 'kova-pos',
  scheme: 'kovapos',
  version: '1.0.0',
  orientation: 'default',
  userInterfaceStyle: 'dark',
  backgroundColor: BACKGROUND,
  icon: './assets/icon.png',
  platforms: ['android', 'web'],
  android: {
    package: 'cl.kova.pos',
    // Libraries ask for the microphone by default; the app never listens.
    blockedPermissions: ['android.permission.RECORD_AUDIO'],
    adaptiveIcon: {
      backgroundColor: BACKGROUND,
      foregroundImage: './assets/adaptive-icon.png',
      monochromeImage: './assets/monochrome-icon.png',
    },
  },
  runtimeVersion: { policy: 'appVersion' },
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
};

/** By default the device keeps 6 MB for the app: a large menu could leave no room for unsent sales. */
export default withGradleProperties(config, (native) => {
  native.modResults.push({ type: 'property', key: 'AsyncStorage_db_size_in_MB', value: '64' });
  return native;
});
