/*
 * Shows the branch selection page without a guard of its own.
 */
import { SelectBranchPage } from '@/features/account/branch-selection/SelectBranchPage';

export default function SelectBranch() {
  return <SelectBranchPage />;
}
