// Kills the app over and over while it sells: node scripts/crash.mjs --seeds 50
// Tries every single fault by itself: node scripts/crash.mjs --sweep [--only 'gift card'] [--habits other]
// Draws two such faults at a time by lot: node scripts/crash.mjs --pairs 200 [--from 17]
// Has the office change the menu while a device sells alone: node scripts/crash.mjs --office
// Whatever the app has written outlives all of this: what a power cut takes from a browser is tried in
// e2e/power-cuts.spec.ts.
import { bin, installDependencies, run } from './project.mjs';

await installDependencies();
const { code } = await run(bin('tsx'), [
  '--tsconfig',
  'tests/device/tsconfig.json',
  'scripts/crash/run.ts',
  ...process.argv.slice(2),
]);
process.exit(code);
