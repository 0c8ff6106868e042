/*
 * Searches the navigation tree by text. Each app is flattened into hits, one for itself and one
 * for each eligible item; each hit is scored against the normalised query, and those that match
 * are sorted and cut to the limit. The caller passes the apps, so what a user may not see must
 * have been filtered out before.
 */
import { plainText } from '../text/plainText';
import type { NavIconKey } from './navIconKeys';
import type { NavApp, NavItem, NavSection } from './navigationData';

/**
 * Carries what is needed to show a result and go to it, so that nobody has to look up the app
 * again.
 */
export type DestinationHit = {
  readonly to: string;
  readonly label: string;
  readonly appId: string;
  readonly appLabel: string;
  readonly appColor: string;
  readonly icon: NavIconKey;
  /** Empty for an app. */
  readonly sectionLabel: string;
  readonly isApp: boolean;
};

/** Finds apps and screens by any part of their name, best match first. */
export function searchDestinations(
  apps: readonly NavApp[],
  query: string,
  limit = 20,
  platform?: NavItem['platform'],
): DestinationHit[] {
  // Labels go through the same function in `scoreOf`; both sides must be normalised alike for
  // `CATALOGO` to find `Catálogo`.
  const wanted = plainText(query);
  // Every label contains an empty text, so a blank query would otherwise match everything.
  if (!wanted) return [];
  return apps
    .flatMap((app) => destinationsOf(app, platform))
    .map((hit) => ({ hit, score: scoreOf(hit, wanted) }))
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score || a.hit.label.localeCompare(b.hit.label))
    .slice(0, limit)
    .map(({ hit }) => hit);
}

/** The app itself stands for the item that shares its path. */
function destinationsOf(app: NavApp, platform: NavItem['platform']): DestinationHit[] {
  // The platform excludes an item only if both the caller and the item name one and they differ.
  // Without a platform from the caller, items of either kind are listed.
  const isListed = (item: NavItem) =>
    item.to !== app.basePath && (!platform || !item.platform || item.platform === platform);
  return [
    appHit(app),
    ...app.sections.flatMap((section) =>
      section.items.filter(isListed).map((item) => itemHit(app, section, item)),
    ),
  ];
}

const appHit = (app: NavApp): DestinationHit => ({
  to: app.basePath,
  label: app.label,
  appId: app.id,
  appLabel: app.label,
  appColor: app.color,
  icon: app.icon,
  sectionLabel: '',
  isApp: true,
});

/**
 * The spread brings in the app's id, label and colour; the fields after it must follow, because
 * they override the app's own values.
 */
const itemHit = (app: NavApp, section: NavSection, item: NavItem): DestinationHit => ({
  ...appHit(app),
  to: item.to,
  label: item.label,
  icon: item.icon,
  sectionLabel: section.label,
  isApp: false,
});

/**
 * The first rule that applies decides, so scores don't add up. For `caja`, `Caja Principal` gets
 * 80 for its start, whatever its section and app are called.
 */
function scoreOf(hit: DestinationHit, wanted: string): number {
  const label = plainText(hit.label);
  if (label === wanted) return 100;
  if (label.startsWith(wanted)) return 80;
  if (label.includes(wanted)) return 60;
  if (plainText(hit.sectionLabel).includes(wanted)) return 40;
  // An item can be found by the name of its app alone, but ranks below all other matches. Zero
  // means no match, and the caller drops such hits.
  return plainText(hit.appLabel).includes(wanted) ? 20 : 0;
}
