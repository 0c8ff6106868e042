import { useQuery } from '@tanstack/react-query';
import type { StyleProp, TextStyle } from 'react-native';
import { dueOf } from '@/domain/orders/orderActions';
import { orderQuery } from '@/domain/orders/orderQueries';
import type { PosOrder } from '@/domain/orders/types';
import { NameDebtNote } from './NameDebtNote';
import { TableDebtNote } from './TableDebtNote';

type DebtNotesProps = { order: PosOrder; style?: StyleProp<TextStyle> };

/** What the guests of an order owe besides, for whoever is about to charge it. */
export const DebtNotes = ({ order, style }: DebtNotesProps) => (
  <>
    {/* What the table owes is told elsewhere, too, and a turned phone has only one of them in sight. */}
    <NameDebtNote orders={[order]} style={style} />
    <TableDebtNote order={order} style={style} />
  </>
);

type DebtNotesOfOrderProps = {
  orderId: string;
  /** What a part of it comes to. Its guests leave with the last one, and not before. */
  part?: number;
};

/** As far as the order was read before: charging it waits for nothing more. */
export function DebtNotesOfOrder({ orderId, part }: DebtNotesOfOrderProps) {
  const { data: order } = useQuery({ ...orderQuery(orderId), enabled: false });
  if (!order || (part !== undefined && part < dueOf(order))) return null;
  return <DebtNotes order={order} style={{ textAlign: 'center' }} />;
}
