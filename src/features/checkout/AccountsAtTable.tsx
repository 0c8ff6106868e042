/*
 * Lists the open accounts at the cart's table, each with its title, what is still due and its age.
 * The table comes from the cart, the accounts from the open orders grouped by table.
 */
import { ScrollView } from 'react-native';
import { sinceText } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import { dueOf, isPaid } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { mainTableOf } from '@/domain/room/tables/joinedTables';
import { useOpenOrdersByTable, useTables } from '@/domain/room/tables/tableQueries';
import { accountTitle } from '@/domain/sales/cart/accountName';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';

/** Whose the accounts are that the cart could join: the guests before may have left theirs open, as a hotel's do. */
export function AccountsAtTable() {
  const tableId = useActiveOrderStore((cart) => cart.place.tableId);
  const { data: tables } = useTables();
  const { byTableList } = useOpenOrdersByTable();
  const { isLow } = useBreakpoint();
  // Accounts are looked up under the main table, so a cart at a table joined to another finds
  // those of the whole group. A table without any gives an empty list.
  const accounts = byTableList.get(mainTableOf(tables)(tableId ?? '')) ?? [];
  return (
    <ScrollView
      nestedScrollEnabled
      style={{ maxHeight: isLow ? ROWS_HEIGHT.low : ROWS_HEIGHT.usual }}
    >
      {accounts.map((account) => (
        <Text key={account.id} variant="caption">
          {`${accountTitle(account)} · ${sumOf(account)}, ${sinceText(Date.parse(account.createdAt))}`}
        </Text>
      ))}
    </ScrollView>
  );
}

/**
 * A paid account can still be open; it says so instead of showing a sum due.
 */
const sumOf = (account: PosOrder) => (isPaid(account) ? 'ya pagada' : formatCLP(dueOf(account)));

/** Many accounts leave the buttons below in sight. */
const ROWS_HEIGHT = { low: 64, usual: 160 };
