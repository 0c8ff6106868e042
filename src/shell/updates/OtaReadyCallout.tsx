/*
 * Announces an update that is pending and lets the user apply it now instead of at the next start.
 */
import { Callout } from '@/ui';
import { useOta } from './otaUpdates';
import { useApplyUpdate } from './useApplyUpdate';

export function OtaReadyCallout() {
  const isPending = useOta(({ status }) => status === 'pending');
  const { apply, isApplying } = useApplyUpdate();
  if (!isPending) return null;
  // The action is withdrawn while applying, so it can't be pressed twice.
  return (
    <Callout
      title="Hay una actualización de Kova lista"
      description="Se aplica sola la próxima vez que abras la app. Si no estás cobrando, podés aplicarla ahora: tarda unos segundos."
      action={isApplying ? undefined : { label: 'Actualizar ahora', onPress: apply }}
    />
  );
}
