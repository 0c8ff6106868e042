/*
 * Draws the page of one order from its id: header, facts, lines, money summary and a footer with
 * the actions. The order read by useOrder drives all of it, and its branch decides how much is
 * shown: for an order of another branch there is a note instead of the content, and no footer. The
 * action footer, the retry button and the warning share one callback that reads the order again.
 * When such a reading fails, the order already at hand stays on the page under a warning.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { orderKeys } from '@/core/cache/queryKeys';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { useIsElsewhere } from '@/core/session/useIsElsewhere';
import { orderLabel } from '@/domain/orders/orderLabels';
import { useOrder } from '@/domain/orders/orderQueries';
import { usePromotionsOnOpening } from '@/domain/sales/discounts/usePromotionsOnOpening';
import { useHideDock } from '@/shell/dock/useHideDock';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { OtherBranchNote } from '@/shell/pages/OtherBranchNote';
import { useRefreshOnFocus } from '@/shell/useRefreshOnFocus';
import { Callout, Screen, StateView } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { colors, space } from '@/ui/tokens';
import { OrderDetailActions } from './OrderDetailActions';
import { OrderFacts } from './screen/OrderFacts';
import { OrderFinancialSummary } from './screen/OrderFinancialSummary';
import { OrderLines } from './screen/OrderLines';
import { IssueDteButton } from './tax-documents/IssueDteButton';
import { mayGetDocument } from './tax-documents/mayGetDocument';

const TWO_COLUMNS_MIN_WIDTH = 900;

/**
 * Shown for a 404 while there is no order to draw; other failures get the general message.
 */
const NOT_HERE =
  'No encontramos esta orden. Si es de otra sucursal, cambiá a ella y volvé a abrirla.';

export function OrderDetailPage({ id }: { id: string }) {
  const { data: order, isLoading, isError, error, refetch } = useOrder(id);
  // The branch is undefined until the order is read, so the conditions below test `order` before
  // they rely on this answer.
  const isElsewhere = useIsElsewhere(order?.locationId);
  const { width } = useBreakpoint();
  // The footer reports its height once it is laid out, and the content gets that much bottom
  // padding plus a margin. Without it the last lines could end up behind the footer.
  const [footerHeight, setFooterHeight] = useState(0);
  useHideDock();
  useRefreshOnFocus(orderKeys.detail(id));
  // A hook has to run on each render, so an order that is still being read, or that belongs to
  // another branch, is expressed as an empty list rather than by skipping the call.
  usePromotionsOnOpening(order && !isElsewhere ? [order] : []);
  const readAgain = () => void refetch();
  return (
    <Screen
      reserveDock={false}
      contentStyle={[styles.content, { paddingBottom: footerHeight + space.lg }]}
      header={
        <SubAppHeader
          title={order ? orderLabel(order) : 'Orden'}
          description={order?.orderName ?? undefined}
        />
      }
      footer={
        order && !isElsewhere ? (
          <View
            style={styles.footer}
            onLayout={({ nativeEvent }) => setFooterHeight(nativeEvent.layout.height)}
          >
            <OrderDetailActions order={order} onChanged={readAgain} />
          </View>
        ) : null
      }
    >
      <StateView
        loading={isLoading}
        // What was read before stays in sight when reading it again fails.
        error={isError && !order}
        errorLabel={httpStatusOf(error) === 404 ? NOT_HERE : 'No se pudo cargar la orden.'}
        onRetry={readAgain}
      >
        {order && isElsewhere ? (
          <OtherBranchNote branchId={order.locationId} what="Esta orden" />
        ) : null}
        {order && !isElsewhere ? (
          <>
            {isError ? (
              <Callout
                variant="warning"
                title="No se pudo actualizar la orden"
                description="Puede haber cambiado desde que se leyó."
                action={{ label: 'Reintentar', onPress: readAgain }}
              />
            ) : null}
            <OrderFacts order={order} />
            <View style={width >= TWO_COLUMNS_MIN_WIDTH ? styles.columns : styles.stack}>
              <View style={width >= TWO_COLUMNS_MIN_WIDTH && styles.lines}>
                <OrderLines order={order} />
              </View>
              <View style={[styles.summary, width >= TWO_COLUMNS_MIN_WIDTH && styles.narrow]}>
                <OrderFinancialSummary order={order} />
                <IssueDteButton
                  orderId={id}
                  orderStatus={mayGetDocument(order) ? 'COMPLETED' : undefined}
                />
              </View>
            </View>
          </>
        ) : null}
      </StateView>
    </Screen>
  );
}

const styles = StyleSheet.create({
  content: { gap: space.lg },
  columns: { flexDirection: 'row', alignItems: 'flex-start', gap: 24 },
  stack: { gap: space.lg },
  lines: { flex: 1 },
  summary: { gap: space.lg },
  narrow: { width: 340 },
  footer: {
    paddingHorizontal: space.lg,
    paddingTop: space.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
    backgroundColor: colors.bg,
  },
});
