/*
 * Shows the orders of the branch that are still going on, with filters, and lets permitted people
 * accept online orders or scan a pickup. useOrdersInbox supplies the lists, counts, filters and
 * permissions, and its `refetch` is shared by the retry buttons and the pickup review. One
 * acceptance object links the rows with the approval sheet, and one review object links the
 * scanner with its sheets. The scanner and the sheets sit beside the list, so they don't depend on
 * what it holds.
 */
import { Redirect, router } from 'expo-router';
import History from 'lucide-react-native/icons/history';
import ScanLine from 'lucide-react-native/icons/scan-line';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { orderKeys } from '@/core/cache/queryKeys';
import { useCan } from '@/core/permissions/grants';
import { ooKeys } from '@/domain/orders/online/onlineOrderQueries';
import { UnsentOrders } from '@/features/alerts/UnsentOrders';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { shellStore } from '@/shell/shellStore';
import { useRefreshOnFocus } from '@/shell/useRefreshOnFocus';
import { Button, HeaderAction, Screen, StateView } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { space } from '@/ui/tokens';
import { OnlineOrderApprovalSheet } from './acceptance/OnlineOrderApprovalSheet';
import { useAcceptFromRow } from './acceptance/useAcceptFromRow';
import { useOnlineOrderAcceptance } from './acceptance/useOnlineOrderAcceptance';
import { emptyInboxText } from './inbox/emptyInboxText';
import { InboxList } from './inbox/InboxList';
import { LoadMoreOrders } from './inbox/LoadMoreOrders';
import { OrderChannelChips } from './inbox/OrderChannelChips';
import { OrderStateChips } from './inbox/OrderStateChips';
import { UnreadNotice } from './inbox/UnreadNotice';
import { useOrdersInbox } from './inbox/useOrdersInbox';
import { AutoAcceptNotice } from './online-list/AutoAcceptNotice';
import { PickupReviewSheets } from './pickup-review/PickupReviewSheets';
import { PickupScanner } from './pickup-review/PickupScanner';
import { usePickupReview } from './pickup-review/usePickupReview';

/** Whatever is still going on at the branch. */
export function OrdersInboxPage() {
  // Regular and online orders are cached under separate keys, so each needs its own refresh when
  // the screen gets focus.
  useRefreshOnFocus(orderKeys.lists());
  useRefreshOnFocus(ooKeys.lists());
  const page = useOrdersInbox();
  const { canHistory, canOnline, state, channel, refetch } = page;
  // The permission to validate isn't enough: without access to online orders there would be
  // nothing to accept.
  const canAccept = useCan('ONLINE_ORDER_VALIDATE') && canOnline;
  const acceptance = useOnlineOrderAcceptance();
  // Works on the same acceptance as the sheet below, whose `takenIds` go to the list. A second
  // instance would leave the rows unaware of what was taken.
  const onAccept = useAcceptFromRow(acceptance);
  const review = usePickupReview(refetch);
  const [isScanning, setScanning] = useState(false);
  const { isLow } = useBreakpoint();
  // People who may see online orders only are sent to the page for those. With neither right they
  // stay, and the empty text is told that they can't see orders. This return has to follow the
  // hooks above, as React needs the same hooks at each render.
  if (!canHistory && canOnline) return <Redirect href="/pos-online-orders" />;

  // The counts also decide about the channel chips. These stay while a channel is chosen, even if
  // ALL is 0; otherwise the filter that emptied the list could not be taken back.
  const { toAccept, active, forgotten, counts } = page.inbox;
  // The inbox is empty only if all three groups are: with 0 to accept, 0 active and 1 forgotten
  // the sum is 1, and the list shows.
  const isEmpty = toAccept.length + active.length + forgotten.length === 0;
  // The screen itself doesn't scroll, since InboxList gets the controls, the state view and the
  // end as parts of its own content. The state view is passed while loading, after an error or
  // with no orders, and is null otherwise.
  return (
    <Screen
      scroll={false}
      padded={false}
      // The orders scroll under the header.
      contentStyle={styles.content}
      header={
        <SubAppHeader
          title="Pedidos"
          description={page.summary}
          compact={isLow}
          actions={
            <>
              {canAccept ? (
                <HeaderAction
                  icon={ScanLine}
                  label="Escanear retiro"
                  onPress={() => setScanning(true)}
                />
              ) : null}
              {canHistory ? (
                <HeaderAction icon={History} label="Historial" onPress={openHistory} />
              ) : null}
            </>
          }
        />
      }
    >
      <InboxList
        page={page}
        canAccept={canAccept}
        takenIds={acceptance.takenIds}
        onAccept={onAccept}
        controls={
          <>
            <UnsentOrders />
            <UnreadNotice since={page.unreadSince} onRetry={refetch} />
            {page.autoAcceptBlocked ? <AutoAcceptNotice /> : null}
            <View style={[styles.filters, isLow && styles.beside]}>
              <View style={isLow && styles.half}>
                <OrderStateChips active={state} onSelect={afterEmptyingSearch(page.setState)} />
              </View>
              {counts.ALL > 0 || channel !== 'ALL' ? (
                <View style={isLow && styles.half}>
                  <OrderChannelChips
                    counts={counts}
                    active={channel}
                    isLoading={page.isLoading}
                    onSelect={afterEmptyingSearch(page.setChannel)}
                  />
                </View>
              ) : null}
            </View>
          </>
        }
        absence={
          page.isLoading || page.isError || isEmpty ? (
            <StateView
              loading={page.isLoading}
              error={page.isError}
              errorLabel="No se pudieron cargar los pedidos."
              onRetry={refetch}
              empty={isEmpty}
              emptyLabel={emptyInboxText({
                canSee: canHistory || canOnline,
                hasMore: page.hasMore,
                state,
                channel,
              })}
            />
          ) : null
        }
        end={
          <>
            {page.hasMore ? <LoadMoreOrders {...page} /> : null}
            {/* It would stand where the first orders are about to come. */}
            {canHistory && !page.isLoading ? (
              <Button variant="secondary" title="Ver historial de pedidos" onPress={openHistory} />
            ) : null}
          </>
        }
      />
      <OnlineOrderApprovalSheet acceptance={acceptance} />
      <PickupReviewSheets review={review} onCollected={refetch} />
      {canAccept ? (
        <PickupScanner
          visible={isScanning}
          onClose={() => setScanning(false)}
          onFound={review.open}
          onSaleFound={review.handOverSale}
        />
      ) : null}
    </Screen>
  );
}

/**
 * Used by the header and by the button at the end of the list, both shown only with the right to
 * the history.
 */
const openHistory = () => router.navigate('/orders/historial');

/** Whoever picks a filter wants all that it has. */
const afterEmptyingSearch =
  <Choice,>(select: (choice: Choice) => void) =>
  (choice: Choice) => {
    // The search is shared by the shell and not owned by this page. Left in place, it would go on
    // narrowing the list under the new filter.
    shellStore.getState().setSearchQuery('');
    select(choice);
  };

/**
 * On low screens `beside` puts the two groups of chips in one row, and `half` gives each the same
 * share of its width. If the channel chips are absent, the state chips take the whole row.
 */
const styles = StyleSheet.create({
  content: { paddingTop: 0 },
  filters: { gap: space.lg },
  // Or the dock would cover what accepts the first order.
  beside: { flexDirection: 'row', alignItems: 'center' },
  half: { flex: 1 },
});
