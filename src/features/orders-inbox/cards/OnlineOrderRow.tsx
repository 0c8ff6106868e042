/*
 * Draws one online order as a card in the list, filling the shared OrderCard with title, amount
 * and channel. Warnings about held products, dishes no longer sold, unconfirmed transfers and
 * missing payment go into the card as children. A tap navigates to the order's own screen, while
 * the footer offers chat and acceptance. Acceptance is not carried out here: the row passes its id
 * to onAccept and shows progress from the accepting prop, so the caller owns the request. Props
 * that the row does not name go straight through to the card.
 */
import { router } from 'expo-router';
import Check from 'lucide-react-native/icons/check';
import { memo } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { Badge, ContactButtons, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { useKeptClear } from '@/ui/toast/keptClear';
import { colors, font, radius, space } from '@/ui/tokens';
import type { OnlineRowProps } from '../online/onlineRowProps';
import { paymentStatusLabel } from '../online/paymentStatusLabel';
import { ScheduledOrderNote } from '../online/ScheduledOrderNote';
import { channelMeta } from '../rules/channelMeta';
import { OrderCard } from './OrderCard';

/** The card of an online order. It opens the order, and accepts it where that takes no second look. */
export const OnlineOrderRow = memo(function OnlineOrderRow({
  id,
  idLabel,
  channel,
  origin,
  scheduledAt,
  total,
  statusKey,
  heldByProduct,
  unserved,
  awaitsTransfer,
  isUnpaid,
  phone,
  chatMessage,
  onAccept,
  accepting,
  ...card
}: OnlineRowProps) {
  // One of the two is enough for a footer. With neither, the footer prop becomes false, which
  // OrderCard treats as none, so no empty bordered strip is drawn.
  const hasFooter = Boolean(phone || onAccept);
  return (
    <OrderCard
      {...card}
      title={idLabel}
      amount={formatCLP(total)}
      status={statusKey}
      channel={channel}
      context={origin === channelMeta(channel).label ? undefined : origin}
      phone={phone}
      previewTarget={{ kind: 'online', id }}
      onPress={() => router.navigate({ pathname: '/pos-online-orders/[id]', params: { id } })}
      footer={
        hasFooter && (
          <>
            {phone ? <ContactButtons phone={phone} actions={CHAT} message={chatMessage} /> : null}
            {onAccept ? (
              <AcceptButton isAccepting={accepting} onPress={() => onAccept(id)} />
            ) : null}
          </>
        )
      }
    >
      {heldByProduct ? (
        <View style={styles.badge}>
          <Badge label="Requiere revisión de productos" color={colors.warning} />
        </View>
      ) : null}
      {unserved ? (
        <Text variant="caption" style={styles.unserved}>
          {`Ya no está a la venta: ${unserved}`}
        </Text>
      ) : null}
      {awaitsTransfer ? (
        <View style={styles.badge}>
          <Badge label="Transferencia por confirmar" color={colors.warning} />
        </View>
      ) : null}
      {isUnpaid ? (
        <View style={styles.badge}>
          <Badge label={paymentStatusLabel('UNPAID')} color={colors.warning} />
        </View>
      ) : null}
      <ScheduledOrderNote scheduledAt={scheduledAt} />
    </OrderCard>
  );
});

/**
 * Narrows ContactButtons to this one action. At module level the array keeps its identity across
 * renders, and "as const" keeps the literal type instead of widening it to string[].
 */
const CHAT = ['whatsapp'] as const;

type AcceptButtonProps = { isAccepting: boolean; onPress: () => void };

/**
 * Disabled in two phases: while isAccepting is true, and then for as long as useChangedJustNow
 * still reports that the flag has changed. Only the first phase shows the spinner and sets
 * aria-busy.
 */
function AcceptButton({ isAccepting, onPress }: AcceptButtonProps) {
  // The order stays in its place until the list is read again.
  const hasJustAccepted = useChangedJustNow(isAccepting);
  const view = useKeptClear();
  return (
    <Pressable
      ref={view}
      role="button"
      aria-label="Aceptar pedido"
      disabled={isAccepting || hasJustAccepted}
      aria-disabled={isAccepting}
      aria-busy={isAccepting}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [styles.accept, pressed && styles.pressed]}
    >
      {isAccepting ? (
        <ActivityIndicator size="small" color={colors.onAccent} />
      ) : (
        <Check size={18} color={colors.onAccent} strokeWidth={2.6} />
      )}
      <Text style={styles.acceptLabel}>{isAccepting ? 'Aceptando…' : 'Aceptar'}</Text>
    </Pressable>
  );
}

/**
 * The accept button's minHeight of 40 and its hitSlop of 4 on each side ask for a touch area 48
 * high.
 */
const styles = StyleSheet.create({
  badge: { flexDirection: 'row' },
  unserved: { color: colors.warning },
  accept: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 40,
    paddingHorizontal: space.lg,
    borderRadius: radius.pill,
    backgroundColor: colors.success,
  },
  acceptLabel: { fontWeight: font.weight.bold, color: colors.onAccent },
  pressed: { opacity: 0.8 },
});
