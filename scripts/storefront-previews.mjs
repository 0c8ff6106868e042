// Draws the pictures of the built-in storefront designs anew: node scripts/storefront-previews.mjs
import { bin, installDependencies, provideChromium, run } from './project.mjs';

await installDependencies();
const { code } = await run(bin('tsx'), ['scripts/storefront-previews/run.ts'], {
  env: { CHROMIUM_PATH: provideChromium() },
});
process.exit(code);
