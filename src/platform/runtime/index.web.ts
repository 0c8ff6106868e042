import type { DesktopBridge, Runtime } from './types';

/** The desktop shell shows the same pages as a browser, and puts its bridge into them. */
const desktopBridge = () => (globalThis as { kovaDesktop?: DesktopBridge }).kovaDesktop ?? null;

export const runtime = {
  kind: () => (desktopBridge() ? 'desktop' : 'web'),
  desktopBridge,
} satisfies Runtime;
