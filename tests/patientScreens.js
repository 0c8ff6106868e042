const library = require('@testing-library/react-native/build/index');

// A busy machine needs more than the usual second for an answer, or for code that loads on demand.
library.configure({ asyncUtilTimeout: 30_000 });

module.exports = library;
