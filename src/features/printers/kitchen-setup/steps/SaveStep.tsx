/*
 * Shows whether the test on paper still holds, takes the choice about automatic printing and opens
 * the review of the branch's pending jobs. The switch only changes state in the setup hook; the
 * save writes it to the device as its last action. Setup and queue arrive as separate objects, so
 * a queue that fails to load replaces the review button with a retry and leaves the rest of the
 * step usable.
 */
import { batterySettings } from '@/platform/batterySettings';
import { Button, Callout, SwitchRow, Text } from '@/ui';
import type { KitchenPrinterSetup } from '../useKitchenPrinterSetup';
import type { KitchenSetupQueue } from '../useKitchenSetupQueue';

type SaveStepProps = { setup: KitchenPrinterSetup; queue: KitchenSetupQueue };

/**
 * isOnPaper can turn false after the test was confirmed, for instance when the branch's
 * configuration changes while this step is open. The warning then sends people one step back,
 * because finish returns without saving in that state. The total is 0 until the queue has loaded,
 * which is why the button shows a different title while loading and stays disabled when nothing is
 * pending.
 */
export function SaveStep({ setup, queue }: SaveStepProps) {
  const { automatic, isBusy } = setup;
  return (
    <>
      {setup.isOnPaper ? (
        <Text>{`Prueba confirmada · ${setup.device?.name}`}</Text>
      ) : (
        <Callout
          variant="warning"
          title="Hay que repetir la prueba"
          description="La configuración cambió después de la última. Vuelve al paso anterior e imprímela de nuevo."
        />
      )}
      <SwitchRow
        label="Imprimir automáticamente en este teléfono"
        hint="Al activarlo, este teléfono recibirá los trabajos pendientes de las impresoras que tenga vinculadas."
        value={automatic}
        disabled={isBusy}
        onValueChange={setup.setAutomatic}
      />
      {queue.isError ? (
        <Callout
          variant="warning"
          title="No pudimos revisar los pendientes"
          description="Puedes guardar con la impresión automática apagada, o volver a consultar antes de activarla."
          action={{ label: 'Volver a consultar', onPress: queue.reload }}
        />
      ) : (
        <Button
          title={
            queue.isLoading
              ? 'Consultando trabajos pendientes…'
              : `Revisar pendientes de la sucursal (${queue.total})`
          }
          variant="secondary"
          disabled={isBusy || queue.isLoading || queue.total === 0}
          onPress={() => queue.setOpen(true)}
        />
      )}
      {batterySettings ? (
        <Callout
          title="Para un Android fijo"
          description="Déjalo conectado a la corriente y excluye Kova de la optimización de batería. El funcionamiento en segundo plano depende de los permisos y del sistema del equipo."
          action={{
            label: 'Abrir ajustes de batería',
            // The promise is dropped: this step neither waits for the settings to open nor shows
            // an outcome.
            onPress: () => void batterySettings?.open(),
          }}
        />
      ) : null}
      {automatic ? (
        <Callout
          variant="warning"
          title="La cola existente también puede imprimirse"
          description="Al guardar y activar, se procesarán los trabajos pendientes de las impresoras vinculadas. Revisa la cola antes de activar si hay pedidos antiguos. Esta prueba no marca ningún pedido como impreso."
        />
      ) : (
        <Callout
          variant="warning"
          title="Las comandas de otros equipos no saldrán aquí"
          description="Podrás imprimir manualmente y activar la impresión automática más adelante."
        />
      )}
    </>
  );
}
