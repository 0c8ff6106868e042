const preset = require('jest-expo/jest-preset');

const untouched = preset.transformIgnorePatterns[0];

module.exports = {
  preset: 'jest-expo',
  resolver: 'react-native-worklets/jest/resolver',
  setupFiles: ['react-native-gesture-handler/jestSetup.js'],
  moduleNameMapper: { '^@/(.*)$': '<rootDir>/src/$1' },
  transform: { '\\.mjs$': 'babel-jest', ...preset.transform },
  transformIgnorePatterns: [
    untouched.replace('(?!', '(?!(\\.pnpm|lucide-react-native)|'),
    ...preset.transformIgnorePatterns.slice(1),
  ],
  testMatch: ['<rootDir>/{src,demo,scripts}/**/*.test.{ts,tsx}'],
  modulePathIgnorePatterns: ['<rootDir>/dist', '<rootDir>/android', '<rootDir>/.build'],
};
