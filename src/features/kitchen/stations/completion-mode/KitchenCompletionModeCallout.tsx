/*
 * Shows a warning with one button that saves KITCHEN_COMPLETION_PATCH, or, for those who can't
 * edit, a text telling them whom to ask.
 */
import { useBranchSettingsPatch } from '@/domain/branches/useBranchSettingsPatch';
import { Callout } from '@/ui';
import { hasKitchenCompletionGap, KITCHEN_COMPLETION_PATCH } from './kitchenCompletion';

/** Warns while sales leave the kitchen's boards before they are cooked, and offers to change that. */
export function KitchenCompletionModeCallout({ startsFolded }: { startsFolded?: boolean }) {
  const { settings, canEdit, save, isSaving } = useBranchSettingsPatch();
  // Settings that haven't arrived count as no gap, so nothing flashes up while they load.
  // AUTO_UNLESS_IN_KITCHEN with kdsEnabled false still warns, since both values must match; MANUAL
  // never does.
  if (!hasKitchenCompletionGap(settings)) return null;
  return (
    <Callout
      variant="warning"
      startsFolded={startsFolded}
      title="Las ventas cobradas en caja no llegan a cocina"
      description={canEdit ? CHANGE_IT : ASK_FOR_IT}
      action={
        canEdit && !isSaving
          ? {
              label: 'Esperar a cocina antes de cerrar',
              // The button is gone while a save is running, so a second tap can't send the patch
              // again.
              onPress: () => void save(KITCHEN_COMPLETION_PATCH),
            }
          : undefined
      }
    />
  );
}

/**
 * Names the mode that the button sets, so it has to change along with KITCHEN_COMPLETION_PATCH.
 */
const CHANGE_IT =
  'La sucursal cierra la venta al cobrarla, así que sale de este tablero y de la pantalla de retiro antes de prepararse. Cambiá a «Auto, salvo que esté en cocina»: la venta se cierra sola cuando cocina marca todo listo.';
const ASK_FOR_IT =
  'La sucursal cierra la venta al cobrarla, así que sale de este tablero antes de prepararse. Pedile a un administrador que cambie el cierre de órdenes a «Auto, salvo que esté en cocina».';
