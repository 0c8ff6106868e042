import { runtime } from '../runtime';
import type { ExternalLinks } from './types';

/** Links that another program answers; the page itself stays where it is. */
const HANDED_OVER = ['tel:', 'mailto:', 'sms:', 'geo:'];

export const externalLinks = {
  open: async (url) => {
    const { protocol, href } = new URL(url);
    if (HANDED_OVER.includes(protocol)) {
      window.location.assign(href);
      return;
    }
    if (protocol !== 'https:' && protocol !== 'http:')
      throw new Error(`No program for ${protocol}`);
    // Asked for "noopener", a browser never says whether it opened anything.
    const opened = window.open(href, '_blank');
    if (opened) opened.opener = null;
    // Browsers keep a window closed that comes long after the press. The desktop shell hands links on.
    else if (!runtime.desktopBridge()) throw new Error('The browser opened no window');
  },
} satisfies ExternalLinks;
