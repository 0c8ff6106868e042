import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useChangedJustNow } from '@/core/writes/useChangedJustNow';
import type { KdsOrder } from '@/domain/kitchen/screens/types';
import { KdsOrderCard } from './KdsOrderCard';
import { packTickets } from './packTickets';
import { readyLast } from './readyLast';

const TABLET_WIDTH = 700;
const WALL_WIDTH = 1200;
const GAP = 12;

type TicketsProps = {
  orders: readonly KdsOrder[];
  alertAfter: number;
  screenId: string;
  /** Of the board. */
  width: number;
  /** Where they begin: a notice that comes or goes above moves them all. */
  top: number;
};

export function Tickets({ orders, alertAfter, screenId, width, top }: TicketsProps) {
  const [heights, setHeights] = useState<Record<string, number>>({});
  const tickets = readyLast(orders);
  const columns = columnsFor(width);
  const { places, height } = packTickets(
    tickets.map(({ orderId }) => heights[orderId] ?? 0),
    columns,
  );
  const positions = tickets.map(
    ({ orderId }, index) => `${orderId} ${Object.values(places[index] ?? {})}`,
  );
  const haveMoved = useChangedJustNow([top, ...positions].join());
  return (
    <View style={[styles.tickets, { height }, haveMoved && styles.untouchable]}>
      {tickets.map((order, index) => (
        <View
          key={order.orderId}
          onLayout={({ nativeEvent }) => {
            const measured = Math.ceil(nativeEvent.layout.height);
            setHeights((known) =>
              known[order.orderId] === measured ? known : { ...known, [order.orderId]: measured },
            );
          }}
          style={[
            styles.ticket,
            {
              top: places[index]?.top,
              left: `${((places[index]?.column ?? 0) * 100) / columns}%`,
              width: `${100 / columns}%`,
            },
            heights[order.orderId] === undefined && styles.unmeasured,
          ]}
        >
          <KdsOrderCard
            order={order}
            alertAfterMinutes={alertAfter}
            screenId={screenId}
            tablet={width >= TABLET_WIDTH}
          />
        </View>
      ))}
    </View>
  );
}

function columnsFor(boardWidth: number) {
  if (boardWidth >= WALL_WIDTH) return 3;
  return boardWidth >= TABLET_WIDTH ? 2 : 1;
}

const styles = StyleSheet.create({
  tickets: { marginHorizontal: -GAP / 2 },
  ticket: { position: 'absolute', paddingHorizontal: GAP / 2, paddingBottom: GAP },
  unmeasured: { opacity: 0 },
  untouchable: { pointerEvents: 'none' },
});
