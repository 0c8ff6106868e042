/*
 * Runs the benchmarks through tsx, passing on arguments and their exit code.
 */
import { bin, installDependencies, run } from './project.mjs';

await installDependencies();
const { code } = await run(bin('tsx'), [
  '--tsconfig',
  'tests/device/tsconfig.json',
  'scripts/bench/run.ts',
  ...process.argv.slice(2),
]);
process.exit(code);
