const preset = require('jest-expo/jest-preset');

const untouched = preset.transformIgnorePatterns[0];

// Expo's own fetch needs its native module: with this, tests that speak to the stand-in service keep Node's.
process.env.EXPO_PUBLIC_USE_RN_FETCH = '1';

module.exports = {
  preset: 'jest-expo',
  resolver: 'react-native-worklets/jest/resolver',
  setupFiles: ['react-native-gesture-handler/jestSetup.js', '<rootDir>/jest.setup.js'],
  moduleNameMapper: {
    '^@react-native-async-storage/async-storage$':
      '@react-native-async-storage/async-storage/jest/async-storage-mock',
    '^@react-native-community/netinfo$': '@react-native-community/netinfo/jest/netinfo-mock',
    '^@/platform/secureStore$': '<rootDir>/src/platform/secureStore/index.web.ts',
    '^@/(.*)$': '<rootDir>/src/$1',
  },
  transform: { '\\.mjs$': 'babel-jest', ...preset.transform },
  transformIgnorePatterns: [
    untouched.replace('(?!', '(?!(\\.pnpm|lucide-react-native)|'),
    ...preset.transformIgnorePatterns.slice(1),
  ],
  testMatch: ['<rootDir>/{src,demo,scripts}/**/*.test.{ts,tsx}'],
  modulePathIgnorePatterns: ['<rootDir>/dist', '<rootDir>/android', '<rootDir>/.build'],
};
