import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button, DOCK_CLEARANCE, RowSeparator, Text } from '@/ui';
import { VirtualList } from '@/ui/list/VirtualList';
import { PullToRefresh } from '@/ui/screen/PullToRefresh';
import { space } from '@/ui/tokens';
import { GroupHeader } from './GroupHeader';
import { historyColumn } from './historyColumn';
import type { HistoryRow } from './historyRows';
import { TicketRow } from './TicketRow';

type HistoryListProps = LoadMoreProps & {
  rows: readonly HistoryRow[];
  refetch: () => void;
  isRefreshing: boolean;
};

export function HistoryList({ rows, refetch, isRefreshing, ...more }: HistoryListProps) {
  const bottomInset = useSafeAreaInsets().bottom;
  return (
    <VirtualList
      data={rows}
      keyExtractor={({ id }) => id}
      getItemType={({ kind }) => kind}
      renderItem={({ item }) => <Row row={item} />}
      contentContainerStyle={{ paddingBottom: bottomInset + DOCK_CLEARANCE }}
      refreshControl={<PullToRefresh refreshing={isRefreshing} onRefresh={refetch} />}
      onEndReachedThreshold={0.5}
      // After a failure the next try is up to the reader.
      onEndReached={more.isLoadMoreError ? undefined : more.loadMore}
      ListFooterComponent={<LoadMore {...more} />}
    />
  );
}

/** A second quick tap finds the screen open already. */
const openOrder = (id: string) => router.navigate({ pathname: '/orders/[id]', params: { id } });

function Row({ row }: { row: HistoryRow }) {
  if (row.kind === 'header') {
    const { dateLabel, ownerLabel, timingLabel, open } = row;
    return (
      <View style={historyColumn}>
        <GroupHeader {...{ dateLabel, ownerLabel, timingLabel, open }} />
      </View>
    );
  }
  return (
    <View style={historyColumn}>
      {row.firstOfGroup ? null : <RowSeparator />}
      <TicketRow order={row.order} onOpen={openOrder} />
    </View>
  );
}

type LoadMoreProps = {
  canLoadMore: boolean;
  isLoadingMore: boolean;
  isLoadMoreError: boolean;
  loadMore: () => void;
};

function LoadMore({ canLoadMore, isLoadingMore, isLoadMoreError, loadMore }: LoadMoreProps) {
  if (!canLoadMore) return null;
  const hasFailed = isLoadMoreError && !isLoadingMore;
  return (
    <View style={[historyColumn, styles.more]}>
      {hasFailed ? (
        <Text tone="muted" aria-live="polite" style={styles.failure}>
          No se pudieron cargar los tickets.
        </Text>
      ) : null}
      <Button
        title={hasFailed ? 'Reintentar' : 'Cargar más'}
        accessibilityLabel={isLoadingMore ? 'Cargando…' : undefined}
        variant="secondary"
        loading={isLoadingMore}
        onPress={loadMore}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  more: { gap: space.sm, paddingTop: space.lg },
  failure: { textAlign: 'center' },
});
