/*
 * Offers an optional update, using the verdict that AppUpdateGate also reads; a blocked version
 * gets the gate's screen instead.
 */
import { Callout } from '@/ui';
import { useAppUpdateGate } from './appRelease';
import { downloadHost } from './downloadHost';
import { openDownload } from './openDownload';

export function NewVersionCallout() {
  const { verdict, downloadUrl } = useAppUpdateGate();
  // A newer version without a download address shows nothing, as there would be nothing to open.
  if (verdict !== 'update-available' || !downloadUrl) return null;
  const host = downloadHost(downloadUrl);
  return (
    <Callout
      title="Hay una versión nueva de la app"
      description={`Descargala${host ? ` desde ${host}` : ''} e instalala encima de esta (no la desinstales): conservás tu sesión y las ventas guardadas en el equipo.`}
      action={{ label: 'Descargar', onPress: () => openDownload(downloadUrl) }}
    />
  );
}
