/*
 * Lays out the page of one online order: summary, contents and delivery in one part, the actions
 * in another. The order comes from useOnlineOrderDetail by the id in the route, and is read again
 * when the page gets the focus. Until there is an order of this branch to show, the same frame
 * holds a note about the other branch, a skeleton or a retry button. The width of the window
 * decides whether the two parts stand side by side or one below the other.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { formatDateTime } from '@/core/dates/dates';
import { useIsElsewhere } from '@/core/session/useIsElsewhere';
import { onlineOrderLabel } from '@/domain/orders/online/onlineOrderLabel';
import { ooKeys } from '@/domain/orders/online/onlineOrderQueries';
import { COMPACT_HEADER_HEIGHT, SubAppHeader } from '@/shell/header/SubAppHeader';
import { OtherBranchNote } from '@/shell/pages/OtherBranchNote';
import { useRefreshOnFocus } from '@/shell/useRefreshOnFocus';
import { Button, DetailSkeleton, Screen, Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { space } from '@/ui/tokens';
import { OnlineOrderActions } from './OnlineOrderActions';
import { OnlineOrderContents } from './OnlineOrderContents';
import { OnlineOrderDelivery } from './OnlineOrderDelivery';
import { OnlineOrderSummary } from './OnlineOrderSummary';
import { useOnlineOrderDetail } from './useOnlineOrderDetail';

/** From this window width on, the actions stand beside the order. */
const TWO_COLUMNS = 820;

export function OnlineOrderDetailPage({ id }: { id: string | undefined }) {
  // The id may be undefined, and a hook can't be skipped, so a key is built in that case too.
  useRefreshOnFocus(ooKeys.detail(id ?? ''));
  const { order, isLoading, refreshing, onRefresh } = useOnlineOrderDetail(id);
  const { width, isLow } = useBreakpoint();
  const { top } = useSafeAreaInsets();
  // Shared by both screens below, so the content doesn't jump when the order arrives. On a low
  // window the header is compact, and the content starts below it and the top inset.
  const frame = {
    contentStyle: isLow && { paddingTop: top + COMPACT_HEADER_HEIGHT },
  };
  const isElsewhere = useIsElsewhere(order?.branchId);
  // Once inside, an order with a branch can only be one from elsewhere, so that case comes first.
  // Without an order there is no branch to name, and what is left is to wait or to offer another
  // try.
  if (!order || isElsewhere) {
    return (
      <Screen {...frame} header={<SubAppHeader title="Pedido online" compact={isLow} />}>
        {order?.branchId ? (
          <OtherBranchNote branchId={order.branchId} what="Este pedido" />
        ) : isLoading ? (
          <DetailSkeleton />
        ) : (
          <View style={styles.part}>
            <Text tone="muted">No se pudo cargar el pedido.</Text>
            <Button title="Reintentar" variant="secondary" onPress={() => void onRefresh()} />
          </View>
        )}
      </Screen>
    );
  }
  // From here on the order exists and belongs here. At a width of 820 the parts form a row, at 819
  // a column with the actions last.
  const isWide = width >= TWO_COLUMNS;
  return (
    <Screen
      {...frame}
      header={
        <SubAppHeader
          title={onlineOrderLabel(order)}
          description={`Recibido ${formatDateTime(order.createdAt)}`}
          compact={isLow}
        />
      }
      refreshing={refreshing}
      onRefresh={() => void onRefresh()}
      keyboardFocusClearance={space.xxl}
    >
      <View style={isWide ? styles.columns : styles.column}>
        <View style={[styles.part, isWide && styles.wide]}>
          <OnlineOrderSummary order={order} />
          <OnlineOrderContents order={order} />
          <OnlineOrderDelivery order={order} />
        </View>
        <View style={isWide && styles.side}>
          <OnlineOrderActions order={order} />
        </View>
      </View>
    </Screen>
  );
}

/**
 * The side column takes 42% of the row until it reaches 360, which happens when the row is about
 * 857 wide. Beyond that the order gets the extra width, until the row stops at 1100.
 */
const styles = StyleSheet.create({
  part: { gap: space.lg },
  column: { width: '100%', maxWidth: 760, alignSelf: 'center', gap: space.xl },
  columns: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    width: '100%',
    maxWidth: 1100,
    alignSelf: 'center',
    gap: space.xl,
  },
  wide: { flex: 1 },
  side: { width: '42%', maxWidth: 360 },
});
