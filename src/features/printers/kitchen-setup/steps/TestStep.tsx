/*
 * Sends the test ticket and asks people to look at the paper. isTestSent says that the ticket was
 * sent, not that it can be read; that answer is recorded apart from this component, by
 * confirmPaper in the setup hook. While canTest is false the button is disabled and a notice sends
 * people back to the destination. After a first print the button stays available for repeating it.
 */
import { Button, Callout, Text } from '@/ui';
import { rollLabel } from '../../bluetooth/rollWidths';
import type { KitchenPrinterSetup } from '../useKitchenPrinterSetup';

export function TestStep({ setup }: { setup: KitchenPrinterSetup }) {
  const { device, cols, isTestSent, canTest, isBusy } = setup;
  return (
    <>
      <Text>{`${device?.name} · ${rollLabel(cols)}`}</Text>
      {canTest ? null : (
        <Callout
          variant="warning"
          title="Falta revisar el destino"
          description="La configuración de la sucursal cambió. Vuelve al paso anterior y confírmalo antes de imprimir la prueba."
        />
      )}
      <Button
        title={isTestSent ? 'Volver a imprimir la prueba' : 'Imprimir prueba'}
        variant={isTestSent ? 'secondary' : 'primary'}
        loading={isBusy}
        disabled={!canTest}
        onPress={setup.test}
      />
      {isTestSent ? (
        <Callout
          title="¿Salió correctamente en papel?"
          description="Enviar la prueba no confirma que haya salido. Revisa que el texto se lea completo antes de continuar."
        />
      ) : null}
      <Text variant="caption" tone="muted">
        Si no sale: revisa el rollo, la tapa y la conexión. Puedes volver al paso anterior para
        corregir el ancho.
      </Text>
    </>
  );
}
