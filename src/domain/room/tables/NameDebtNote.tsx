import { ScrollView, type StyleProp, type TextStyle } from 'react-native';
import { formatCLP, toDecimal } from '@/core/money/money';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { fewOf } from '@/core/text/fewOf';
import { plainName } from '@/core/text/plainName';
import { dueOf } from '@/domain/orders/orderActions';
import { isOnlineOriginChannel, orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { Text } from '@/ui';
import { owedOrders } from './accountTotal';
import { type NamedAccount, useNamesakes } from './useNamesakes';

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
    <NameDebt key={name} account={order} style={style} />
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

/** The same for a cart that was given a name, and is charged at once. */
export function CartNameDebtNote({ style }: Pick<NameDebtNoteProps, 'style'>) {
  const cartId = useActiveOrderStore((cart) => cart.committedOfflineId);
  const orderName = useActiveOrderStore((cart) => cart.orderName);
  const tableId = useActiveOrderStore((cart) => cart.place.tableId);
  const isDelivery = useActiveOrderStore((cart) => cart.diningMode === 'DELIVERY');
  if (!orderName || isDelivery) return null;
  return <NameDebt account={{ id: cartId, orderName, tableId }} cartId={cartId} style={style} />;
}

/** Those who have ordered on the web, or pay a courier, sit nowhere. */
const isInHouse = ({ channel, diningMode }: PosOrder) =>
  !isOnlineOriginChannel(channel) && diningMode !== 'DELIVERY';

type NameDebtProps = Pick<NameDebtNoteProps, 'style'> & {
  account: NamedAccount;
  /** Once a cart was sent, its own order may be among the others. */
  cartId?: string | null;
};

function NameDebt({ account, cartId, style }: NameDebtProps) {
  const { accounts, unsent } = useNamesakes(account);
  const isOther = ({ offlineId }: PosOrder) => !cartId || (offlineId && offlineId !== cartId);
  const others = accounts.filter((one) => isInHouse(one) && isOther(one));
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
      {`${account.orderName?.trim()} tiene ${what} sin pagar: ${fewOf(places)}, ${formatCLP(due)}${count === 1 ? '' : ' en total'}`}
    </Text>
  );
}
