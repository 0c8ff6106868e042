/*
 * Shows in a full sheet what an order's receipt will look like, with a button that prints it. A
 * footer from the caller switches it to a bill that is still to be paid, which changes the titles,
 * waits for promotions and leaves out how the order was paid. The hooks read the order and what
 * belongs to it, formatReceipt joins them, and ReceiptPreview draws the result. Printing gets the
 * order's id and the shared extras, not the model drawn here.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { serviceNow } from '@/core/dates/serviceClock';
import { useOrder } from '@/domain/orders/orderQueries';
import { useTableCode } from '@/domain/room/tables/tableQueries';
import { useOthersDue } from '@/domain/room/tables/useOthersDue';
import { usePromotionsInForce } from '@/domain/sales/discounts/usePromotionsInForce';
import { BottomSheet, Button, SheetFooter, SheetScroll, StateView, Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { space } from '@/ui/tokens';
import { formatReceipt } from '../documents/formatReceipt';
import { howPaidQuery } from '../documents/readHowPaid';
import { ReceiptPreview } from './ReceiptPreview';
import { usePrintReceipt } from './usePrintReceipt';
import { useReceiptMeta } from './useReceiptMeta';

type ReceiptPreviewSheetProps = {
  orderId: string;
  /** Takes the place of the branch's own, and makes the receipt a bill that isn't paid yet. */
  footer?: string;
  onClose: () => void;
};

/** What will be printed of an order. Draw it while it is open. */
export function ReceiptPreviewSheet({ orderId, footer, onClose }: ReceiptPreviewSheetProps) {
  // React calls the function for the first render only, so the time stays that of the opening
  // however often the sheet is drawn again. A sheet kept mounted while closed would show an old
  // time.
  const [openedAt] = useState(serviceNow);
  // Asked for only when there is a footer. Until it is true, both the preview and the button wait,
  // so no bill shows or prints its sums too early.
  const hasPromotions = usePromotionsInForce(orderId, { enabled: footer !== undefined });
  const { data: order, isLoading, isLoadingError, refetch } = useOrder(orderId);
  const tableLabel = useTableCode(order?.tableId);
  // A bill passes undefined in place of the order, since it isn't paid yet. The data is spread
  // last into the receipt's meta and so wins over fields of the same name.
  const paid = useQuery(howPaidQuery(footer ? undefined : order));
  const receiptMeta = useReceiptMeta();
  const { print, isPrinting } = usePrintReceipt();
  const { isLow } = useBreakpoint();
  const othersDue = useOthersDue(order);
  // Shared by the preview and the print, so that both carry the same footer and the same sum due
  // from others. The table label is added for the preview alone.
  const extra = { footer, othersDue };
  // Only a failed first load of the order shows the error, and retrying reads just the order
  // again. If the payments can't be read, spreading their undefined data adds nothing and the
  // preview still appears.
  return (
    <BottomSheet visible mode="full" title={footer ? 'Precuenta' : 'Comprobante'} onClose={onClose}>
      <SheetScroll style={styles.fill} contentContainerStyle={styles.content}>
        <StateView
          loading={isLoading || !hasPromotions || paid.isLoading}
          error={isLoadingError}
          onRetry={() => void refetch()}
        >
          {order ? (
            <ReceiptPreview
              seenAt={openedAt}
              receipt={formatReceipt(order, {
                ...receiptMeta({ ...extra, tableLabel }),
                ...paid.data,
              })}
            />
          ) : null}
        </StateView>
      </SheetScroll>
      <View style={styles.footer}>
        <SheetFooter>
          <View style={[styles.actions, isLow && styles.beside]}>
            <Button
              title={footer ? 'Imprimir precuenta' : 'Imprimir comprobante'}
              fullWidth={!isLow}
              loading={isPrinting}
              disabled={!order || !hasPromotions}
              onPress={() => void print(orderId, extra)}
            />
            <Text variant="caption" tone="muted" style={isLow ? styles.fill : styles.centered}>
              Resumen informativo. El comprobante no reemplaza una boleta o factura tributaria.
            </Text>
          </View>
        </SheetFooter>
      </View>
    </BottomSheet>
  );
}

/**
 * On a low screen the reversed row puts the button on the right and the notice, which takes the
 * remaining width, on its left.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { padding: space.lg, paddingTop: space.sm },
  footer: { paddingHorizontal: space.lg },
  actions: { gap: space.md },
  // On a turned phone the receipt needs the room.
  beside: { flexDirection: 'row-reverse', alignItems: 'center' },
  centered: { textAlign: 'center' },
});
