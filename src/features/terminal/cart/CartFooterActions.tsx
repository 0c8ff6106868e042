/*
 * Draws the buttons under the cart, in one of three layouts. A reason not to charge is looked at
 * first and takes the charge button away in both steps; otherwise the lines lead on to the
 * details, and the details to the charge. Saving, charging and changing steps are left to the
 * parent's callbacks, while emptying the cart is confirmed and done from here.
 */
import Trash2 from 'lucide-react-native/icons/trash-2';
import { StyleSheet, View } from 'react-native';
import { useOfflineStatus } from '@/core/device/useOfflineStatus';
import { formatCLP } from '@/core/money/money';
import { useOrderBaseTotals } from '@/domain/sales/cart/useOrderBaseTotals';
import { cancelledWithCart } from '@/domain/sales/checkout/given-up/cancelledWithCart';
import { emptyCart } from '@/domain/sales/checkout/given-up/giveUpCart';
import { useLoweredTotal } from '@/domain/sales/checkout/on-screen/loweredTotal';
import { ChargedByOthers } from '@/domain/sales/payments/blocks/ChargedByOthers';
import { useChargedByOthers } from '@/domain/sales/payments/useChargedByOthers';
import { Button, confirmDestructive, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { useJoinedAccount } from './useJoinedAccount';

/**
 * The service refuses a charge beside that account, and the guests' money would be on the counter by then. Without a
 * network it is sold, and finds its place later.
 */
const CHARGED_WITH_ACCOUNT = 'Se cobra con la cuenta de la mesa';

type CartFooterActionsProps = {
  step: 'items' | 'details';
  isEmpty: boolean;
  isModeChosen: boolean;
  /** The totals are out of sight. */
  showsTotal: boolean;
  onGoToDetails: () => void;
  /** Charging waits for the dining mode, saving doesn't. */
  onNeedMode: () => void;
  onCharge: () => void;
  onSave: () => void;
};

/**
 * While the lines are shown, an amount goes on the main button only if showsTotal is set and the
 * cart has something in it. The charge button carries it whenever the mode is chosen.
 */
export function CartFooterActions({
  step,
  isEmpty,
  isModeChosen,
  showsTotal,
  onGoToDetails,
  onNeedMode,
  onCharge,
  onSave,
}: CartFooterActionsProps) {
  const { total: ofCart } = useOrderBaseTotals();
  // A lowered total of 0 counts as well: with 5000 in the cart the button says 0, where || would
  // bring back the 5000.
  const total = useLoweredTotal().lowered ?? ofCart;
  const others = useChargedByOthers();
  const joinsAccount = useJoinedAccount() !== undefined;
  const { isOnline } = useOfflineStatus();
  // A charge by others wins over the table's account and holds without a network too. The account
  // blocks only while online; offline this is null and the usual buttons appear.
  const whyNotCharged = others ?? (joinsAccount && isOnline ? CHARGED_WITH_ACCOUNT : null);
  // Saving becomes the main action here. In the first step the details can still be reached,
  // through a secondary button, and the reason itself is told only once people are there.
  if (whyNotCharged) {
    return (
      <>
        {step === 'items' ? null : <ChargedByOthers others={whyNotCharged} />}
        <View style={styles.row}>
          {step === 'items' && !isEmpty ? <EmptyCartButton /> : null}
          {step === 'items' ? (
            <Button
              title="Continuar"
              variant="secondary"
              fullWidth={false}
              disabled={isEmpty}
              onPress={onGoToDetails}
            />
          ) : null}
          <Button
            title={showsTotal && !isEmpty ? `Guardar · ${formatCLP(total)}` : 'Guardar'}
            disabled={isEmpty}
            style={styles.main}
            onPress={onSave}
          />
        </View>
      </>
    );
  }
  // An empty cart can be neither saved nor taken to the details, and has no button to empty it.
  if (step === 'items') {
    return (
      <View style={styles.row}>
        {isEmpty ? null : <EmptyCartButton />}
        <SaveButton disabled={isEmpty} onPress={onSave} />
        <Button
          title={showsTotal && !isEmpty ? `Continuar · ${formatCLP(total)}` : 'Continuar'}
          disabled={isEmpty}
          style={styles.main}
          onPress={onGoToDetails}
        />
      </View>
    );
  }
  // Without a mode the main button stays pressable, so that a press can point to what is missing
  // instead of doing nothing.
  return (
    <View style={styles.row}>
      <Button title="Guardar" variant="secondary" fullWidth={false} onPress={onSave} />
      <Button
        title={isModeChosen ? `Cobrar · ${formatCLP(total)}` : 'Elegí el modo'}
        style={styles.main}
        onPress={isModeChosen ? onCharge : onNeedMode}
      />
    </View>
  );
}

/**
 * One tap only opens the question; emptyCart runs once that has been confirmed. The icon has no
 * text, so the label is what a screen reader says.
 */
const EmptyCartButton = () => (
  <Pressable
    role="button"
    aria-label="Vaciar la orden"
    onPress={() =>
      confirmDestructive({
        title: '¿Vaciar la orden?',
        message: cancelledWithCart('Se quitarán todos los productos de esta venta.'),
        confirmLabel: 'Vaciar orden',
        cancelLabel: 'Cancelar',
        onConfirm: emptyCart,
      })
    }
    style={({ pressed }) => [styles.side, styles.empty, pressed && styles.pressed]}
  >
    <Trash2 size={20} color={colors.danger} />
  </Pressable>
);

/**
 * A smaller button than the main one beside it. It fades while disabled, and aria-disabled tells
 * assistive technology the same.
 */
const SaveButton = ({ disabled, onPress }: { disabled: boolean; onPress: () => void }) => (
  <Pressable
    role="button"
    disabled={disabled}
    aria-disabled={disabled}
    onPress={onPress}
    style={({ pressed }) => [styles.side, disabled && styles.off, pressed && styles.pressed]}
  >
    <Text style={styles.save}>Guardar</Text>
  </Pressable>
);

/**
 * The side buttons keep at least 52 by 52 to be easy to hit, and main takes the width that they
 * leave in the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.sm },
  main: { flex: 1 },
  side: {
    minWidth: 52,
    minHeight: 52,
    paddingHorizontal: space.md,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
  },
  empty: { backgroundColor: withAlpha(colors.danger, 0.14) },
  save: { fontWeight: font.weight.bold, color: colors.warning },
  off: { opacity: 0.4 },
  pressed: { opacity: 0.7 },
});
