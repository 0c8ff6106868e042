import { router } from 'expo-router';
import { useCanAt } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { Callout } from '@/ui';
import { useBranchSetupStatus } from './branchSetupQueries';

/**
 * For whoever is about to sell in a branch whose set-up was closed before its taxes. Who has finished it without a rate
 * wants none.
 */
export function SalesWithoutTax({ branchId }: { branchId: string }) {
  const maySetUp = useCanAt(branchId, PERMISSIONS.BRANCH_SETTINGS_EDIT);
  const { data: status } = useBranchSetupStatus(branchId, maySetUp);
  if (!maySetUp || !status || status.setupCompletedAt || status.tax.hasDefaultRate) return null;
  return (
    <Callout
      variant="warning"
      title="Tus ventas van a salir SIN IVA"
      description="Todavía no configuraste los impuestos, y las boletas saldrían con 0%."
      action={{
        label: 'Configurar el IVA',
        onPress: () =>
          router.navigate({
            pathname: '/(app)/onboarding/branch-setup',
            params: { branchId, step: 'tax' },
          }),
      }}
    />
  );
}
