/*
 * Puts together the online orders screen: a header with its actions, then either the list or a
 * state for loading, failure or emptiness. The orders come from `useOnlineOrdersPageState`, and
 * pulling, retrying and a collected pickup all end in its `refetch`. For those who may validate
 * orders there is also a scanner, which hands what it finds to `review`, whose sheets take over
 * from there.
 */
import { router } from 'expo-router';
import Globe from 'lucide-react-native/icons/globe';
import ScanLine from 'lucide-react-native/icons/scan-line';
import Users from 'lucide-react-native/icons/users';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useOnlineOrdersRealtime } from '@/domain/alerts/useOnlineOrdersRealtime';
import { ooKeys } from '@/domain/orders/online/onlineOrderQueries';
import { COMPACT_HEADER_HEIGHT, SubAppHeader } from '@/shell/header/SubAppHeader';
import { rowColumn } from '@/shell/pages/pageLayout';
import { useRefreshOnFocus } from '@/shell/useRefreshOnFocus';
import { HeaderAction, Screen, StateView } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { usePulledRefresh } from '@/ui/screen/usePulledRefresh';
import { space } from '@/ui/tokens';
import { UnreadNotice } from '../inbox/UnreadNotice';
import { useOnlineOrdersPageState } from '../online/useOnlineOrdersPageState';
import { PickupReviewSheets } from '../pickup-review/PickupReviewSheets';
import { PickupScanner } from '../pickup-review/PickupScanner';
import { usePickupReview } from '../pickup-review/usePickupReview';
import { AutoAcceptNotice } from './AutoAcceptNotice';
import { OnlineOrdersList } from './OnlineOrdersList';
import { StoppedWebNote } from './StoppedWebNote';

export function OnlineOrdersListPage() {
  useOnlineOrdersRealtime();
  // Covers the time spent on another page: coming back to this one refreshes the lists of online
  // orders.
  useRefreshOnFocus(ooKeys.lists());
  const { isLow } = useBreakpoint();
  const { top } = useSafeAreaInsets();
  const branchId = useCurrentBranchId();
  // Decides on both the header button and the scanner with its sheets, so the button can't appear
  // without something to open.
  const canScan = useCan('ONLINE_ORDER_VALIDATE');
  const canSeeFollowers = useCan('CUSTOMERS_VIEW');
  const [isScanning, setScanning] = useState(false);
  // What stays in `state` is the summary, the pages and the two flags that choose what is shown.
  const { items, refetch, autoAcceptBlocked, unreadSince, ...state } = useOnlineOrdersPageState();
  const pulling = usePulledRefresh(refetch);
  const review = usePickupReview(() => void refetch());
  // Kept apart from the other notices because it is used twice: among them above the list, and
  // alone below the empty state. Without a branch there is none.
  const webNote = branchId ? <StoppedWebNote branchId={branchId} orders={items} /> : null;
  // These are handed to the list as its header and scroll away with the orders, so they are not
  // shown while the list isn't.
  const notices = (
    <View style={[rowColumn, styles.notices]}>
      <UnreadNotice since={unreadSince} onRetry={() => void refetch()} />
      {autoAcceptBlocked ? <AutoAcceptNotice /> : null}
      {webNote}
    </View>
  );
  // The screen itself must not scroll, because the list does: inside another scroll view it would
  // lose its virtualization. The list needs at least one order and neither flag set, so after a
  // failure `StateView` with its retry takes its place even if orders are at hand. On a low screen
  // the content is moved down by the top inset plus the height of the compact header.
  return (
    <Screen
      scroll={false}
      padded={false}
      header={
        <SubAppHeader
          title="Pedidos online"
          description={state.summary}
          compact={isLow}
          actions={
            <>
              {canScan ? (
                <HeaderAction
                  icon={ScanLine}
                  label="Escanear retiro"
                  onPress={() => setScanning(true)}
                />
              ) : null}
              {canSeeFollowers ? (
                <HeaderAction
                  icon={Users}
                  label="Seguidores"
                  onPress={() => router.navigate('/online/followers')}
                />
              ) : null}
            </>
          }
        />
      }
      contentStyle={isLow && { paddingTop: top + COMPACT_HEADER_HEIGHT }}
    >
      {items.length > 0 && !state.isLoading && !state.isError ? (
        <OnlineOrdersList orders={items} notices={notices} pages={state.pages} {...pulling} />
      ) : (
        <View style={rowColumn}>
          <StateView
            loading={state.isLoading}
            error={state.isError}
            errorLabel="No se pudieron cargar los pedidos online."
            onRetry={() => void refetch()}
            empty
            emptyIcon={Globe}
            emptyLabel="Todavía no hay pedidos online."
          />
          {state.isLoading || state.isError ? null : webNote}
        </View>
      )}
      {canScan ? (
        <>
          <PickupScanner
            visible={isScanning}
            onClose={() => setScanning(false)}
            onFound={review.open}
            onSaleFound={review.handOverSale}
          />
          <PickupReviewSheets review={review} onCollected={() => void refetch()} />
        </>
      ) : null}
    </Screen>
  );
}

/**
 * The gap falls only between notices that are drawn: one that is null leaves no empty space.
 */
const styles = StyleSheet.create({ notices: { gap: space.lg } });
