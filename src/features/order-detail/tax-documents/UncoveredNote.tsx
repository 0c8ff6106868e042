import { StyleSheet } from 'react-native';
import { formatCLP, toDecimal } from '@/core/money/money';
import { useOrder } from '@/domain/orders/orderQueries';
import { CALLED_OFF } from '@/domain/orders/orderStatus';
import type { PosOrder } from '@/domain/orders/types';
import { useRefunded } from '@/domain/sales/payments/useRefunded';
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
  const { data: document } = useDte(documentId);
  const isUnread = documentId !== undefined && !document;
  // A document that doesn't count covers nothing at all, and says so itself.
  const isVoid = document?.status === 'REJECTED' || document?.status === 'VOIDED';
  if (!order || isUnread || isVoid || CALLED_OFF.includes(order.status)) return null;
  if (totalAmount === undefined) return <Note text="Puede no cubrir lo que se agregó después." />;
  return <Uncovered order={order} totalAmount={totalAmount} />;
}

function Uncovered({ order, totalAmount }: { order: PosOrder; totalAmount: string }) {
  const uncovered = toDecimal(order.total).minus(totalAmount);
  // There are no coins below one peso.
  const isAny = mayGetDocument(order) && uncovered.greaterThanOrEqualTo(1);
  const { refunded, isLoading } = useRefunded(isAny ? order.id : null);
  if (!isAny || isLoading) return null;
  const text = `Sin boleta: ${formatCLP(uncovered)}`;
  // Money goes back for an order. The service doesn't tell whether it was for what the document states.
  return (
    <Note text={refunded?.isZero() ? text : `${text}, salvo lo que se haya devuelto de eso.`} />
  );
}

const Note = ({ text }: { text: string }) => (
  <Text aria-live="polite" style={styles.note}>
    {text}
  </Text>
);

/** In line with what stands on the card above. */
const styles = StyleSheet.create({
  note: { paddingHorizontal: space.lg, color: colors.warning },
});
