import { bin, installDependencies, run } from './project.mjs';

await installDependencies();
const { code } = await run(bin('tsx'), [
  '--tsconfig',
  'scripts/device/tsconfig.json',
  'scripts/bench/run.ts',
]);
process.exit(code);
