const { readFileSync } = require('node:fs');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('KOVA_'));

// The app's configuration is written into its code, and compiled code is kept for the next build.
config.cacheVersion =
  readFileSync(`${__dirname}/app.config.ts`, 'utf8') + JSON.stringify(settings.sort());

// The schema library carries its messages in fifty languages, 290 KB; the app words its own.
const isSchemaLanguages = (origin, name) =>
  /\/zod\/v4\//.test(origin) && name.endsWith('/locales/index.js');

config.resolver.resolveRequest = (context, name, platform) =>
  isSchemaLanguages(context.originModulePath, name)
    ? { type: 'empty' }
    : context.resolveRequest(context, name, platform);

module.exports = config;
