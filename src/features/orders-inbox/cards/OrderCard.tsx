/*
 * Frames an order as a pressable card with a coloured strip, and gives it a quick preview on a
 * long press. The text is laid out by OrderCardBody, which gets the props that the frame does not
 * take for itself; the frame reads some of them again for the spoken label and the preview's
 * header. A tap calls onPress at once, whereas opening from the preview closes it first and calls
 * the same onPress after a delay. The footer sits outside the pressable area, so its buttons don't
 * open the order.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius, space, withAlpha } from '@/ui/tokens';
import { channelMeta } from '../rules/channelMeta';
import { orderAppearance } from '../rules/orderAppearance';
import { OrderCardBody, type OrderCardBodyProps } from './OrderCardBody';
import { OrderQuickPreview } from './OrderQuickPreview';
import type { OrderPreviewTarget } from './usePreviewedOrder';

type OrderCardProps = OrderCardBodyProps & {
  phone?: string | null;
  /** What a long press shows. */
  previewTarget?: OrderPreviewTarget;
  onPress: () => void;
  /** Actions under the card. */
  footer?: ReactNode;
};

const LONG_PRESS_MS = 500;
/** The preview slides away before the next screen comes. */
const PREVIEW_EXIT_MS = 300;

export function OrderCard({ footer, previewTarget, phone, onPress, ...order }: OrderCardProps) {
  const { color } = orderAppearance(order.status, order.statusColor);
  // By its id: a long list lends the card of one order to another.
  const [previewedId, setPreviewedId] = useState<string | null>(null);
  // Stays undefined without a previewTarget, and the card then has neither a long press nor an
  // accessibility action. The action gives screen reader users the preview that others reach by
  // holding.
  const preview = previewTarget && {
    actions: [{ name: 'longpress', label: 'Vista previa del pedido' }],
    open: () => setPreviewedId(previewTarget.id),
  };
  return (
    <View style={[styles.card, { borderColor: withAlpha(color, 0.4) }]}>
      <View style={[styles.strip, { backgroundColor: color }]} />
      <Pressable
        role="button"
        aria-label={spokenLabel(order)}
        accessibilityHint="Toca para abrir. Mantén presionado para ver detalles y acciones rápidas."
        accessibilityActions={preview?.actions}
        onAccessibilityAction={preview?.open}
        delayLongPress={LONG_PRESS_MS}
        onPress={onPress}
        onLongPress={preview?.open}
        style={({ pressed }) => [styles.body, pressed && styles.pressed]}
      >
        <OrderCardBody {...order} />
      </Pressable>
      {footer ? <View style={styles.footer}>{footer}</View> : null}
      {previewTarget && previewedId === previewTarget.id ? (
        <OrderQuickPreview
          target={previewTarget}
          title={order.title}
          statusLabel={order.statusLabel}
          channel={order.channel}
          context={[order.service, order.context].filter(Boolean).join(' · ')}
          phone={phone}
          onClose={() => setPreviewedId(null)}
          onOpen={() => {
            setPreviewedId(null);
            // Uses the onPress of the render in which the button was tapped, and runs it even if
            // the card has unmounted by then.
            setTimeout(onPress, PREVIEW_EXIT_MS);
          }}
        />
      ) : null}
    </View>
  );
}

type Spoken = Pick<
  OrderCardProps,
  'title' | 'statusLabel' | 'alarm' | 'channel' | 'trip' | 'context' | 'waiting' | 'amount'
>;

/**
 * Joins the parts in a fixed order and drops empty ones: "#7 · Ana", "Abierto", "Caja", "hace 2 h"
 * and "$8.900" become "#7 · Ana, Abierto, Caja, hace 2 h, $8.900". The label takes the place of
 * the texts inside the Pressable, so something new in the body is not spoken until it is added
 * here as well.
 */
const spokenLabel = ({ title, statusLabel, alarm, channel, trip, ...order }: Spoken) =>
  [
    title,
    statusLabel,
    alarm,
    channelMeta(channel).label,
    trip,
    order.context,
    order.waiting,
    order.amount,
  ]
    .filter(Boolean)
    .join(', ');

/**
 * overflow clips the square strip to the card's rounded corners, and the negative outlineOffset
 * keeps the focus outline inside that clip. userSelect stops a long press from selecting text on
 * the web.
 */
const styles = StyleSheet.create({
  card: {
    borderRadius: radius.lg,
    borderWidth: 1,
    overflow: 'hidden',
    backgroundColor: colors.surface,
  },
  strip: { position: 'absolute', top: 0, bottom: 0, left: 0, width: 4 },
  body: {
    gap: space.sm,
    paddingVertical: space.md,
    paddingLeft: space.lg,
    paddingRight: space.md,
    borderRadius: radius.lg,
    outlineOffset: -3,
    userSelect: 'none',
  },
  pressed: { opacity: 0.8 },
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: space.lg,
    marginLeft: space.lg,
    paddingVertical: space.sm,
    paddingRight: space.md,
    borderTopWidth: 1,
    borderTopColor: colors.border,
  },
});
