/*
 * Puts the ticket history on a screen: controls on top, and below them the list or a state
 * message. All data and filter state come from useOrderHistory, whose remaining fields are exactly
 * the props of HistoryList. Without the permission to view, a plain notice takes the place of the
 * whole page.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { orderKeys } from '@/core/cache/queryKeys';
import { COMPACT_HEADER_HEIGHT, SubAppHeader } from '@/shell/header/SubAppHeader';
import { rowColumn } from '@/shell/pages/pageLayout';
import { useRefreshOnFocus } from '@/shell/useRefreshOnFocus';
import { Screen, StateView } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { HistoryControls } from './HistoryControls';
import { HistoryList } from './HistoryList';
import { useOrderHistory } from './useOrderHistory';

export function OrderHistoryPage() {
  useRefreshOnFocus(orderKeys.lists());
  const { isLow } = useBreakpoint();
  const { top } = useSafeAreaInsets();
  const { canView, filters, isFiltering, filterKey, isLoading, isError, ...list } =
    useOrderHistory();
  // This return must stay below the hooks, which have to run in the same order at every render.
  if (!canView) {
    return (
      <Screen header={<SubAppHeader title="Tickets" />}>
        <StateView empty emptyLabel="No tenés acceso al historial de tickets." />
      </Screen>
    );
  }
  // Rows win over loading and error, so a failed refresh leaves the loaded tickets on screen. The
  // key remounts the list when the branch, status or search changes, so a new result does not
  // inherit the old scroll position. The controls stay outside it and keep their focus while
  // somebody types.
  return (
    <Screen
      scroll={false}
      padded={false}
      header={
        <SubAppHeader
          title="Tickets"
          description="Historial de pedidos de la sucursal"
          compact={isLow}
        />
      }
      contentStyle={isLow && { paddingTop: top + COMPACT_HEADER_HEIGHT }}
    >
      <HistoryControls {...filters} />
      {list.rows.length > 0 ? (
        <HistoryList key={filterKey} {...list} />
      ) : (
        <View style={rowColumn}>
          <StateView
            loading={isLoading}
            error={isError}
            errorLabel="No se pudieron cargar los tickets."
            onRetry={list.refetch}
            empty
            emptyLabel={
              isFiltering ? 'Ningún ticket coincide con el filtro.' : 'Todavía no hay pedidos.'
            }
          />
        </View>
      )}
    </Screen>
  );
}
