import type { Page } from '@playwright/test';

/** People need longer from one code to the next than tests do. The same code at once is read once only. */
const BETWEEN_CODES_S = 2;
let codes = 0;

/** Types a code as a hand scanner does: with the same short time between keys, however busy the machine. */
export const scan = (page: Page, code: string) => typeLine(page, code, 0.005);

/** As a person who knows the digits by heart, and then reaches for "Enter". */
export const typeFast = (page: Page, digits: string) => typeLine(page, digits, 0.03, 0.1);

async function typeLine(page: Page, code: string, pause: number, pauseBeforeEnter = pause) {
  codes += 1;
  const device = await page.context().newCDPSession(page);
  const start = Date.now() / 1000 + codes * BETWEEN_CODES_S;
  const end = start + (code.length - 1) * pause + pauseBeforeEnter;
  for (const [index, key] of [...code, 'Enter'].entries()) {
    const press = {
      key,
      timestamp: key === 'Enter' ? end : start + index * pause,
      windowsVirtualKeyCode: key === 'Enter' ? 13 : key.charCodeAt(0),
    };
    const text = key === 'Enter' ? '\r' : key;
    await device.send('Input.dispatchKeyEvent', { ...press, type: 'keyDown', text });
    await device.send('Input.dispatchKeyEvent', { ...press, type: 'keyUp' });
  }
  await device.detach();
}
