import { useState } from 'react';
import { addToast } from '@/core/notices/addToast';
import { Callout } from '@/ui';
import { applyUpdate, useOta } from './otaUpdates';

export function OtaReadyCallout() {
  const isPending = useOta(({ status }) => status === 'pending');
  const [isApplying, setIsApplying] = useState(false);
  if (!isPending) return null;
  const apply = async () => {
    setIsApplying(true);
    try {
      await applyUpdate();
    } catch (error) {
      setIsApplying(false);
      addToast({
        color: 'danger',
        title: 'No se pudo aplicar la actualización',
        description: (error instanceof Error && error.message) || 'Cerrá y volvé a abrir la app.',
      });
    }
  };
  return (
    <Callout
      title="Hay una actualización de Kova lista"
      description="Se aplica sola la próxima vez que abras la app. Si no estás cobrando, podés aplicarla ahora: tarda unos segundos."
      action={isApplying ? undefined : { label: 'Actualizar ahora', onPress: () => void apply() }}
    />
  );
}
