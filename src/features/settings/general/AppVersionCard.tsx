/*
 * Shows the running version and the state of its update, with one button whose task depends on
 * that state. Once an update is 'pending' the button applies it and restarts the app; in the other
 * states, 'error' included, it looks for one. The status comes from useOta and not from the
 * button, so the card also follows a check or download that it did not start.
 */
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { appVersion } from '@/platform/appVersion';
import { checkNow, runningUpdateLabel, useOta } from '@/shell/updates/otaUpdates';
import { useApplyUpdate } from '@/shell/updates/useApplyUpdate';
import { Button, DetailCard, DetailRow, Text, TitledGroup } from '@/ui';

/**
 * Looked up by the status of useOta, so a status added there needs its label here.
 */
const STATUS_LABELS = {
  idle: 'Al día',
  checking: 'Buscando…',
  downloading: 'Descargando…',
  pending: 'Lista para aplicar',
  error: 'No se pudo consultar',
} as const;

/** Which app this is, and whether there is a newer one. */
export function AppVersionCard() {
  const status = useOta((ota) => ota.status);
  return (
    <TitledGroup title="Esta aplicación">
      <DetailCard>
        <DetailRow label="Versión" value={appVersion.name || '—'} />
        <DetailRow label="Actualización" value={runningUpdateLabel()} />
        <DetailRow label="Estado" value={STATUS_LABELS[status]} />
      </DetailCard>
      {status === 'pending' ? <ApplyUpdate /> : <CheckForUpdate />}
    </TitledGroup>
  );
}

/**
 * The restart would cut a sale short, so applying waits for a press and does not run when this
 * appears.
 */
function ApplyUpdate() {
  const { apply, isApplying } = useApplyUpdate();
  return (
    <>
      <Text variant="caption" tone="muted">
        Hay una versión nueva descargada. Se aplica al reiniciar la app; también podés aplicarla
        ahora si no estás a mitad de una venta.
      </Text>
      <Button title="Aplicar y reiniciar" loading={isApplying} onPress={apply} />
    </>
  );
}

function CheckForUpdate() {
  // Keeps the button loading while a check or download is under way, whoever started it; isRunning
  // below covers the press of this button itself.
  const isUnderWay = useOta(({ status }) => status === 'checking' || status === 'downloading');
  const { run, isRunning } = useOneAtATime();
  return (
    <Button
      title="Buscar actualización"
      variant="secondary"
      loading={isRunning || isUnderWay}
      onPress={() => void run(checkNow)}
    />
  );
}
