import { useQuery } from '@tanstack/react-query';
import CircleX from 'lucide-react-native/icons/circle-x';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { untilRead } from '@/core/cache/untilRead';
import { httpStatusOf } from '@/core/errors/httpStatus';
import type { KdsOrder } from '@/domain/kitchen/screens/types';
import { orderQuery } from '@/domain/orders/orderQueries';
import { Button, Text } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';
import { amountText } from '../components/lineTexts';
import { ticketNumber } from '../components/ticketNumber';
import { forgetTicket, isBegun, useLeftTickets } from './leftTickets';

/** Asked again, the server would answer the same: not every cook may read orders. */
const REFUSALS: readonly unknown[] = [403, 404];

const ENDS: Readonly<Record<string, string>> = {
  CANCELLED: 'cancelada',
  VOIDED: 'anulada',
  REFUNDED: 'reembolsada',
};

/** Orders that were called off while somebody cooked them. They stay until a cook has seen it. */
export function CancelledTickets() {
  const { tickets } = useLeftTickets();
  return tickets.map((ticket) => <CancelledTicket key={ticket.orderId} ticket={ticket} />);
}

function CancelledTicket({ ticket }: { ticket: KdsOrder }) {
  const { orderId, items } = ticket;
  // What was read before is from when it was cooked.
  const { data, error, isFetchedAfterMount } = useQuery({
    ...orderQuery(orderId),
    refetchOnMount: 'always',
    ...untilRead,
  });
  const end = isFetchedAfterMount && data ? ENDS[data.status] : undefined;
  const isOver = end === undefined && isFetchedAfterMount && data !== undefined && !error;
  const isRefused = REFUSALS.includes(httpStatusOf(error));
  const isAtWork = isBegun(ticket) && items.some(({ kdsStatus }) => kdsStatus !== 'READY');
  const isSettled = isOver || (isRefused && !isAtWork);
  useEffect(() => {
    if (isSettled) forgetTicket(orderId);
  }, [isSettled, orderId]);

  if (isSettled || (!end && !isRefused)) return null;
  const title = `${ticketNumber(ticket)} ${end ?? '¿cancelada?'}`;
  const advice = end ? 'No la prepares' : 'Preguntá antes de seguir';
  return (
    <View role="alert" style={styles.banner}>
      <CircleX size={28} color={colors.onDanger} />
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        <Text numberOfLines={3} style={styles.dishes}>
          {`${advice}: ${items
            .map((item) => `${amountText(item)} ${item.productNameSnapshot}`)
            .join(', ')}`}
        </Text>
      </View>
      <Button
        title="Visto"
        accessibilityLabel={`Visto: ${title}`}
        variant="secondary"
        fullWidth={false}
        style={styles.seen}
        onPress={() => forgetTicket(orderId)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.danger,
  },
  texts: { flex: 1 },
  seen: { backgroundColor: colors.bg },
  // Read from two metres away.
  title: { fontSize: font.size.xl, fontWeight: font.weight.black, color: colors.onDanger },
  dishes: { fontWeight: font.weight.medium, color: colors.onDanger },
});
