import { buildWebApp, provideChromium } from '../scripts/project.mjs';

/** Also a test that somebody starts by itself sees the app as its source is now. */
export default async function prepare() {
  process.env.CHROMIUM_PATH = provideChromium();
  await buildWebApp();
}
