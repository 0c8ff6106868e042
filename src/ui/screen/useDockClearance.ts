import { useCoveredByNotices } from '../toast/toastFloor';
import { DOCK_CLEARANCE } from './contentSpace';

/** The room that a list's end needs to scroll clear of the dock, and of the notices that stay above it. */
export const useDockClearance = () => DOCK_CLEARANCE + useCoveredByNotices();
