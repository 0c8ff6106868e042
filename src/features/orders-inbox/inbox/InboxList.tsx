/*
 * Draws the orders inbox as one virtual grid of headings, online orders and sales, with controls
 * above and an end part below. The rows come from inboxRows, and each kind is drawn by its own
 * card. Lookups by sale id add the phone, code and channel to a sale, and the loaded tables add
 * the table's code. When cards have just moved they ignore touches for a moment, so that a tap
 * does not land on another order.
 */
import { router } from 'expo-router';
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useTables } from '@/domain/room/tables/tableQueries';
import { COMPACT_HEADER_HEIGHT } from '@/shell/header/SubAppHeader';
import { SCREEN_HEADER_HEIGHT, useDockClearance } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { VirtualList } from '@/ui/list/VirtualList';
import { PullToRefresh } from '@/ui/screen/PullToRefresh';
import { space } from '@/ui/tokens';
import { InboxSaleCard } from '../cards/InboxSaleCard';
import { OnlineOrderRow } from '../cards/OnlineOrderRow';
import { onlineRowProps } from '../online/onlineRowProps';
import { usePaidFirst } from '../online/usePaidFirst';
import { useUnserved } from '../online/useUnserved';
import { rowKey } from '../rules/rowKey';
import { waitingLabel } from '../rules/waitingLabel';
import { type InboxRow, inboxRows } from './inboxRows';
import { GRID_GAP, orderColumns } from './orderColumns';
import { SectionHeader } from './SectionHeader';
import { useJustMoved } from './useJustMoved';
import type { OrdersInboxState } from './useOrdersInbox';

type InboxListProps = {
  page: Pick<OrdersInboxState, 'inbox' | 'phoneBySale' | 'state' | 'now' | 'pulling'>;
  canAccept: boolean;
  /**
   * Ids of the orders whose acceptance is under way; their rows are drawn as accepting.
   */
  takenIds: readonly string[];
  /** The same function at every render. */
  onAccept: (id: string) => void;
  /** Above the orders: notices and filters. */
  controls: ReactElement;
  /** In place of the orders, while there are none to show. */
  absence: ReactElement | null;
  /** Below the orders. */
  end: ReactElement;
};

/** The orders as cards, in as many columns as there is room for. */
export function InboxList({
  page,
  canAccept,
  takenIds,
  onAccept,
  controls,
  absence,
  end,
}: InboxListProps) {
  // The list scrolls beneath the header, so headerEnd is used twice: as the top padding of the
  // content and as the offset of the refresh spinner.
  const { inbox, phoneBySale, state, now, pulling } = page;
  const { isLow } = useBreakpoint();
  const { top, bottom } = useSafeAreaInsets();
  const dockClearance = useDockClearance();
  const headerEnd = top + (isLow ? COMPACT_HEADER_HEIGHT : SCREEN_HEADER_HEIGHT);
  // An absence empties the rows even if the inbox has some, because the list shows its empty
  // component, which holds the absence, just when there are no rows.
  const rows = absence ? [] : inboxRows(inbox, state);
  // Passes whether any sale on show has a table, so the tables matter just when a card has a code
  // to look up.
  const { data: tables } = useTables(rows.some((row) => row.kind === 'sale' && row.order.tableId));
  // flatMap drops the rows that are not online, since an empty array adds nothing, and narrows the
  // rest to their orders.
  const unserved = useUnserved(rows.flatMap((row) => (row.kind === 'online' ? row.order : [])));
  const { isPaidFirst } = usePaidFirst();
  // Watches the ids in the order in which they are drawn, headings included, to tell later which
  // cells have shifted.
  const hasMoved = useJustMoved(rows.map(({ id }) => id));

  // Reads values from the whole component and not just from the row. Whatever is added here from
  // outside the row must also go into extraData below, or rows already drawn may keep showing the
  // old value.
  const drawRow = (row: InboxRow) => {
    if (row.kind === 'heading') return <SectionHeader {...row} />;
    if (row.kind === 'online') {
      const accepting = takenIds.includes(row.id);
      const actions = {
        canAccept,
        accepting,
        onAccept,
        unserved: unserved.namesIn(row.order),
        paidFirst: isPaidFirst(row.order),
      };
      return <OnlineOrderRow {...onlineRowProps(row.order, now, actions)} />;
    }
    return (
      <InboxSaleCard
        order={row.order}
        lentChannel={inbox.channelBySale.get(row.id)}
        code={inbox.codeBySale.get(row.id)}
        tableCode={tables?.find(({ id }) => id === row.order.tableId)?.code}
        waiting={waitingLabel(row.order.createdAt, now)}
        phone={phoneBySale.get(row.id)}
        onOpen={openSale}
      />
    );
  };

  // The edges add up from two parts: the content's padding is space.lg less half a gap, and each
  // cell's margin gives that half back. The cards thus start space.lg from the edge, and two
  // neighbours lie one full GRID_GAP apart. The column count is therefore worked out from the
  // width less twice space.lg.
  return (
    <VirtualList
      data={rows}
      extraData={[page, tables, canAccept, takenIds, hasMoved, unserved, isPaidFirst]}
      keyExtractor={rowKey}
      getItemType={({ kind }) => kind}
      columns={(width) => orderColumns(width - 2 * space.lg)}
      overrideItemLayout={(layout, row, _index, columns) => {
        // A heading spans all columns, so the cards of its section begin on a new line.
        if (row.kind === 'heading') layout.span = columns;
      }}
      renderItem={({ item }) => (
        <View style={[styles.cell, (hasMoved(item.id) || unserved.hasMoved) && styles.untouchable]}>
          {drawRow(item)}
        </View>
      )}
      contentContainerStyle={{
        paddingTop: headerEnd,
        paddingHorizontal: space.lg - GRID_GAP / 2,
        paddingBottom: bottom + dockClearance,
      }}
      refreshControl={<PullToRefresh {...pulling} progressViewOffset={headerEnd} />}
      ListHeaderComponent={<View style={styles.part}>{controls}</View>}
      ListEmptyComponent={<View style={styles.part}>{absence}</View>}
      ListFooterComponent={<View style={styles.part}>{end}</View>}
    />
  );
}

/**
 * Using navigate and not push keeps a second quick tap from stacking the same screen twice. As a
 * module constant it is also the same function at each render.
 */
const openSale = (id: string) => router.navigate({ pathname: '/orders/[id]', params: { id } });

/**
 * A cell grows to the height of its line, and its margins make the gaps of the grid. The controls,
 * absence and end carry the same side margin, so they line up with the cards.
 */
const styles = StyleSheet.create({
  cell: { flexGrow: 1, marginHorizontal: GRID_GAP / 2, marginBottom: GRID_GAP },
  untouchable: { pointerEvents: 'none' },
  part: { gap: space.lg, marginHorizontal: GRID_GAP / 2, marginBottom: space.lg },
});
