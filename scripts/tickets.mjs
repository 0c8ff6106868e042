// Draws sample tickets as they leave the printer: node scripts/tickets.mjs
import { bin, installDependencies, run } from './project.mjs';

await installDependencies();
const { code } = await run(bin('tsx'), [
  '--tsconfig',
  'tests/device/tsconfig.json',
  'scripts/tickets/run.ts',
]);
process.exit(code);
