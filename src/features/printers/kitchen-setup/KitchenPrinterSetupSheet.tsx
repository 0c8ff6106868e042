/*
 * Leads through the setup of a kitchen printer in a full-screen sheet, one step at a time. The
 * setup hook holds the step, the choices and the error, and the queue hook holds what waits to be
 * printed. Both are called here and handed down, so the step bodies, the footer and the queue
 * review work on the same state.
 */
import { StyleSheet, View } from 'react-native';
import { Callout, FormSheet, Text } from '@/ui';
import { radius, space } from '@/ui/tokens';
import { KitchenSetupQueueReview } from './KitchenSetupQueueReview';
import { SetupFooter } from './SetupFooter';
import { ConnectStep } from './steps/ConnectStep';
import { DestinationStep } from './steps/DestinationStep';
import { SaveStep } from './steps/SaveStep';
import { TestStep } from './steps/TestStep';
import { useKitchenPrinterSetup } from './useKitchenPrinterSetup';
import { useKitchenSetupQueue } from './useKitchenSetupQueue';

/**
 * Indexed by setup.step, from 0 to 3, and its length gives the total in "Paso 1 de 4". A step
 * added here also needs its body in the sheet and its case in SetupFooter.
 */
const STEPS = [
  { title: 'Conecta tu impresora', text: 'Enciéndela y acércala a este teléfono.' },
  {
    title: 'Elige qué va a imprimir',
    text: 'Confirma a qué impresora de tu negocio corresponde.',
  },
  {
    title: 'Hagamos una prueba',
    text: 'Primero comprobamos el papel. No imprimiremos pedidos reales.',
  },
  { title: 'Todo listo para guardar', text: 'Elige cómo quieres usar este teléfono.' },
] as const;

/** Makes this device print the kitchen tickets of the branch, one step after the other. */
export function KitchenPrinterSetupSheet({ onClose }: { onClose: () => void }) {
  // The hook gets the plain onClose for a save that succeeds; closing by hand goes through
  // mayLeave below.
  const setup = useKitchenPrinterSetup(onClose);
  const queue = useKitchenSetupQueue();
  const { step, error } = setup;
  const { title, text } = STEPS[step];
  // The scroll key joins step and error, so "1 null" changes with a new step as well as with a new
  // error. The same error twice in a row leaves it as it is.
  return (
    <FormSheet
      fullScreen
      title="Configurar comandas"
      description={`Paso ${step + 1} de ${STEPS.length}`}
      onClose={() => setup.mayLeave && onClose()}
      scrollResetKey={`${step} ${error}`}
      footer={<SetupFooter setup={setup} isQueueKnown={!queue.isLoading && !queue.isError} />}
      sheets={<KitchenSetupQueueReview queue={queue} />}
    >
      <View style={styles.panel}>
        <Text variant="subtitle" role="heading">
          {title}
        </Text>
        <Text tone="muted">{text}</Text>
      </View>
      {setup.canEdit ? null : (
        <Callout
          variant="warning"
          title="Necesitas permiso para configurar"
          description="Pide a un administrador que configure la impresión de este teléfono."
        />
      )}
      {error ? (
        <Callout
          role="alert"
          variant="danger"
          title="No pudimos completar este paso"
          description={error}
        />
      ) : null}
      {step === 0 ? <ConnectStep setup={setup} /> : null}
      {step === 1 ? <DestinationStep setup={setup} /> : null}
      {step === 2 ? <TestStep setup={setup} /> : null}
      {step === 3 ? <SaveStep setup={setup} queue={queue} /> : null}
    </FormSheet>
  );
}

const styles = StyleSheet.create({
  panel: {
    gap: space.xs,
    padding: space.lg,
    borderRadius: radius.lg,
    backgroundColor: 'rgba(255,255,255,0.05)',
  },
});
