/*
 * Decides which apps, sections and items a user may see, and where that user lands.
 * `isGateAllowed` judges a single gate and is also used for dock actions; `filterNavigation`
 * applies it to apps and then to their items. The hook and `resolveLanding` both go through
 * `visibleNavigation`, which remembers its last result in a module variable. This way the frame
 * and the landing path work from the same list.
 */
import {
  hasAnyPermission,
  hasPermission,
  isPermissionEnforcementEnabled,
} from '@/core/permissions/grants';
import type { GrantMap } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { CurrentUser } from '@/core/session/types';
import { NAVIGATION_DATA, type NavApp, type NavGate } from './navigationData';

/**
 * Branch and mode may be missing. A missing mode passes every gate, while a missing branch is left
 * to the permission checks.
 */
export type NavGateContext = {
  readonly perms: GrantMap;
  readonly branchId?: string | null;
  readonly inventoryMode?: string | null;
};

/**
 * Conditions are joined by "and", so a gate without any lets everybody through.
 */
export function isGateAllowed(gate: NavGate, context: NavGateContext): boolean {
  const { perms, branchId, inventoryMode } = context;
  if (gate.permission && !hasPermission(perms, gate.permission, branchId)) return false;
  if (gate.anyOf && !hasAnyPermission(perms, gate.anyOf, branchId)) return false;
  // For a gate that requires `DISTRIBUTED`, `CENTRALIZED` fails, while `DISTRIBUTED` and an
  // unknown mode pass.
  return !gate.requiresMode || !inventoryMode || gate.requiresMode === inventoryMode;
}

/** Looks at grants only: whoever lists items drops those of the other platform. */
export function filterNavigation(
  apps: readonly NavApp[],
  perms: GrantMap,
  branchId?: string | null,
  inventoryMode?: string | null,
): readonly NavApp[] {
  const context = { perms, branchId, inventoryMode };
  // The app's own gate comes first, so an item never opens an app that is closed. Apps are copied
  // before their sections are replaced, which leaves the shared navigation data untouched.
  return apps
    .filter((app) => isGateAllowed(app, context))
    .map((app) => ({ ...app, sections: allowedSections(app, context) }))
    .filter((app) => app.sections.length > 0);
}

/**
 * Sections have no gate: one disappears when none of its items is left.
 */
const allowedSections = (app: NavApp, context: NavGateContext) =>
  app.sections
    .map((section) => ({
      ...section,
      items: section.items.filter((item) => isGateAllowed(item, context)),
    }))
    .filter((section) => section.items.length > 0);

type NavigationOwner = Pick<CurrentUser, 'permissions' | 'activeBranchId' | 'inventoryMode'>;

/**
 * Just the latest result, as there is one signed-in user at a time. The enforcement switch is part
 * of the key because it lies outside the user store, and flipping it changes the result for the
 * same owner.
 */
let last: { owner: NavigationOwner; isEnforced: boolean; apps: readonly NavApp[] } | undefined;

/**
 * What the signed-in user may see. It stays the same list until that changes, because the whole
 * frame depends on its identity and every renewed session brings an equal but new grant map.
 */
function visibleNavigation(owner: NavigationOwner): readonly NavApp[] {
  const isEnforced = isPermissionEnforcementEnabled();
  // The store calls the selector again on each of its changes, even for fields that don't matter
  // here. This comparison spares the filtering in those cases.
  if (last && last.isEnforced === isEnforced && isSameOwner(last.owner, owner)) return last.apps;
  const { permissions, activeBranchId, inventoryMode } = owner;
  const filtered = filterNavigation(NAVIGATION_DATA, permissions, activeBranchId, inventoryMode);
  // Paths are enough to compare: all else in the list comes from constant data. If they match, the
  // older list is returned, so that its identity survives a renewed session.
  const apps = last && pathsOf(last.apps) === pathsOf(filtered) ? last.apps : filtered;
  // The new owner is remembered even when the old list stays, so the next call with the same grant
  // map takes the short way.
  last = { owner, isEnforced, apps };
  return apps;
}

/**
 * Compares grants by identity, which is cheap; an equal but new map is caught later by comparing
 * paths.
 */
const isSameOwner = (a: NavigationOwner, b: NavigationOwner) =>
  a.permissions === b.permissions &&
  a.activeBranchId === b.activeBranchId &&
  a.inventoryMode === b.inventoryMode;

const pathsOf = (apps: readonly NavApp[]) =>
  apps
    .flatMap((app) => app.sections.flatMap((section) => section.items.map((item) => item.to)))
    .join();

/**
 * The selector has to return a stable list: a fresh array per call would look like a change each
 * time.
 */
export const useFilteredNavigationData = () => useCurrentUserStore(visibleNavigation);

/** The canonical path on which a signed-in user lands. */
export function resolveLanding({
  superAdminTo = '/platform/dashboard',
  noBranchTo = '/auth/select-branch',
  fallbackTo = '/mi-cuenta',
} = {}): string {
  const owner = useCurrentUserStore.getState();
  if (owner.user?.userType === 'SUPER_ADMIN') return superAdminTo;
  if (!owner.activeBranchId) return noBranchTo;
  // Filtering leaves no empty app or section, so the fallback applies when the list has no app at
  // all.
  return visibleNavigation(owner)[0]?.sections[0]?.items[0]?.to ?? fallbackTo;
}
