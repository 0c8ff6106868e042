/*
 * Shows two lists of tickets, refundable and refunded, and opens the refund sheet for the one that
 * is tapped. Both lists are queried whichever is in sight, because the chips show both counts. The
 * chosen name selects the query, the texts and the look of the rows. A refund can move a ticket
 * from one list to the other, so reading again covers both.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { orderKeys } from '@/core/cache/queryKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { formatQuantity } from '@/core/text/quantity';
import { useOrders } from '@/domain/orders/orderQueries';
import { ListPage } from '@/shell/pages/ListPage';
import { useRefreshOnFocus } from '@/shell/useRefreshOnFocus';
import { Badge, ChipGroup, Text } from '@/ui';
import { font, space } from '@/ui/tokens';
import { RefundSheet } from '../RefundSheet';
import { RefundRow } from './RefundRow';
import { useRefundableOrders } from './refundableOrders';
import { REFUND_LISTS, type RefundListName } from './refundLists';

/**
 * Limit for both lists; the footer says so when there are more.
 */
const SHOWN = 50;

/** The tickets whose money can still go back, and those whose money has. */
export function RefundsPage() {
  useRefreshOnFocus(orderKeys.lists());
  const locationId = useCurrentBranchId();
  const lists = {
    refundable: useRefundableOrders(locationId, SHOWN),
    refunded: useOrders({ status: 'REFUNDED', locationId, limit: SHOWN }),
  };
  const [name, setName] = useState<RefundListName>('refundable');
  // The order whose sheet is open, from either list; null keeps the sheet unmounted, so each
  // opening starts it afresh.
  const [refundedId, setRefundedId] = useState<string | null>(null);

  const query = lists[name];
  const { title, emptyLabel, color } = REFUND_LISTS[name];
  const rows = query.data?.items ?? [];
  // Counts what the server has, not what was loaded: with 50 rows of 120 the badge says 120 and
  // the footer appears. Before an answer both are 0, and neither shows.
  const total = query.data?.meta.total ?? rows.length;
  const countOf = (list: RefundListName) => {
    const count = lists[list].data?.meta.total;
    // Compared with undefined so that a real count of 0 shows as 0 and not as still loading.
    return count === undefined ? '…' : formatQuantity(count);
  };
  /** Answers for the list in sight. */
  const readBoth: typeof query.refetch = async (options) => {
    // Started together, so the wait is as long as the slower of the two.
    const [refundable, refunded] = await Promise.all([
      lists.refundable.refetch(options),
      lists.refunded.refetch(options),
    ]);
    // The page takes this as the refetch of the query it shows, so it has to get that list's
    // result back.
    return name === 'refundable' ? refundable : refunded;
  };
  return (
    <ListPage
      title="Devoluciones"
      description="Tocá un ticket para reembolsar"
      filters={
        <>
          <ChipGroup
            value={name}
            options={[
              { value: 'refundable', label: `Reembolsables · ${countOf('refundable')}` },
              { value: 'refunded', label: `Reembolsadas · ${countOf('refunded')}` },
            ]}
            onChange={setName}
          />
          {rows.length > 0 ? (
            <View style={styles.title}>
              <Text role="heading" style={styles.strong}>
                {title}
              </Text>
              <Badge label={formatQuantity(total)} color={color} />
            </View>
          ) : null}
        </>
      }
      query={{ ...query, refetch: readBoth }}
      rows={rows}
      renderRow={(order) => (
        <RefundRow order={order} list={name} onPress={() => setRefundedId(order.id)} />
      )}
      errorLabel="No se pudo cargar."
      emptyLabel={emptyLabel}
      footer={
        total > rows.length ? (
          <Text variant="caption" tone="muted">
            {`Se muestran los ${rows.length} más recientes de ${formatQuantity(total)}. Para uno más viejo, buscalo por número en Historial y reembolsalo desde el ticket.`}
          </Text>
        ) : null
      }
    >
      {refundedId ? (
        <RefundSheet
          orderId={refundedId}
          onRefunded={() => void readBoth()}
          onClose={() => setRefundedId(null)}
        />
      ) : null}
    </ListPage>
  );
}

const styles = StyleSheet.create({
  title: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  strong: { fontWeight: font.weight.bold },
});
