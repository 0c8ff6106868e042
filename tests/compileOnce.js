const fs = require('node:fs');
const { join } = require('node:path');
const babelJest = require('babel-jest').default;

// Whoever needs longer than that for one file was stopped meanwhile.
const GIVE_UP_MS = 20_000;
const LOOK_AGAIN_MS = 4;
const sleeper = new Int32Array(new SharedArrayBuffer(4));

/**
 * Babel for jest, whose workers all begin at once and with the same thousands of files: on a new machine
 * one of them compiles a file, and the others take over what came out.
 */
exports.createTransformer = (babelOptions) => {
  const babel = babelJest.createTransformer(babelOptions);
  let key = '';
  return {
    canInstrument: babel.canInstrument,
    // Jest asks for it right before it has a file compiled.
    getCacheKey(...file) {
      key = babel.getCacheKey(...file);
      return key;
    },
    process(source, path, options) {
      const folder = join(options.config.cacheDirectory, 'compiled-once', key.slice(0, 2));
      fs.mkdirSync(folder, { recursive: true });
      return doOnce(join(folder, key), () => babel.process(source, path, options));
    },
  };
};

function doOnce(file, work) {
  const claim = `${file}.begun`;
  for (;;) {
    if (fs.existsSync(file)) return JSON.parse(fs.readFileSync(file, 'utf8'));
    if (isMine(claim)) break;
    Atomics.wait(sleeper, 0, 0, LOOK_AGAIN_MS);
  }
  try {
    const result = work();
    const draft = `${file}.${process.pid}`;
    fs.writeFileSync(draft, JSON.stringify(result));
    fs.renameSync(draft, file);
    return result;
  } finally {
    fs.rmSync(claim, { force: true });
  }
}

function isMine(claim) {
  try {
    fs.closeSync(fs.openSync(claim, 'wx'));
    return true;
  } catch (error) {
    if (error.code !== 'EEXIST') throw error;
    const begun = fs.statSync(claim, { throwIfNoEntry: false })?.mtimeMs ?? Date.now();
    return Date.now() - begun > GIVE_UP_MS;
  }
}
