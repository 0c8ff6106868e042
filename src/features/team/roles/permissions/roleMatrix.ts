/*
 * Turns the permission catalog and a role's held permissions into the areas and groups that the
 * page draws. matrixEntries comes first: it places each permission in an area, marks how the role
 * has it, and sorts. matrixApps then filters by the search and splits the result by area and
 * group, relying on that order. Nothing here changes its input.
 */
import { impliedReadsFrom } from '@/core/permissions/impliedRead';
import {
  type PermissionActionType,
  permissionActionType,
  permissionLabel,
} from '@/core/permissions/permissionDictionary';
import { compareEs } from '@/core/text/collation';
import {
  appForPermission,
  moduleLabel,
  moduleOrder,
  type Permission,
  type PermissionApp,
  sortedApps,
} from '@/domain/people/permissions/permissionCatalog';

export type MatrixEntry = {
  perm: Permission;
  label: string;
  actionType: PermissionActionType;
  /** The role holds it itself. */
  checked: boolean;
  /** What else the role holds that includes it. */
  impliedByLabel?: string;
};

type MatrixGroup = { label: string; perms: MatrixEntry[] };

export type MatrixApp = {
  app: PermissionApp;
  groups: MatrixGroup[];
  activeCount: number;
  total: number;
  /** Somebody searches, and this is what they found. */
  matches: boolean;
};

type PlacedEntry = MatrixEntry & { app: PermissionApp };

/**
 * On for the role either way, held or included. Counts and switches use this, while `checked`
 * alone tells what the role holds itself.
 */
export const isActive = ({ checked, impliedByLabel }: MatrixEntry) =>
  checked || impliedByLabel !== undefined;

/** Everything that a role can be given, in the order in which its areas list it, and what it holds. */
export function matrixEntries(
  catalog: readonly Permission[],
  held: readonly Pick<Permission, 'id' | 'key'>[],
): PlacedEntry[] {
  const heldIds = new Set(held.map(({ id }) => id));
  // Maps a permission's key to the key of a held one that includes it.
  const reads: ReadonlyMap<string, string> = impliedReadsFrom(held.map(({ key }) => key));
  return catalog
    .flatMap((perm) => {
      // Permissions that belong to no area are dropped, so they are neither shown nor counted.
      const app = appForPermission(perm);
      if (!app) return [];
      const checked = heldIds.has(perm.id);
      // Looked up only for what is not held, so an entry never has both `checked` and an
      // impliedByLabel.
      const includedBy = checked ? undefined : reads.get(perm.key);
      return {
        app,
        perm,
        label: permissionLabel(perm),
        actionType: permissionActionType(perm.key),
        checked,
        ...(includedBy && { impliedByLabel: permissionLabel({ key: includedBy }) }),
      };
    })
    .sort(byPlace);
}

/**
 * Each comparison counts only if the one before gave 0: module order, then subapp, then key. A
 * missing module or subapp is compared as an empty text.
 */
const byPlace = ({ perm: a }: MatrixEntry, { perm: b }: MatrixEntry) =>
  moduleOrder(a.module ?? '') - moduleOrder(b.module ?? '') ||
  compareEs(a.subapp ?? '', b.subapp ?? '') ||
  compareEs(a.key, b.key);

/** The areas with what a search finds in them, by the labels and by the keys. */
export function matrixApps(entries: readonly PlacedEntry[], search: string): MatrixApp[] {
  // An empty term is contained in every text, so without a search all entries pass the filter.
  const term = search.trim().toLowerCase();
  const found = entries.filter(({ label, perm }) =>
    [label, perm.key].some((text) => text.toLowerCase().includes(term)),
  );
  return sortedApps().flatMap((app) => {
    // Compares by identity, so appForPermission must return the very objects that sortedApps
    // lists. Copies would leave the areas empty, and empty areas are left out.
    const listed = found.filter((entry) => entry.app === app);
    if (listed.length === 0) return [];
    return {
      app,
      groups: grouped(listed),
      activeCount: listed.filter(isActive).length,
      total: listed.length,
      matches: term !== '',
    };
  });
}

/**
 * The Map keeps the order in which labels first appear, so groups and their entries stay in the
 * sorted order.
 */
function grouped(entries: readonly MatrixEntry[]): MatrixGroup[] {
  const groups = new Map<string, MatrixEntry[]>();
  for (const entry of entries) {
    // An empty subapp falls back to the module's label as a missing one does, which `??` would not
    // do.
    const label = entry.perm.subapp || moduleLabel(entry.perm.module ?? '');
    groups.set(label, [...(groups.get(label) ?? []), entry]);
  }
  return [...groups].map(([label, perms]) => ({ label, perms }));
}
