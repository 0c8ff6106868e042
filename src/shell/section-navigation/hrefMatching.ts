import type { Href } from 'expo-router';
import { isAtOrUnder } from '@/core/navigation/phoneRoutes';

/** As it was written: a text keeps its query. */
export function hrefPathname(href: Href): string | null {
  const pathname = typeof href === 'string' ? href : href.pathname;
  return typeof pathname === 'string' ? pathname : null;
}

export function isRouteActive(path: string, href: Href): boolean {
  const route = hrefPathname(href);
  return route ? isAtOrUnder(path, route) : false;
}

/** The closest of several links to where the user is; -1 when none leads there. */
export function activeHrefIndex(path: string, hrefs: readonly Href[]): number {
  const lengths = hrefs.map((href) =>
    isRouteActive(path, href) ? (hrefPathname(href)?.length ?? 0) : 0,
  );
  const longest = Math.max(0, ...lengths);
  return longest > 0 ? lengths.indexOf(longest) : -1;
}

export const shouldNavigate = (path: string, href: Href) => hrefPathname(href) !== path;
