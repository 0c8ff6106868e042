/*
 * Draws one order as a ticket: a coloured strip, the heading with its clock, the notes, a row for
 * each dish and the buttons for the whole ticket. Two things decide its look: whether the order is
 * ready and how long it has waited. Readiness wins, so a finished ticket shows no urgency however
 * old it is. An offline mark shared by all dishes is shown once here, and the rows are told to
 * leave theirs out.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { KdsOrder } from '@/domain/kitchen/screens/types';
import { LongNote } from '@/domain/orders/LongNote';
import { DINING_MODE_LABELS } from '@/domain/orders/labels/diningModeLabels';
import { Badge, Text, tabularNums } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { isOrderGroupReady } from '../../tickets/isOrderGroupReady';
import { TicketClock } from '../../tickets/TicketClock';
import { URGENCY_TONE } from '../../tickets/ticketUrgency';
import { useTicketUrgency } from '../../tickets/useTicketUrgency';
import { BulkButtons } from './BulkButtons';
import { KdsItemRow } from './KdsItemRow';
import { SoldOffline } from './SoldOffline';
import { sharedMark } from './sharedMark';
import { ticketNumber } from './ticketNumber';

/** The success colour, light enough to be read on a finished ticket, which is dimmed. */
const DIMMED_SUCCESS = '#4ADE80';

type KdsOrderCardProps = {
  /**
   * Compared by reference in `memo`, so a changed order has to arrive as a new object. One altered
   * in place would leave the old ticket on the screen.
   */
  order: KdsOrder;
  alertAfterMinutes: number;
  screenId: string;
  /**
   * Enlarges the heading, and is passed on to the clock.
   */
  tablet: boolean;
  /**
   * Of the card itself, without the gap between columns: a board 800 wide with two columns gives
   * 800 / 2 - 12 = 388. The rows get this less the padding on both sides, and decide by it where
   * their button goes.
   */
  width: number;
};

/** Drawn again only when its order or its urgency changes: the clock on it ticks by itself. */
export const KdsOrderCard = memo(function KdsOrderCard({
  order,
  alertAfterMinutes,
  screenId,
  tablet,
  width,
}: KdsOrderCardProps) {
  // Also what `readyLast` sorts by, so a ticket that turns ready here moves behind the unfinished
  // ones on the board.
  const isReady = isOrderGroupReady(order);
  // A hook, so it runs for finished tickets too. Its answer is set aside for them in the next two
  // lines.
  const age = useTicketUrgency(order.orderCreatedAt, alertAfterMinutes);
  // Undefined for a finished ticket, whose strip and clock have colours of their own. The strip
  // falls back to the border colour when an age has no tone.
  const tone = isReady ? undefined : URGENCY_TONE[age];
  // Besides the red border, it adds "atrasada" to the spoken heading, as the colour alone would
  // tell a screen reader nothing.
  const isLate = !isReady && age === 'late';
  const { orderName, orderNotes } = order;
  // Null when the dishes differ or none has a mark. With two dishes sold offline at the same time
  // and one of them on paper, the marks differ, so each row shows its own.
  const mark = sharedMark(order);
  return (
    <View style={[styles.card, isLate && styles.late, isReady && styles.ready]}>
      <View
        style={{ height: 6, backgroundColor: isReady ? colors.success : (tone ?? colors.border) }}
      />
      <View style={styles.content}>
        <View style={styles.head}>
          <View style={styles.names}>
            <Text
              role="heading"
              aria-label={`Orden ${ticketNumber(order)}${isLate ? ' atrasada' : ''}`}
              style={[styles.title, tablet && styles.largeTitle]}
            >
              {[ticketNumber(order), order.tableCode].filter(Boolean).join(' · ')}
            </Text>
            {order.diningMode ? <Badge label={DINING_MODE_LABELS[order.diningMode]} /> : null}
            {isReady ? <Badge label="Listo" color={DIMMED_SUCCESS} /> : null}
          </View>
          <TicketClock
            since={order.orderCreatedAt}
            tone={isReady ? colors.textMuted : tone}
            tablet={tablet}
          />
        </View>
        {orderName ? (
          <Text tone="muted" numberOfLines={1}>
            {orderName}
          </Text>
        ) : null}
        {orderNotes ? (
          <View accessible aria-label={`Nota del pedido: ${orderNotes}`} style={styles.note}>
            <LongNote label="Nota: " note={orderNotes} style={styles.noteText} />
          </View>
        ) : null}
        {mark ? <SoldOffline mark={mark} /> : null}
        {order.items.map((item) => (
          <KdsItemRow
            key={item.id}
            item={item}
            screenId={screenId}
            isMarkedAbove={mark !== null}
            width={width - 2 * space.md}
          />
        ))}
        <BulkButtons order={order} screenId={screenId} />
      </View>
    </View>
  );
});

/**
 * `late` and `ready` come after `card` in the list of styles and override it. They never apply
 * together, as `isLate` requires an unfinished ticket.
 */
const styles = StyleSheet.create({
  card: {
    overflow: 'hidden',
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  late: { borderColor: colors.danger },
  ready: { opacity: 0.75 },
  content: { gap: space.md, padding: space.md },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.sm,
  },
  title: { ...tabularNums, flexShrink: 1, fontSize: font.size.xl, fontWeight: font.weight.black },
  largeTitle: { fontSize: font.size.xxl },
  names: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: space.sm,
  },
  note: {
    padding: space.sm,
    borderRadius: radius.sm,
    // More of it, and the note couldn't be read on a finished ticket.
    backgroundColor: withAlpha(colors.warning, 0.12),
  },
  noteText: { fontSize: 18, fontWeight: font.weight.bold, color: colors.warning },
});
