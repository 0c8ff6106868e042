/*
 * Keeps the signed-in user, their grants, the active branch and the business settings in one
 * persisted store, with small hooks that each select one value. A login enters through setUser,
 * and clearUser returns to the signed-out values after the registered hooks have run. Both writing
 * to the device and reading from it pass through pickState, which drops everything that is not
 * session data. A session ended by the service is only a flag beside the user, and it is not
 * persisted.
 */
import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { persistedRecord } from '@/core/device/persistStorage';
import type { GrantMap } from '@/core/permissions/permissionKeys';
import { TIMEZONE } from '../config/constants';
import { runClearUserHooks } from './clearUserHooks';
import type { BusinessSession, BusinessSettings, CurrentUser, User } from './types';

type Presence = {
  /**
   * The service has ended the session while the person was typing. What they have on the screen waits until
   * they sign in again.
   */
  isSessionOver: boolean;
};

type CurrentUserOperations = {
  /** Leaves the active branch as it is. */
  setUser: (user: User, permissions: GrantMap, settings?: BusinessSettings) => void;
  setActiveBranch: (branchId: string | null) => void;
  markPasswordSet: () => void;
  suspendUser: () => void;
  clearUser: () => void;
};

/**
 * Serves as the initial state, as the state after signing out, and as the source of defaults for
 * settings that are absent.
 */
const SIGNED_OUT: CurrentUser = {
  user: null,
  permissions: {},
  activeBranchId: null,
  inventoryMode: null,
  purchaseOrderApprovalRequired: false,
  taxRate: 0,
  taxMode: 'INCLUSIVE',
  branchTaxModes: {},
  timeZone: TIMEZONE,
};

export const useCurrentUserStore = create<CurrentUser & Presence & CurrentUserOperations>()(
  persist(
    (set) => ({
      ...SIGNED_OUT,
      isSessionOver: false,
      // Settings are replaced as a whole: one that is left out returns to its default and does not
      // keep its earlier value. Signing in also lifts the mark of an ended session.
      setUser: (user, permissions, settings = {}) =>
        set({ user, permissions, isSessionOver: false, ...completeSettings(settings) }),
      setActiveBranch: (activeBranchId) => set({ activeBranchId }),
      // Without a user it returns the same state object, so nothing changes and no subscriber is
      // called.
      markPasswordSet: () =>
        set((state) => (state.user ? { user: { ...state.user, hasPassword: true } } : state)),
      // User, grants and branch stay in place, so the screens keep what they show.
      suspendUser: () => set({ isSessionOver: true }),
      clearUser() {
        // The hooks run first and can still read the user who is leaving. If one throws, the hooks
        // after it are skipped and the error reaches the caller, but the user is cleared all the
        // same.
        try {
          runClearUserHooks();
        } finally {
          set({ ...SIGNED_OUT, isSessionOver: false });
        }
      },
    }),
    {
      name: 'kova-current-user',
      storage: persistedRecord('session', readStoredUser),
      partialize: (state) => pickState(state),
    },
  ),
);

export const useCurrentUser = () => useCurrentUserStore((state) => state.user);

export const useCurrentBranchId = () => useCurrentUserStore((state) => state.activeBranchId);

export const useIsSessionOver = () => useCurrentUserStore((state) => state.isSessionOver);

/** Not while a session that the service has ended waits for its person. */
export function isSignedIn(): boolean {
  const { user, isSessionOver } = useCurrentUserStore.getState();
  return user !== null && !isSessionOver;
}

/**
 * Stays true while an ended session waits for its person, unlike isSignedIn.
 */
export const useIsAuthenticated = () => useCurrentUserStore((state) => state.user !== null);

export function hydrateUserFromLogin({ user, effectivePermissions, ...settings }: BusinessSession) {
  useCurrentUserStore.getState().setUser(user, effectivePermissions, settings);
}

/**
 * Only null and undefined fall back to a default; a taxRate of 0 or an approval setting of false
 * is kept.
 */
function completeSettings(settings: BusinessSettings) {
  const defaults = SIGNED_OUT;
  return {
    inventoryMode: settings.inventoryMode ?? defaults.inventoryMode,
    purchaseOrderApprovalRequired:
      settings.purchaseOrderApprovalRequired ?? defaults.purchaseOrderApprovalRequired,
    taxRate: settings.taxRate ?? defaults.taxRate,
    taxMode: settings.taxMode ?? defaults.taxMode,
    branchTaxModes: settings.branchTaxModes ?? defaults.branchTaxModes,
    timeZone: settings.timeZone ?? defaults.timeZone,
  };
}

/**
 * When the whole store is passed in, the rest also holds its functions and isSessionOver. They are
 * dropped because completeSettings copies named fields only.
 */
function pickState({ user, permissions, activeBranchId, ...settings }: CurrentUser): CurrentUser {
  return { user, permissions, activeBranchId, ...completeSettings(settings) };
}

/** A record without a readable user or grants counts as missing: the app then starts signed out. */
function readStoredUser(stored: unknown): CurrentUser | null {
  if (!isRecord(stored) || !isRecord(stored.permissions)) return null;
  const { user } = stored;
  // A stored null is a valid signed-out record, while a record that lacks the user field
  // altogether is refused.
  if (user !== null && (!isRecord(user) || typeof user.id !== 'string')) return null;
  // The signed-out values lie underneath, so a record without an active branch, for instance, gets
  // null there.
  return pickState({ ...SIGNED_OUT, ...stored });
}

/**
 * typeof also answers 'object' for null and for arrays, so both are excluded by hand.
 */
const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
