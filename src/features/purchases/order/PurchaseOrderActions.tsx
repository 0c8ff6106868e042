/*
 * Offers the steps an order can take next: approve, send, receive and cancel. Each button needs
 * both the right, from `usePurchaseOrderActions`, and a status that allows the step. Sending has a
 * second half, which hands the order's link to the supplier through a chat; if the user has moved
 * on by then, a notice offers it instead. When the message can't be opened or shared, its text is
 * shown for copying.
 */
import Ban from 'lucide-react-native/icons/ban';
import Send from 'lucide-react-native/icons/send';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { addToast } from '@/core/notices/addToast';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import type { PurchaseOrder } from '@/domain/stock/purchases/types';
import { Button, Callout, CodeBox, confirmDestructive } from '@/ui';
import { watchScreen } from '@/ui/overlay/layers';
import { colors, space } from '@/ui/tokens';
import { canCancelStatus, canReceiveStatus, canSendStatus } from './purchaseOrderSteps';
import { ReceivePurchaseOrderSheet } from './ReceivePurchaseOrderSheet';
import { usePoShare } from './usePoShare';
import { usePurchaseOrderActions } from './usePurchaseOrderActions';

/** The next steps of an order, as far as its status and the rights of whoever looks at it go. */
export function PurchaseOrderActions({ order }: { order: PurchaseOrder }) {
  const { status, poNumber } = order;
  const { canApprove, canManage, canReceive, ...actions } = usePurchaseOrderActions(order.id);
  const { share, unsentText } = usePoShare(order);
  const [isReceiving, setReceiving] = useState(false);
  // Each step puts the button of the next one in the same place.
  const hasNewStep = useChangedJustNow(status);
  // A sent order can be sent again; the button then says so and steps back to the secondary look.
  const isSent = status === 'SENT';

  async function sendAndShare() {
    // Taken before the wait, so that afterwards it can tell whether the user is still where they
    // tapped.
    const hasGoneOn = watchScreen();
    const sent = await actions.send();
    // Nothing was sent, so there is no link to pass on and no chat to open.
    if (!sent) return;
    // `share` comes from the render in which the button was tapped, with the order as it was
    // before sending. The token is therefore handed over from the answer.
    const openChat = () => share(sent.publicToken ?? undefined);
    if (!hasGoneOn()) return openChat();
    // The chat would cover what people do by now, such as a sale.
    addToast({
      title: `Falta mandar la orden ${poNumber}`,
      description: 'El link para el proveedor ya está listo.',
      color: 'warning',
      timeout: 0,
      action: { label: 'Mandar', onPress: () => void openChat() },
    });
  }

  // Send, receive and cancel are disabled for a moment after the status changes, so a double tap
  // on one step doesn't trigger the one that takes its place. The receiving sheet is mounted only
  // while open, so it starts afresh each time. Its being open depends on `isReceiving` alone: a
  // status change in the meantime removes the button but not the sheet.
  return (
    <View style={styles.actions}>
      {unsentText ? (
        <Callout
          role="alert"
          variant="danger"
          title="El mensaje no salió"
          description="No se pudo abrir WhatsApp ni compartirlo. Copialo y mandáselo al proveedor:"
        >
          <CodeBox text={unsentText} />
        </Callout>
      ) : null}
      {canApprove && status === 'DRAFT' ? (
        <Button
          title="Aprobar orden"
          loading={actions.isPending}
          onPress={() => void actions.approve()}
        />
      ) : null}
      {canManage && canSendStatus.has(status) ? (
        <Button
          title={isSent ? 'Reenviar al proveedor' : 'Enviar al proveedor'}
          variant={isSent ? 'secondary' : 'primary'}
          leading={<Send size={18} color={isSent ? colors.text : colors.onAccent} />}
          loading={actions.isPending}
          disabled={hasNewStep}
          onPress={() => void sendAndShare()}
        />
      ) : null}
      {canReceive && canReceiveStatus.has(status) ? (
        <Button
          title="Recibir mercadería"
          variant="secondary"
          disabled={hasNewStep}
          onPress={() => setReceiving(true)}
        />
      ) : null}
      {canManage && canCancelStatus.has(status) ? (
        <Button
          title="Anular orden"
          variant="dangerText"
          leading={<Ban size={18} color={colors.danger} />}
          disabled={hasNewStep || actions.isPending}
          onPress={() =>
            confirmDestructive({
              title: 'Anular la orden',
              message: `Se anula la orden ${poNumber}. Si ya se la mandaste al proveedor, avisale: el link que tiene deja de servir.`,
              confirmLabel: 'Anular',
              // Runs only after the confirmation, since cancelling also ends the link the supplier
              // already has.
              onConfirm: () => void actions.cancel(),
            })
          }
        />
      ) : null}
      {isReceiving ? (
        <ReceivePurchaseOrderSheet order={order} onClose={() => setReceiving(false)} />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ actions: { gap: space.md } });
