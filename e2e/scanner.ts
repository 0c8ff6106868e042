import type { Page } from '@playwright/test';

/** People need longer from one code to the next than tests do. The same code at once is read once only. */
const BETWEEN_CODES_S = 2;
let codes = 0;

/** Types a code as a hand scanner does: with the same short time between keys, however busy the machine. */
export async function scan(page: Page, code: string) {
  codes += 1;
  const device = await page.context().newCDPSession(page);
  const start = Date.now() / 1000 + codes * BETWEEN_CODES_S;
  for (const [index, key] of [...code, 'Enter'].entries()) {
    const press = {
      key,
      timestamp: start + index * 0.005,
      windowsVirtualKeyCode: key === 'Enter' ? 13 : key.charCodeAt(0),
    };
    const text = key === 'Enter' ? '\r' : key;
    await device.send('Input.dispatchKeyEvent', { ...press, type: 'keyDown', text });
    await device.send('Input.dispatchKeyEvent', { ...press, type: 'keyUp' });
  }
  await device.detach();
}
