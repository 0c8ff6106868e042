const { fork } = require('node:child_process');
const { once } = require('node:events');
const { readdirSync } = require('node:fs');
const { availableParallelism } = require('node:os');
const { join } = require('node:path');
const { createScriptTransformer } = require('@jest/transform');

const FOLDERS = ['src', 'demo', 'tests'];
const ON_DEVICES = /(?<!\.(test|web|d))\.tsx?$/;

/**
 * On a new machine, a screen that opens on demand would be compiled in the middle of a test: nothing else happens
 * meanwhile, and the app gives up on answers that lie there. So whole runs compile everything before they begin.
 */
module.exports = async ({ ci }, config) => {
  if (!ci) return;
  const files = FOLDERS.flatMap((folder) =>
    readdirSync(join(config.rootDir, folder), { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile() && ON_DEVICES.test(entry.name))
      .map(({ parentPath, name }) => join(parentPath, name)),
  );
  const count = availableParallelism();
  const compilers = Array.from({ length: count }, (_, turn) => {
    const compiler = fork(__filename);
    compiler.send({ config, files: files.filter((_file, index) => index % count === turn) });
    return once(compiler, 'exit');
  });
  await Promise.all(compilers);
};

async function compile({ config, files }) {
  const transformer = await createScriptTransformer(config);
  for (const file of files) {
    try {
      transformer.transform(file, {
        supportsDynamicImport: false,
        supportsExportNamespaceFrom: false,
        supportsStaticESM: false,
        supportsTopLevelAwait: false,
      });
    } catch {
      // The test that needs it tells what is wrong.
    }
  }
  process.exit();
}

if (require.main === module) process.once('message', compile);
