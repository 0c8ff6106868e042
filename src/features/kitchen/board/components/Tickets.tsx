import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { KdsOrder } from '@/domain/kitchen/screens/types';
import { placeOf } from '@/ui/layout/placeOf';
import { KdsOrderCard } from './KdsOrderCard';
import { type Place, packTickets } from './packTickets';
import { readyLast } from './readyLast';
import { useChangedUnderFinger } from './useChangedUnderFinger';

const TABLET_WIDTH = 700;
const WALL_WIDTH = 1200;
/** In less room, the words on the buttons break. */
const NARROWEST = 260;
const GAP = 12;

type TicketsProps = {
  orders: readonly KdsOrder[];
  alertAfter: number;
  screenId: string;
  /** Of the window. */
  width: number;
  /** Where they begin: a notice that comes or goes above moves them all. */
  top: number;
  /** Whether what lies between two heights of the scrolled content is worth drawing. */
  isNear: (start: number, end: number) => boolean;
};

export function Tickets({ orders, alertAfter, screenId, width, top, isNear }: TicketsProps) {
  const [heights, setHeights] = useState<Record<string, number>>({});
  const board = useRef<View>(null);
  const [boardWidth, setBoardWidth] = useState(width);
  // `onLayout` tells after the first paint, and the tickets would jump.
  useLayoutEffect(() => setBoardWidth(placeOf(board.current).width), []);
  const tickets = readyLast(orders);
  const columns = Math.min(columnsFor(width), Math.max(1, Math.floor(boardWidth / NARROWEST)));
  const heightOf = (order: KdsOrder) => heights[order.orderId] ?? guessHeight(order);
  const { places, height } = packTickets(tickets.map(heightOf), columns);
  const isInSight = (order: KdsOrder, index: number) => {
    const start = top + (places[index]?.top ?? 0);
    return isNear(start, start + heightOf(order));
  };
  return (
    <View
      ref={board}
      onLayout={({ nativeEvent }) => setBoardWidth(nativeEvent.layout.width)}
      style={[styles.tickets, { height }]}
    >
      {tickets.map((order, index) =>
        isInSight(order, index) ? (
          <PlacedTicket
            key={order.orderId}
            place={heights[order.orderId] === undefined ? undefined : places[index]}
            columns={columns}
            boardTop={top}
            lines={order.items.map(({ id }) => id).join()}
            onHeight={(measured) =>
              setHeights((known) =>
                known[order.orderId] === measured ? known : { ...known, [order.orderId]: measured },
              )
            }
          >
            <KdsOrderCard
              order={order}
              alertAfterMinutes={alertAfter}
              screenId={screenId}
              tablet={width >= TABLET_WIDTH}
              width={boardWidth / columns - GAP}
            />
          </PlacedTicket>
        ) : null,
      )}
    </View>
  );
}

type PlacedTicketProps = {
  /** Missing until its height is known. */
  place: Place | undefined;
  columns: number;
  boardTop: number;
  /** What stands on it: a line that comes or goes moves the buttons of those below. */
  lines: string;
  onHeight: (height: number) => void;
  children: ReactNode;
};

/** Takes no touch until people can have seen that it stands there. The others go on. */
function PlacedTicket({ place, columns, boardTop, lines, onHeight, children }: PlacedTicketProps) {
  const where = place ? [place.column, columns, boardTop + place.top, lines].join() : '';
  const hasMoved = useChangedUnderFinger(where);
  return (
    <View
      onLayout={({ nativeEvent }) => onHeight(Math.ceil(nativeEvent.layout.height))}
      style={[
        styles.ticket,
        {
          top: place?.top ?? 0,
          left: `${((place?.column ?? 0) * 100) / columns}%`,
          width: `${100 / columns}%`,
        },
        !place && styles.unmeasured,
        (!place || hasMoved) && styles.untouchable,
      ]}
    >
      {children}
    </View>
  );
}

/** For tickets that were never near, where nobody sees the difference. */
const guessHeight = ({ items }: KdsOrder) => 142 + 64 * items.length;

function columnsFor(windowWidth: number) {
  if (windowWidth >= WALL_WIDTH) return 3;
  return windowWidth >= TABLET_WIDTH ? 2 : 1;
}

const styles = StyleSheet.create({
  tickets: { marginHorizontal: -GAP / 2 },
  ticket: { position: 'absolute', paddingHorizontal: GAP / 2, paddingBottom: GAP },
  unmeasured: { opacity: 0 },
  untouchable: { pointerEvents: 'none' },
});
