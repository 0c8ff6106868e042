/*
 * Draws the buttons at the foot of the setup. What the way on says, does and requires depends on
 * the step and comes from forwardButton; SetupFooter lays it out beside or above the way back and
 * locks it briefly after each move. The work itself is done by the methods of setup.
 */
import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { Button, SheetFooter, Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { space } from '@/ui/tokens';
import type { KitchenPrinterSetup } from './useKitchenPrinterSetup';

type SetupFooterProps = {
  setup: KitchenPrinterSetup;
  /** Whether people could see what waits to be printed. */
  isQueueKnown: boolean;
};

/** The way on and, after the first step, the way back. */
export function SetupFooter({ setup, isQueueKnown }: SetupFooterProps) {
  const { isLow } = useBreakpoint();
  // A second tap would save a step that nobody has seen.
  const hasJustMoved = useChangedJustNow(setup.step);
  // Null leaves the way on out altogether. Otherwise its disabled is overridden after the spread
  // below, which joins the step's own condition with the lock.
  const forward = forwardButton(setup, isQueueKnown);
  // Something is chosen, yet the button stays disabled for another reason, so the hint says where
  // to look.
  const isHeldBack = setup.step === 1 && setup.isChosen && !setup.canTest;
  return (
    <View style={styles.margins}>
      <SheetFooter>
        {isHeldBack ? (
          <Text variant="caption" tone="muted" style={styles.hint}>
            Falta revisar el aviso que está bajo la lista.
          </Text>
        ) : null}
        <View style={isLow ? styles.beside : styles.stacked}>
          {forward ? (
            <Button
              {...forward}
              disabled={forward.disabled || hasJustMoved}
              style={isLow && styles.half}
            />
          ) : null}
          {setup.step > 0 ? (
            <Button
              title="Volver al paso anterior"
              variant="ghost"
              size="md"
              disabled={setup.isBusy}
              style={isLow && styles.half}
              onPress={setup.goBack}
            />
          ) : null}
        </View>
      </SheetFooter>
    </View>
  );
}

function forwardButton(
  setup: KitchenPrinterSetup,
  isQueueKnown: boolean,
): ComponentProps<typeof Button> | null {
  switch (setup.step) {
    // A running scan disables the button without a spinner, which is kept for connecting.
    case 0:
      return {
        title: 'Conectar y continuar',
        disabled: !setup.device || !setup.canEdit || setup.isScanning,
        loading: setup.isBusy && !setup.isScanning,
        onPress: setup.connect,
      };
    case 1:
      return {
        title: 'Continuar a la prueba',
        disabled: !setup.canTest || setup.isError,
        onPress: () => setup.goOn(2),
      };
    // Until a test is sent there is nothing to confirm, so there is no button.
    case 2:
      return setup.isTestSent
        ? { title: 'Sí, salió correctamente', onPress: setup.confirmPaper }
        : null;
    // Both proofs are asked again, as a change elsewhere can void them after the test. The queue
    // matters only for automatic printing: with automatic off, an unknown queue doesn't hold up
    // the save.
    case 3:
      return {
        title: setup.automatic ? 'Guardar y activar impresión automática' : 'Guardar configuración',
        disabled: !setup.canTest || !setup.isOnPaper || (setup.automatic && !isQueueKnown),
        loading: setup.isBusy,
        onPress: setup.finish,
      };
  }
}

const styles = StyleSheet.create({
  margins: { paddingHorizontal: space.lg },
  hint: { textAlign: 'center' },
  stacked: { gap: space.sm },
  // A turned phone has no room for one above the other.
  beside: { flexDirection: 'row-reverse', alignItems: 'center', gap: space.sm },
  half: { flex: 1 },
});
