/*
 * Shows the online orders waiting to be accepted, with the whole card as one button. The first few
 * orders become rows with name, age and amount; while they are still being read, blank rows hold
 * their place. Each age follows the shared clock by itself, so a tick doesn't redraw the card.
 */
import { useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { elapsedSeconds } from '@/domain/live/clock/elapsedSeconds';
import { clockTime, subscribeToClock } from '@/domain/live/clock/sharedClock';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { Text, tabularNums } from '@/ui';
import { font, space, withAlpha } from '@/ui/tokens';
import { HomeCard } from './HomeCard';

type OnlinePendingCardProps = {
  orders: readonly OnlineOrder[];
  /** As many keep their room while they are read: the cards below stay where they are. */
  coming?: number;
  /** How many wait in all, where only the first are handed over. */
  count?: number;
  onPress: () => void;
};

const ONLINE_COLOR = '#3BA0F0';
/**
 * Limits the rows; the number in the title isn't limited by it.
 */
const SHOWN = 3;

export function OnlinePendingCard({
  orders,
  coming = 0,
  count = 0,
  onPress,
}: OnlinePendingCardProps) {
  // No orders and none expected: no card.
  if (orders.length + coming === 0) return null;
  // The larger one wins: 5 orders with a count of 7 say 7, and without a count, which is then 0,
  // they say 5.
  const waiting = Math.max(count, orders.length);
  return (
    <HomeCard
      tint={ONLINE_COLOR}
      title={`Pedidos por aceptar (${waiting})`}
      label={`${waiting} pedidos online por aceptar`}
      onPress={onPress}
    >
      <View>
        {rowsOf(orders, coming).map((order, index) => (
          <View key={order?.id ?? index} style={[styles.row, index > 0 && styles.divided]}>
            <View style={styles.texts}>
              <Text numberOfLines={1} style={styles.strong}>
                {order ? nameOf(order) : '…'}
              </Text>
              {order ? <Age since={order.createdAt} /> : <Text variant="caption">{'\u00a0'}</Text>}
            </View>
            {order ? (
              <Text style={[styles.strong, tabularNums]}>{formatCLP(order.total)}</Text>
            ) : null}
          </View>
        ))}
      </View>
    </HomeCard>
  );
}

/**
 * Blank rows appear only while there are no orders at all; the first real order replaces them all.
 * A null becomes '…' over a non-breaking space, which keeps the second line's height.
 */
const rowsOf = (orders: readonly OnlineOrder[], coming: number) =>
  orders.length > 0 ? orders.slice(0, SHOWN) : Array.from({ length: coming }, () => null);

const CHANNELS: Readonly<Record<string, string>> = {
  POS: 'Local',
  QR: 'QR',
  KIOSK: 'Kiosco',
  ONLINE: 'Web',
};

/**
 * The customer's name comes first, then the short code, then the channel, with 'Pedido web' for a
 * channel not in the table. An empty name or code is passed over as well.
 */
const nameOf = ({ customerName, shortCode, channel }: OnlineOrder) =>
  customerName || (shortCode ? `#${shortCode}` : (CHANNELS[channel] ?? 'Pedido web'));

/** Drawn again only when its text changes. */
function Age({ since }: { since: string }) {
  // The snapshot is a string, so React compares it by value and skips the render while the text is
  // the same.
  const text = useSyncExternalStore(subscribeToClock, () => ageText(since));
  return (
    <Text variant="caption" tone="muted">
      {text}
    </Text>
  );
}

function ageText(since: string) {
  // Minutes are rounded before the unit is chosen, and hours are rounded from them: 59.6 minutes
  // give 60 and so 'hace 1 h', 89 give 1 h, 90 give 2 h.
  const minutes = Math.round(elapsedSeconds(since, clockTime()) / 60);
  return minutes < 60 ? `hace ${minutes} min` : `hace ${Math.round(minutes / 60)} h`;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: space.sm },
  divided: { borderTopWidth: 1, borderTopColor: withAlpha(ONLINE_COLOR, 0.16) },
  texts: { flex: 1, minWidth: 0 },
  strong: { fontWeight: font.weight.bold },
});
