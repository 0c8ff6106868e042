/*
 * Opens branch setup from address parameters, returning to the app's index without a branchId.
 */
import { Redirect, useLocalSearchParams } from 'expo-router';
import { BranchSetupPage } from '@/features/branch-setup/BranchSetupPage';

type Parameters = { branchId?: string; step?: string; first?: string };

export default function BranchSetupRoute() {
  const { branchId, step, first } = useLocalSearchParams<Parameters>();
  if (!branchId) return <Redirect href="/(app)" />;
  return (
    <BranchSetupPage
      key={branchId}
      branchId={branchId}
      initialStep={step}
      isFirst={first === '1'}
    />
  );
}
