// One sample store per design, as a phone shows it.
import { chromium } from '@playwright/test';
import { STOREFRONT_PRESETS } from '@/features/online-store/designs/storefrontPresets';
import { drawStore } from './drawStore';

const FOLDER = 'assets/storefront-previews';
/**
 * In CSS pixels: at the scale of 1.5 used below, a picture measures 585 by 1380.
 */
const SIZE = { width: 390, height: 920 };

async function main() {
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH });
  const page = await browser.newPage({ viewport: SIZE, deviceScaleFactor: 1.5 });
  for (const preset of STOREFRONT_PRESETS) {
    await page.setContent(drawStore(preset));
    // Embedded fonts are still decoded asynchronously; without this wait a shot could show
    // fallback letters.
    await page.evaluate(() => document.fonts.ready);
    await page.screenshot({ path: `${FOLDER}/${preset.id}.jpg`, type: 'jpeg', quality: 72 });
  }
  // Reached only when all designs are drawn; an error goes to the catch below, which ends the
  // process with 1.
  await browser.close();
}

main().catch((error) => {
  process.stderr.write(`${error}\n`);
  process.exit(1);
});
