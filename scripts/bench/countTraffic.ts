import type { Page } from '@playwright/test';

/** What a page has asked of the service, and the bytes that it got, live events included. */
export type Traffic = { requests: number; bytes: number };

/** Counts from now on. Answers how to wait until nothing is under way. */
export function countTraffic(page: Page) {
  const traffic: Traffic = { requests: 0, bytes: 0 };
  let running = 0;
  const isCounted = (url: string) => new URL(url).pathname.startsWith('/api/');
  page.on('request', (request) => {
    if (!isCounted(request.url())) return;
    traffic.requests++;
    running++;
  });
  page.on('requestfailed', (request) => {
    if (isCounted(request.url())) running--;
  });
  page.on('requestfinished', async (request) => {
    if (!isCounted(request.url())) return;
    // Chromium's own count leaves out a part now and then.
    const body = await (await request.response())?.body().catch(() => null);
    traffic.bytes += body?.length ?? 0;
    running--;
  });
  page.on('websocket', (socket) =>
    socket.on('framereceived', ({ payload }) => {
      traffic.bytes += payload.length;
    }),
  );

  async function settle() {
    // What an event or a timer has started leaves the page a moment later.
    do await page.waitForTimeout(40);
    while (running > 0);
  }
  return { traffic, settle };
}
