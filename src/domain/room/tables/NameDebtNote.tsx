import { ScrollView, type StyleProp, type TextStyle } from 'react-native';
import { formatCLP, toDecimal } from '@/core/money/money';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { fewOf } from '@/core/text/fewOf';
import { plainName } from '@/core/text/plainName';
import { dueOf } from '@/domain/orders/orderActions';
import { isOnlineOriginChannel, orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { Text } from '@/ui';
import { owedOrders } from './accountTotal';
import { useNamesakes } from './useNamesakes';

type NameDebtNoteProps = {
  /** What is about to be charged. */
  orders: readonly PosOrder[];
  style?: StyleProp<TextStyle>;
};

/** Guests who have two accounts pay one and leave. Two people may share a name, too, so that it keeps nobody from paying. */
export function NameDebtNote({ orders, style }: NameDebtNoteProps) {
  const branchId = useCurrentBranchId();
  const named = new Map(
    owedOrders(orders)
      .filter((order) => order.locationId === branchId && order.orderName && isInHouse(order))
      .map((order) => [plainName(order.orderName), order]),
  );
  const debts = [...named].map(([name, order]) => (
    <NameDebt key={name} order={order} style={style} />
  ));
  if (debts.length <= FEW) return debts;
  return (
    <ScrollView nestedScrollEnabled style={{ maxHeight: MANY_HEIGHT }}>
      {debts}
    </ScrollView>
  );
}

/** All rooms of a group at one table would leave no room for the ways to pay. */
const FEW = 3;
const MANY_HEIGHT = 76;

/** Those who have ordered on the web, or pay a courier, sit nowhere. */
const isInHouse = ({ channel, diningMode }: PosOrder) =>
  !isOnlineOriginChannel(channel) && diningMode !== 'DELIVERY';

type NameDebtProps = Pick<NameDebtNoteProps, 'style'> & { order: PosOrder };

function NameDebt({ order, style }: NameDebtProps) {
  const { accounts, unsent } = useNamesakes(order);
  const others = accounts.filter(isInHouse);
  const count = others.length + unsent.length;
  if (count === 0) return null;
  const waiting =
    unsent.length === 1 ? 'una guardada sin conexión' : `${unsent.length} guardadas sin conexión`;
  const places = [...others.map(orderLabel), ...(unsent.length > 0 ? [waiting] : [])];
  const due = [...others.map(dueOf), ...unsent.map(({ unpaid = 0 }) => unpaid)]
    .reduce((sum, one) => sum.plus(one), toDecimal(0))
    .toNumber();
  const what = count === 1 ? 'otra cuenta' : `otras ${count} cuentas`;
  return (
    <Text variant="caption" style={style}>
      {`${order.orderName?.trim()} tiene ${what} sin pagar: ${fewOf(places)}, ${formatCLP(due)}${count === 1 ? '' : ' en total'}`}
    </Text>
  );
}
