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
    window.open(href, '_blank', 'noopener');
  },
} satisfies ExternalLinks;
