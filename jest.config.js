const preset = require('jest-expo/android/jest-preset');

const [untouched, ...otherUntouched] = preset.transformIgnorePatterns;

const compileOnce = '<rootDir>/tests/compileOnce.js';

// Screens are compiled as they are shipped: the React Compiler changes when they draw again.
const asShipped = ([, { caller, ...options }]) => [
  compileOnce,
  { ...options, caller: { ...caller, supportsReactCompiler: true } },
];

const transform = Object.fromEntries(
  Object.entries(preset.transform).map(([files, how]) => [
    files,
    Array.isArray(how) ? asShipped(how) : how,
  ]),
);

// Expo's own fetch needs its native module: with this, tests that speak to the stand-in service keep Node's.
process.env.EXPO_PUBLIC_USE_RN_FETCH = '1';

module.exports = {
  preset: 'jest-expo/android',
  globalSetup: '<rootDir>/tests/compileAhead.js',
  testEnvironment: '<rootDir>/tests/TestEnvironment.js',
  resolver: 'react-native-worklets/jest/resolver',
  setupFiles: ['react-native-gesture-handler/jestSetup.js', '<rootDir>/jest.setup.js'],
  moduleNameMapper: {
    '^@testing-library/react-native$': '<rootDir>/tests/patientScreens.js',
    '^@react-native-community/netinfo$': '@react-native-community/netinfo/jest/netinfo-mock',
    '^@/platform/keyValueStore$': '<rootDir>/tests/device/keyValueStore.ts',
    '^@/platform/secureStore$': '<rootDir>/src/platform/secureStore/index.web.ts',
    '^@/(.*)$': '<rootDir>/src/$1',
    '^#tests/(.*)$': '<rootDir>/tests/$1',
    '^#demo/(.*)$': '<rootDir>/demo/$1',
  },
  transform: { '\\.mjs$': compileOnce, ...transform },
  transformIgnorePatterns: [
    untouched.replace('(?!', '(?!(\\.pnpm|lucide-react-native|uuid)|'),
    ...otherUntouched,
  ],
  // Only tells that a test hangs: a busy machine takes ten times as long as an idle one.
  testTimeout: 120_000,
  testMatch: ['<rootDir>/{src,demo,scripts,tests}/**/*.test.{ts,tsx}'],
  modulePathIgnorePatterns: ['<rootDir>/dist', '<rootDir>/android', '<rootDir>/.build'],
};
