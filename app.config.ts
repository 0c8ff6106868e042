import type { ExpoConfig } from 'expo/config';

const setting = (name: string) => process.env[name] || undefined;

const config: ExpoConfig = {
  name: 'Kova',
  slug: 'kova-pos',
  scheme: 'kovapos',
  version: '1.0.0',
  orientation: 'default',
  userInterfaceStyle: 'dark',
  backgroundColor: '#0B0B0B',
  platforms: ['android', 'web'],
  android: { package: 'cl.kova.pos' },
  web: {
    bundler: 'metro',
    output: 'single',
    name: 'Kova',
    lang: 'es-CL',
    backgroundColor: '#0B0B0B',
  },
  plugins: [
    ['expo-router', { sitemap: false, asyncRoutes: { web: 'production', default: false } }],
    'expo-font',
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
    googleWebClientId: setting('KOVA_GOOGLE_WEB_CLIENT_ID'),
    googleIosClientId: setting('KOVA_GOOGLE_IOS_CLIENT_ID'),
    googleAndroidClientId: setting('KOVA_GOOGLE_ANDROID_CLIENT_ID'),
    featureDte: setting('KOVA_FEATURE_DTE'),
    pushProjectId: setting('KOVA_PUSH_PROJECT_ID'),
    crashReportDsn: setting('KOVA_CRASH_REPORT_DSN'),
  },
};

export default config;
