import { string } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';

const { useNotes, note } = createDeviceNotes({
  name: 'kova-branch-names',
  field: 'branchNames',
  value: string(),
});

export function noteBranchName(branchId: string, name: string) {
  if (useNotes.getState().branchNames[branchId] !== name) note(branchId, name);
}

export const knownBranchName = (branchId: string): string | undefined =>
  useNotes.getState().branchNames[branchId];

/** As far as anybody has seen on this device. */
export const hasOtherBranch = (branchId: string | null) =>
  Object.keys(useNotes.getState().branchNames).some((id) => id !== branchId);

/** Also of a branch where the present user doesn't work, once somebody has used this device there. */
export const useKnownBranchName = (branchId: string | null): string | undefined =>
  useNotes(({ branchNames }) => branchNames[branchId ?? '']);
