/*
 * Offers the next page of orders, with a note that the counters cover loaded orders only. A failed
 * attempt adds a warning and retitles the button, but both titles call the same loadMore, so
 * retrying needs no path of its own.
 */
import { Button, Callout, Text } from '@/ui';
import type { OrdersInboxState } from './useOrdersInbox';

type LoadMoreOrdersProps = Pick<OrdersInboxState, 'loadingMore' | 'loadMoreError' | 'loadMore'>;

export const LoadMoreOrders = ({ loadingMore, loadMoreError, loadMore }: LoadMoreOrdersProps) => (
  <>
    <Text variant="caption" tone="muted">
      Hay más pedidos por cargar. Los contadores corresponden a los pedidos cargados.
    </Text>
    {loadMoreError ? (
      <Callout
        variant="warning"
        title="No se cargaron más pedidos"
        description="Tus pedidos actuales siguen visibles. Podés reintentar."
      />
    ) : null}
    <Button
      variant="secondary"
      title={loadMoreError ? 'Reintentar carga' : 'Cargar más pedidos'}
      loading={loadingMore}
      onPress={loadMore}
    />
  </>
);
