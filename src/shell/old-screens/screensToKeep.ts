import { NAVIGATION_DATA } from '@/core/navigation/navigationData';
import { appForMobilePath } from '@/core/navigation/phoneRoutes';

type StackEntry = { readonly key: string; readonly name: string };

const appOf = ({ name }: StackEntry) => appForMobilePath(NAVIGATION_DATA, `/${name}`)?.id;

/** Those of the apps used last, those that belong to none, and whatever somebody has typed into. */
export function screensToKeep<Entry extends StackEntry>(
  entries: readonly Entry[],
  typedInto: ReadonlySet<string>,
  appCount: number,
): Entry[] {
  const apps = new Set(entries.map(appOf).reverse());
  apps.delete(undefined);
  const lastApps = [...apps].slice(0, appCount);
  return entries.filter((entry) => {
    const app = appOf(entry);
    return !app || lastApps.includes(app) || typedInto.has(entry.key);
  });
}
