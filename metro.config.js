const { readFileSync } = require('node:fs');
const { getDefaultConfig } = require('expo/metro-config');

// With Expo's own fetch, an answer that breaks off on Android reads as an empty success.
process.env.EXPO_PUBLIC_USE_RN_FETCH = '1';

// A release that uploads its source maps carries an id that leads its crash reports to them.
const config = process.env.SENTRY_AUTH_TOKEN
  ? require('@sentry/react-native/metro').getSentryExpoConfig(__dirname)
  : getDefaultConfig(__dirname);
const settings = Object.entries(process.env).filter(([name]) => /^(KOVA|EXPO_PUBLIC)_/.test(name));

// The app's configuration is written into its code, and compiled code is kept for the next build.
config.cacheVersion =
  readFileSync(`${__dirname}/app.config.ts`, 'utf8') + JSON.stringify(settings.sort());

module.exports = config;
