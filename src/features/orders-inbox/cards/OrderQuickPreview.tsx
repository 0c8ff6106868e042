/*
 * Shows an order in a bottom sheet over the list, with its contents, next step, sharing and
 * contact. usePreviewedOrder loads the target as a sale, an online order or both, and the dishes,
 * status and phone are then chosen from these by a fixed preference. Until something has loaded,
 * the sheet makes do with the title and status that the card hands over. Closing and opening the
 * full order are left to the callbacks, while the step button acts on the sale itself.
 */
import Share2 from 'lucide-react-native/icons/share-2';
import { StyleSheet, View } from 'react-native';
import { addToast } from '@/core/notices/addToast';
import { resolveInboxStatus } from '@/domain/orders/online/inboxStatus';
import { isOnlineOriginChannel, orderStatusLabel } from '@/domain/orders/orderLabels';
import { useReviewLabel } from '@/domain/orders/useReviewLabel';
import { Button, ContactButtons, PosBottomSheet, StateView, shareText, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius, space } from '@/ui/tokens';
import { DishesNote } from '../online/DishesNote';
import { useSaleLeft } from '../online/useAsSold';
import { OrderPreviewLines } from './OrderPreviewLines';
import { orderSummaryText } from './orderSummaryText';
import { QuickOrderStateAction } from './QuickOrderStateAction';
import { type OrderPreviewTarget, usePreviewedOrder } from './usePreviewedOrder';

type OrderQuickPreviewProps = {
  target: OrderPreviewTarget;
  title: string;
  /** Until the order has loaded. */
  statusLabel: string;
  channel: string;
  context: string;
  phone?: string | null;
  onClose: () => void;
  onOpen: () => void;
};

/** What an order holds and its next step, without leaving the list. */
export function OrderQuickPreview({
  target,
  title,
  statusLabel,
  channel,
  context,
  phone,
  onClose,
  onOpen,
}: OrderQuickPreviewProps) {
  // sale feeds the status and the step button, sold the list of dishes. The rest is the state of
  // the request: isLoading, isError and retry.
  const { saleId, sale, sold, online, ...loading } = usePreviewedOrder(target);
  // What is left of the sale wins over what was ordered online, so later additions appear and
  // returned dishes don't. The online order stands in while the sale yields nothing, for example
  // because it can not be read.
  const order = useSaleLeft(sold) ?? online;
  const fromOnline = isOnlineOriginChannel(channel);
  const reviewLabel = useReviewLabel(sale);
  // The first source with an answer wins: review label, inbox status of the online order, status
  // of the sale, label from the card. Once an online order is there, its inbox label therefore
  // hides the status of its sale.
  const status =
    reviewLabel ??
    (online && resolveInboxStatus(online).label) ??
    orderStatusLabel(sale?.status, { fromOnline }) ??
    statusLabel;
  // An online order answers for its own phone even if it has none; the card's phone counts only
  // where there is no online order.
  const customerPhone = online ? online.customerPhone : phone;
  const description = [status, context].filter(Boolean).join(' · ');

  const share = async () => {
    if (!order) return;
    // The button discards this promise with void, so a failure has to be caught here or it would
    // become an unhandled rejection.
    try {
      await shareText(orderSummaryText({ title, status, context, order }));
    } catch {
      addToast({ title: 'No se pudo abrir el menú para compartir.', color: 'danger' });
    }
  };

  // The sheet is visible for as long as it is mounted, so it closes only when onClose makes the
  // card unmount it. The step button needs a sale and is missing for an online order that has none
  // yet. The contact row stands outside StateView, so a phone from the card can be used while the
  // details load or after they failed.
  return (
    <PosBottomSheet
      visible
      title={title}
      description={description}
      onClose={onClose}
      footer={
        <View style={styles.actions}>
          {sale ? <QuickOrderStateAction order={sale} /> : null}
          <View style={styles.lastRow}>
            <Button
              title="Abrir pedido completo"
              variant="secondary"
              onPress={onOpen}
              style={styles.fill}
            />
            <Pressable
              role="button"
              aria-label="Compartir resumen"
              disabled={!order}
              aria-disabled={!order}
              onPress={() => void share()}
              style={({ pressed }) => [styles.share, (pressed || !order) && styles.dimmed]}
            >
              <Share2 size={20} color={colors.text} />
            </Pressable>
          </View>
        </View>
      }
    >
      <StateView
        loading={loading.isLoading}
        error={loading.isError}
        errorLabel="No se pudo cargar el detalle."
        onRetry={loading.retry}
        skeletonRows={3}
      >
        {saleId ? <DishesNote saleId={saleId} /> : null}
        {order ? <OrderPreviewLines order={order} /> : null}
      </StateView>
      {customerPhone ? (
        <View style={styles.contact}>
          <Text style={styles.fill}>Contactar al cliente</Text>
          <ContactButtons
            phone={customerPhone}
            size={24}
            message={`Hola, te contactamos por el pedido ${title}.`}
          />
        </View>
      ) : null}
    </PosBottomSheet>
  );
}

/**
 * share sets no height: its row stretches it to that of the button beside it.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  contact: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingTop: space.lg,
    borderTopWidth: 1,
    borderTopColor: colors.border,
  },
  actions: { gap: space.sm, paddingVertical: space.lg },
  lastRow: { flexDirection: 'row', gap: space.sm },
  share: {
    width: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    backgroundColor: 'rgba(255,255,255,0.10)',
  },
  dimmed: { opacity: 0.5 },
});
