import type { KdsScreen } from './types';

/** The stations that a branch can open. */
export const activeBranchScreens = (screens: readonly KdsScreen[], branchId: string) =>
  screens.filter(
    ({ isActive, locationId }) => isActive && (locationId === branchId || locationId == null),
  );
