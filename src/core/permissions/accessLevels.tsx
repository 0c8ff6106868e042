/*
 * Turns permission grants into one of three levels per resource and hands the level down the
 * component tree. The hooks read grants and active branch from the user store and look up the rule
 * in the table; a scope puts the result into a context, from which the controls below it learn
 * whether they are read-only.
 */
import { createContext, type ReactNode, use } from 'react';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { hasAnyPermission } from './grants';
import { type GrantMap, PERMISSIONS, type PermissionKey } from './permissionKeys';

export type AccessLevel = 'edit' | 'view' | 'hidden';

/**
 * The lists are alternatives: one granted key of a list is enough.
 */
type ResourceAccessRule = {
  view: readonly PermissionKey[];
  /** Any of these also lets the user see. */
  edit: readonly PermissionKey[];
};

/**
 * The satisfies check keeps the resource names literal, so that a misspelt one fails to compile. A
 * key may serve several resources: the key for editing products also opens modifiers and recipes,
 * while the key for modifiers alone does not open products.
 */
export const RESOURCE_ACCESS = {
  'catalog.product': { view: [PERMISSIONS.CATALOG_VIEW], edit: [PERMISSIONS.CATALOG_EDIT_PRODUCT] },
  'catalog.product.create': {
    view: [PERMISSIONS.CATALOG_VIEW],
    edit: [PERMISSIONS.CATALOG_CREATE_PRODUCT],
  },
  'catalog.product.delete': {
    view: [PERMISSIONS.CATALOG_VIEW],
    edit: [PERMISSIONS.CATALOG_DELETE_PRODUCT],
  },
  'catalog.pricing': {
    view: [PERMISSIONS.CATALOG_VIEW],
    edit: [PERMISSIONS.CATALOG_PRICING_MANAGE],
  },
  'catalog.modifier': {
    view: [PERMISSIONS.CATALOG_VIEW],
    edit: [PERMISSIONS.CATALOG_EDIT_PRODUCT, PERMISSIONS.CATALOG_MODIFIERS_MANAGE],
  },
  'catalog.recipe': {
    view: [PERMISSIONS.CATALOG_VIEW],
    edit: [PERMISSIONS.CATALOG_EDIT_PRODUCT, PERMISSIONS.CATALOG_RECIPES_MANAGE],
  },
  'catalog.composite': {
    view: [PERMISSIONS.CATALOG_VIEW],
    edit: [PERMISSIONS.CATALOG_EDIT_PRODUCT],
  },
  'catalog.taxRate': { view: [PERMISSIONS.CATALOG_VIEW], edit: [PERMISSIONS.BRANCH_SETTINGS_EDIT] },
  'settings.printers': {
    view: [PERMISSIONS.SETTINGS_PRINTERS_VIEW],
    edit: [PERMISSIONS.SETTINGS_PRINTERS_EDIT],
  },
  'settings.paymentMethods': {
    view: [PERMISSIONS.SETTINGS_PAYMENT_METHODS_VIEW],
    edit: [PERMISSIONS.SETTINGS_PAYMENT_METHODS_EDIT],
  },
  'settings.general': {
    view: [PERMISSIONS.BRANCH_VIEW],
    edit: [PERMISSIONS.SETTINGS_GENERAL_EDIT],
  },
  'settings.sequences': {
    view: [PERMISSIONS.BRANCH_VIEW],
    edit: [PERMISSIONS.SETTINGS_SEQUENCES_EDIT],
  },
  'settings.branch': { view: [PERMISSIONS.BRANCH_VIEW], edit: [PERMISSIONS.BRANCH_SETTINGS_EDIT] },
  'inventory.item': {
    view: [PERMISSIONS.INVENTORY_VIEW],
    edit: [PERMISSIONS.INVENTORY_ITEM_MANAGE],
  },
} as const satisfies Record<string, ResourceAccessRule>;

export type ResourceName = keyof typeof RESOURCE_ACCESS;

/**
 * While enforcement is off, a rule with at least one edit key resolves to edit, since no key is
 * refused then.
 */
export function resolveAccess(
  rule: ResourceAccessRule,
  grants: GrantMap,
  branchId?: string | null,
): AccessLevel {
  // Edit is asked first, so a user with an edit key but no view key still gets edit, not hidden.
  if (hasAnyPermission(grants, rule.edit, branchId)) return 'edit';
  return hasAnyPermission(grants, rule.view, branchId) ? 'view' : 'hidden';
}

/**
 * The selector returns a plain string, so a change in the store that leaves the level as it was
 * does not render the component again.
 */
export const useAccess = (resource: ResourceName) =>
  useCurrentUserStore((state) =>
    resolveAccess(RESOURCE_ACCESS[resource], state.permissions, state.activeBranchId),
  );

export const useCanEdit = (resource: ResourceName) => useAccess(resource) === 'edit';
/**
 * Controls outside any scope get this default and stay editable.
 */
export const AccessLevelContext = createContext<AccessLevel>('edit');

/** Makes the form controls inside it read-only for a user who may not change the resource. */
export function AccessScope({
  resource,
  children,
}: {
  resource: ResourceName;
  children: ReactNode;
}) {
  // The nearest scope wins: an inner one replaces the level of the outer one and does not combine
  // with it.
  return <AccessLevelContext value={useAccess(resource)}>{children}</AccessLevelContext>;
}

export const useAccessScope = () => use(AccessLevelContext);
/**
 * A hidden resource counts as read-only here; the scope still renders its children, so hiding them
 * is up to the caller.
 */
export const useIsReadOnly = () => useAccessScope() !== 'edit';
