const { readFileSync } = require('node:fs');
const { getDefaultConfig } = require('expo/metro-config');

const settings = Object.entries(process.env).filter(([name]) => name.startsWith('KOVA_'));

module.exports = {
  ...getDefaultConfig(__dirname),
  // The app's configuration is written into its code, and compiled code is kept for the next build.
  cacheVersion:
    readFileSync(`${__dirname}/app.config.ts`, 'utf8') + JSON.stringify(settings.sort()),
};
