import { StyleSheet } from 'react-native';
import { formatCLP, toDecimal } from '@/core/money/money';
import { useOrder } from '@/domain/orders/orderQueries';
import { CALLED_OFF } from '@/domain/orders/orderStatus';
import type { PosOrder } from '@/domain/orders/types';
import { Text } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { useDte } from './dteQueries';
import { mayGetDocument } from './mayGetDocument';

type UncoveredNoteProps = {
  orderId: string;
  documentId: string | undefined;
  /** What the document states; missing where another device had it issued. */
  totalAmount: string | undefined;
};

/** What people have paid since the order got its document, and has none. */
export function UncoveredNote({ orderId, documentId, totalAmount }: UncoveredNoteProps) {
  const { data: order } = useOrder(orderId);
  const { data: document, isLoading } = useDte(documentId);
  // A document that doesn't count covers nothing at all, and says so itself.
  const isVoid = document?.status === 'REJECTED' || document?.status === 'VOIDED';
  const text = isLoading || isVoid ? null : uncoveredText(order, totalAmount);
  return text ? (
    <Text aria-live="polite" style={styles.note}>
      {text}
    </Text>
  ) : null;
}

function uncoveredText(order: PosOrder | undefined, totalAmount: string | undefined) {
  if (!order || CALLED_OFF.includes(order.status)) return null;
  if (totalAmount === undefined) return 'Puede no cubrir lo que se agregó después.';
  const uncovered = toDecimal(order.total).minus(totalAmount);
  // There are no coins below one peso.
  const isOwed = mayGetDocument(order) && uncovered.greaterThanOrEqualTo(1);
  return isOwed ? `Sin boleta: ${formatCLP(uncovered)}` : null;
}

/** In line with what stands on the card above. */
const styles = StyleSheet.create({
  note: { paddingHorizontal: space.lg, color: colors.warning },
});
