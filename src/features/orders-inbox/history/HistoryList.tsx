/*
 * Shows prepared history rows in a virtual list, with pull-to-refresh and further pages at the
 * end. Each row is either a header or a ticket, and Row picks the component by its kind. The same
 * pages object drives both the loading near the end and the footer, so the two agree on what is
 * still to come. Tapping a ticket opens its detail screen.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { rowColumn } from '@/shell/pages/pageLayout';
import { RowSeparator, useDockClearance } from '@/ui';
import { LoadMore } from '@/ui/list/LoadMore';
import { type MorePages, useLoadAtEnd } from '@/ui/list/useLoadAtEnd';
import { VirtualList } from '@/ui/list/VirtualList';
import { PullToRefresh } from '@/ui/screen/PullToRefresh';
import { space } from '@/ui/tokens';
import { GroupHeader } from './GroupHeader';
import type { HistoryRow } from './historyRows';
import { TicketRow } from './TicketRow';

/**
 * The caller prepares the rows and their order; nothing is sorted or grouped here.
 */
type HistoryListProps = {
  rows: readonly HistoryRow[];
  /** By whose clocks their times are read. */
  zone: string;
  refetch: () => void;
  isRefreshing: boolean;
  pages: MorePages;
};

/**
 * The item type keeps headers and tickets apart when the list reuses views. The bottom padding
 * adds the safe area and the dock, so the last row and the footer can be scrolled clear of both.
 */
export function HistoryList({ rows, zone, refetch, isRefreshing, pages }: HistoryListProps) {
  const bottomInset = useSafeAreaInsets().bottom;
  const dockClearance = useDockClearance();
  const loadAtEnd = useLoadAtEnd(pages);
  return (
    <VirtualList
      data={rows}
      keyExtractor={({ id }) => id}
      getItemType={({ kind }) => kind}
      renderItem={({ item }) => <Row row={item} zone={zone} />}
      contentContainerStyle={{ paddingBottom: bottomInset + dockClearance }}
      refreshControl={<PullToRefresh refreshing={isRefreshing} onRefresh={refetch} />}
      onEndReachedThreshold={0.5}
      onEndReached={loadAtEnd}
      ListFooterComponent={
        <View style={[rowColumn, styles.end]}>
          <LoadMore pages={pages} errorLabel="No se pudieron cargar los tickets." />
        </View>
      }
    />
  );
}

/** A second quick tap finds the screen open already. */
const openOrder = (id: string) => router.navigate({ pathname: '/orders/[id]', params: { id } });

/**
 * The header's fields are passed one by one because they are plain strings and a boolean: the memo
 * of GroupHeader then holds even when the row object was rebuilt.
 */
function Row({ row, zone }: { row: HistoryRow; zone: string }) {
  if (row.kind === 'header') {
    const { dateLabel, ownerLabel, timingLabel, open } = row;
    return (
      <View style={rowColumn}>
        <GroupHeader {...{ dateLabel, ownerLabel, timingLabel, open }} />
      </View>
    );
  }
  // The first ticket of a group gets no separator, as the header is right above it. TicketRow is
  // memoized too, so it is given openOrder, which is one function for the whole module.
  return (
    <View style={rowColumn}>
      {row.firstOfGroup ? null : <RowSeparator />}
      <TicketRow order={row.order} zone={zone} onOpen={openOrder} />
    </View>
  );
}

const styles = StyleSheet.create({ end: { paddingTop: space.lg } });
