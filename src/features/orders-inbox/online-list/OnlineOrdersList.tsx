/*
 * Draws the online orders as one virtual list of headings and rows, with the notices above and the
 * loading of further pages below. `onlineListRows` turns the orders into those items, and each
 * order row gets its props from `onlineRowProps`. One acceptance is shared by the rows and the
 * approval sheet: a row starts it through `onAccept`, and `takenIds` marks the rows it has taken.
 * Rows that have just shifted ignore touches for a moment, so that a tap doesn't land on another
 * order.
 */
import { type ReactElement, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useCan } from '@/core/permissions/grants';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { useMinute } from '@/domain/live/clock/useMinute';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { rowColumn } from '@/shell/pages/pageLayout';
import { AnimatedListItem, Text, useDockClearance } from '@/ui';
import { LoadMore } from '@/ui/list/LoadMore';
import { type MorePages, useLoadAtEnd } from '@/ui/list/useLoadAtEnd';
import { VirtualList } from '@/ui/list/VirtualList';
import { PullToRefresh } from '@/ui/screen/PullToRefresh';
import { font, space } from '@/ui/tokens';
import { OnlineOrderApprovalSheet } from '../acceptance/OnlineOrderApprovalSheet';
import { useAcceptFromRow } from '../acceptance/useAcceptFromRow';
import { useOnlineOrderAcceptance } from '../acceptance/useOnlineOrderAcceptance';
import { OnlineOrderRow } from '../cards/OnlineOrderRow';
import { useJustMoved } from '../inbox/useJustMoved';
import { onlineRowProps } from '../online/onlineRowProps';
import { usePaidFirst } from '../online/usePaidFirst';
import { useUnserved } from '../online/useUnserved';
import { rowKey } from '../rules/rowKey';
import { onlineListRows } from './onlineListRows';

type OnlineOrdersListProps = {
  orders: readonly OnlineOrder[];
  notices: ReactElement;
  /**
   * Serves three places: loading at the end of the list, its footer, and the count beside the
   * closed orders.
   */
  pages: MorePages;
  refreshing: boolean;
  onRefresh: () => void;
};

/**
 * `pulling` holds `refreshing` and `onRefresh`, which go on to `PullToRefresh` as they are.
 */
export function OnlineOrdersList({ orders, notices, pages, ...pulling }: OnlineOrdersListProps) {
  const bottomInset = useSafeAreaInsets().bottom;
  const dockClearance = useDockClearance();
  // One time for the whole list, so that all rows are judged by the same minute.
  const now = useMinute();
  const canAccept = useCan('ONLINE_ORDER_VALIDATE');
  const acceptance = useOnlineOrderAcceptance();
  const onAccept = useAcceptFromRow(acceptance);
  const { takenIds } = acceptance;
  const rows = onlineListRows(orders);
  const unserved = useUnserved(orders);
  const { isPaidFirst } = usePaidFirst();
  // Takes the ids in the sequence in which they are drawn, headings included, which may differ
  // from that of `orders`.
  const hasMoved = useJustMoved(rows.map(({ id }) => id));
  // Zero until the first layout. When a notice appears and the height goes from 0 to 80, every row
  // below is pushed down, though none has changed its place in the list; `hasMoved` alone would
  // miss that.
  const [noticesHeight, setNoticesHeight] = useState(0);
  const isPushed = useChangedJustNow(noticesHeight);
  const loadAtEnd = useLoadAtEnd(pages);
  // A virtual list draws its rows again when `data` or `extraData` changes. What `renderItem`
  // reads from outside its item therefore has to be listed in `extraData`: without `takenIds`, a
  // row could go on looking as if nobody had accepted it.
  return (
    <>
      <VirtualList
        data={rows}
        extraData={[
          now,
          canAccept,
          takenIds,
          hasMoved,
          isPushed,
          unserved,
          isPaidFirst,
          pages.hasNextPage,
        ]}
        keyExtractor={rowKey}
        getItemType={({ kind }) => kind}
        renderItem={({ item }) => (
          <View style={rowColumn}>
            {item.kind === 'header' ? (
              <SectionHeading
                {...item}
                // The list ends with them, and has more than were read.
                count={item.id === 'closed' && pages.hasNextPage ? null : item.count}
              />
            ) : (
              <AnimatedListItem index={item.index}>
                <View
                  style={[
                    styles.row,
                    (hasMoved(item.id) || isPushed || unserved.hasMoved) && styles.untouchable,
                  ]}
                >
                  <OnlineOrderRow
                    {...onlineRowProps(item.order, now, {
                      canAccept,
                      accepting: takenIds.includes(item.id),
                      onAccept,
                      unserved: unserved.namesIn(item.order),
                      paidFirst: isPaidFirst(item.order),
                    })}
                  />
                </View>
              </AnimatedListItem>
            )}
          </View>
        )}
        ListHeaderComponent={
          <View
            onLayout={({ nativeEvent: { layout } }) => {
              // Behind an order's page they have no size, and push nothing when people come back.
              if (layout.width > 0) setNoticesHeight(layout.height);
            }}
          >
            {notices}
          </View>
        }
        contentContainerStyle={{ paddingBottom: bottomInset + dockClearance }}
        refreshControl={<PullToRefresh {...pulling} />}
        onEndReachedThreshold={0.5}
        onEndReached={loadAtEnd}
        ListFooterComponent={
          <View style={rowColumn}>
            <LoadMore pages={pages} errorLabel="No se pudieron cargar los pedidos online." />
          </View>
        }
      />
      <OnlineOrderApprovalSheet acceptance={acceptance} />
    </>
  );
}

/**
 * A `count` of null draws no number. With 20 closed orders read and another page to come, "20"
 * would pass for the total.
 */
const SectionHeading = ({ label, count }: { label: string; count: number | null }) => (
  <View style={styles.heading}>
    <Text role="heading" aria-level={2} style={styles.label}>
      {label}
    </Text>
    <Text tone="faint">{count}</Text>
  </View>
);

/**
 * `untouchable` sits on the view around a row, so it also stops touches on the buttons inside that
 * row.
 */
const styles = StyleSheet.create({
  heading: {
    flexDirection: 'row',
    alignItems: 'baseline',
    gap: space.sm,
    paddingTop: space.lg,
    paddingBottom: space.sm,
  },
  label: { fontWeight: font.weight.bold },
  row: { paddingBottom: space.md },
  untouchable: { pointerEvents: 'none' },
});
