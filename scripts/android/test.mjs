// Runs the code that Android devices get, on a phone that is pretended: see tests/android.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { bin, fail, installDependencies, root, run } from '../project.mjs';
import { runStories } from '../stories.mjs';

const OUTPUT = '.build/android';

/** What a package is built from: its code is compiled only afterwards, and never made smaller. */
const EXPORT = ['export', '-p', 'android', '--no-bytecode', '--no-minify', '--output-dir', OUTPUT];

const COMPILERS = { darwin: 'osx-bin/hermesc', linux: 'linux64-bin/hermesc' };

const orFail = async (command, args, env) => {
  const { code, output } = await run(command, args, { env, quiet: true });
  if (code !== 0) fail(`${output}\nThe Android app could not be built.`);
};

/** Only to see that it can be done. */
const compile = async () => {
  const folder = join(root, OUTPUT, '_expo/static/js/android');
  const compiler = COMPILERS[process.platform];
  if (!compiler) return;
  const [code] = readdirSync(folder);
  await orFail(join(root, 'node_modules/hermes-compiler/hermesc', compiler), [
    ...['-w', '-O0', '-emit-binary', '-out', join(root, OUTPUT, 'app.hbc')],
    join(folder, code),
  ]);
};

await installDependencies();
console.log('Building the Android app …');
await orFail(bin('expo'), EXPORT, { EXPO_OFFLINE: '1', CI: '1', NODE_ENV: 'production' });
await compile();
const { passed, failed } = await runStories('tests/android/playwright.config.ts');
console.log(`\nAndroid: ${passed} passed, ${failed} failed`);
process.exit(failed === 0 && passed > 0 ? 0 : 1);
