/*
 * Shows the payment proof of an order that waits for a bank transfer, or says that none was sent
 * yet, under a reminder to check that the money arrived. Nothing is confirmed here: the button for
 * that belongs to the panel around it. The proof is a framed picture that opens a sheet when
 * pressed, and below it there may be a row for writing to the customer.
 */
import { Image } from 'expo-image';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { buildCustomerChatUrl } from '@/domain/orders/online/customerChat';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { Callout, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius, space } from '@/ui/tokens';
import { PaymentProofSheet } from '../online/PaymentProofSheet';
import { SecondaryActions } from './SecondaryActions';

/**
 * canChat is the caller's decision about rights. The row also needs an address that can be built
 * from the order, since without one a tap would do nothing.
 */
type TransferReviewProps = { order: OnlineOrder; canChat: boolean };

/** What the customer sent to show that they paid by bank transfer. */
export const TransferReview = ({ order, canChat }: TransferReviewProps) => (
  <View style={styles.review}>
    <Callout
      variant="warning"
      title="Esperando la transferencia"
      description="Mirá el comprobante y confirmá que la plata llegó antes de mandarlo a cocina."
    />
    {order.paymentProofUrl ? (
      <Proof url={order.paymentProofUrl} />
    ) : (
      <Text tone="muted">El cliente todavía no subió el comprobante.</Text>
    )}
    {canChat && buildCustomerChatUrl(order) ? (
      <SecondaryActions order={order} actions={CHAT} />
    ) : null}
  </View>
);

/**
 * "as const" keeps the literal type, which a list of actions requires; a plain array would be one
 * of strings. It needs no onPress, as SecondaryActions handles chat by itself.
 */
const CHAT = ['chat'] as const;

function Proof({ url }: { url: string }) {
  // The sheet is mounted only while open, so each opening starts afresh.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Pressable
        role="button"
        aria-label="Ver el comprobante en grande"
        onPress={() => setOpen(true)}
        style={({ pressed }) => [styles.frame, pressed && styles.pressed]}
      >
        {/* The address comes from outside: only the sheet says what is wrong with it. */}
        {/^https?:\/\//i.test(url) ? (
          <Image accessibilityLabel="" source={url} contentFit="contain" style={styles.picture} />
        ) : null}
      </Pressable>
      <Text variant="caption" tone="faint">
        Tocá el comprobante para verlo en grande
      </Text>
      {isOpen ? <PaymentProofSheet url={url} onClose={() => setOpen(false)} /> : null}
    </>
  );
}

const styles = StyleSheet.create({
  review: { gap: space.md },
  frame: {
    height: 260,
    borderRadius: radius.lg,
    overflow: 'hidden',
    backgroundColor: colors.surface,
  },
  picture: { width: '100%', height: '100%' },
  pressed: { opacity: 0.8 },
});
