module.exports = (api) => {
  const isTest = api.env('test');
  const isWeb = !isTest && api.caller((caller) => caller?.platform === 'web');
  const plugins = isTest ? ['@babel/plugin-transform-dynamic-import'] : [];
  // A browser has no animation thread: it can do without a second copy of every worklet, 250 KB of text.
  if (isWeb) plugins.push(['react-native-worklets/plugin', { omitNativeOnlyData: true }]);
  return {
    presets: [['babel-preset-expo', { web: { worklets: !isWeb, reanimated: !isWeb } }]],
    plugins,
  };
};
