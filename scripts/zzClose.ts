/*
 * Checks whether an order in progress survives a browser shutdown. It tries two Chromium
 * executables with two ways of closing, five rounds each, and prints one line of kept or LOST
 * results for each pairing.
 */
import { mkdtempSync } from 'node:fs';
import { startDemo } from '#demo/startDemo';
import { button, openAs, textsOnDevice } from '/work/trees/power/e2e/fixtures';
import { startBrowser } from '/work/trees/power/e2e/browserProfile';
import { pickDish } from '/work/trees/power/e2e/cart';
import { provideChromium } from '/work/trees/power/scripts/project.mjs';
async function main() {
const demo = await startDemo({ webRoot: '/work/trees/power/.build/web' });
for (const [exe, how] of [[provideChromium(), 'page'], [provideChromium(), 'browser'], ['/usr/bin/chromium', 'page'], ['/usr/bin/chromium', 'browser']] as const) { const out: string[] = [];
for (let n = 0; n < 5; n++) {
// A fresh profile folder per round stops an earlier order from counting as kept; both starts
// within the round share it.
const folder = mkdtempSync('/tmp/power/close-');
const start = () => startBrowser(folder, { baseURL: demo.url, viewport: { width: 1280, height: 800 }, reducedMotion: 'reduce', launchOptions: { executablePath: exe } });
let c = await start(); let page = c.pages()[0]!;
await openAs(page, demo, '/pos'); await pickDish(page); await page.waitForTimeout(1000);
await button(page, 'Charquicán, $7.900').click(); await button(page, 'Agregar $7.900').click();
// Registered before closing starts, so the event cannot fire unheard.
const done = c.waitForEvent('close');
if (how === 'page') { await page.close({ runBeforeUnload: false }); await c.close(); } else { await (await c.browser()!.newBrowserCDPSession()).send('Browser.close' as any).catch(() => 0); }
await done;
// Opening an image on the same origin gives access to its storage without loading the till page
// again.
c = await start(); page = c.pages()[0]!; await page.goto('/icon.svg');
out.push((await textsOnDevice(page))['kova-active-order']?.includes('Charquic') ? 'kept' : 'LOST'); await c.close();
}
console.log(exe, how, out.join(' ')); }
await demo.close(); process.exit(0);
}
void main();
