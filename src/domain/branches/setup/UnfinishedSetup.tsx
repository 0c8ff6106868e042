import { router } from 'expo-router';
import { View, type ViewStyle } from 'react-native';
import { useCanAt } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { Callout } from '@/ui';
import { useBranchSetupStatus } from './branchSetupQueries';
import { resolveProgress } from './branchSetupSteps';

type UnfinishedSetupProps = { branchId: string; style?: ViewStyle };

/** Leads back to the set-up of a branch that somebody closed before its end. */
export function UnfinishedSetup({ branchId, style }: UnfinishedSetupProps) {
  const maySetUp = useCanAt(branchId, PERMISSIONS.BRANCH_SETTINGS_EDIT);
  const { data: status } = useBranchSetupStatus(branchId, maySetUp);
  if (!maySetUp || !status || status.setupCompletedAt) return null;
  const { done, total } = resolveProgress(status);
  // Whoever did all of it elsewhere never pressed the wizard's last button, and needn't.
  if (done === total) return null;
  return (
    <View style={style}>
      <Callout
        variant="warning"
        title="Falta terminar de configurar esta sucursal"
        description={`${done} de ${total} pasos listos`}
        action={{
          label: 'Seguir configurando',
          onPress: () =>
            router.navigate({ pathname: '/(app)/onboarding/branch-setup', params: { branchId } }),
        }}
      />
    </View>
  );
}
