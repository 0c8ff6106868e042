/*
 * Shows the movements of a query that the caller owns, along with its loading, error and empty
 * states. MovementRow draws each one.
 */
import History from 'lucide-react-native/icons/history';
import { Fragment, type ReactNode } from 'react';
import { View } from 'react-native';
import type { useInventoryItemTransactions } from '@/domain/stock/inventory/inventoryQueries';
import { RowSeparator, StateView } from '@/ui';
import { MovementRow } from './MovementRow';

type MovementListProps = {
  /**
   * Taken from the hook itself, so the prop follows whatever that hook returns.
   */
  query: ReturnType<typeof useInventoryItemTransactions>;
  unit: string;
  skeletonRows?: number;
  /** Below the movements, if there are any. */
  footer?: ReactNode;
};

export function MovementList({ query, unit, skeletonRows, footer }: MovementListProps) {
  // While loading or after a failed load this is empty too, so StateView gets loading and error
  // beside empty to tell the cases apart.
  const movements = query.data?.items ?? [];
  return (
    <StateView
      loading={query.isLoading}
      skeletonRows={skeletonRows}
      error={query.isLoadingError}
      errorLabel="No se pudieron cargar los movimientos."
      onRetry={() => void query.refetch()}
      empty={movements.length === 0}
      emptyLabel="Sin movimientos registrados."
      emptyIcon={History}
    >
      <View>
        {movements.map((movement, index) => (
          <Fragment key={movement.id}>
            {index > 0 ? <RowSeparator inset={48} /> : null}
            <MovementRow movement={movement} unit={unit} />
          </Fragment>
        ))}
      </View>
      {footer}
    </StateView>
  );
}
