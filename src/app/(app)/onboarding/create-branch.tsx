/*
 * Route entry that renders the create branch page without parameters.
 */
import { CreateBranchPage } from '@/features/branches/CreateBranchPage';

export default function CreateBranchRoute() {
  return <CreateBranchPage />;
}
