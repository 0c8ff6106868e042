/*
 * Asks whether the order belongs to an open account of the same name, with a button for each such
 * account and one to save it separately. The accounts come from `saving`, which also carries out
 * the choice; the cart store tells which account is being joined and what would be lost by it.
 */
import { ScrollView, StyleSheet } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { dueOf } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { useTables } from '@/domain/room/tables/tableQueries';
import { accountTitle } from '@/domain/sales/cart/accountName';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { lostInAccount } from '@/domain/sales/cart/lostInAccount';
import { Button, Callout } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { space } from '@/ui/tokens';
import type { SaveOrder } from '../useSaveOrder';

type WhoseAccountProps = {
  isProcessing: boolean;
  saving: SaveOrder;
  /** Its buttons have just taken the place of another. */
  isNew: boolean;
};

/** Somebody who orders again would otherwise have two accounts, pay one and leave. Two guests may share a name, too. */
export function WhoseAccount({ isProcessing, saving, isNew }: WhoseAccountProps) {
  const { namesakes } = saving;
  const { data: tables = [] } = useTables();
  // A join attaches the cart to the account first, so this id picks the one button that shows as
  // loading while the others are merely disabled.
  const joinedId = useActiveOrderStore(({ attachedOrder }) => attachedOrder?.id);
  const [first] = namesakes;
  // A single account is described in the callout, with its title and its debt, and its button
  // stays short. With two or more, that sentence is dropped and each button carries the title and
  // the debt of its own account.
  const isOne = namesakes.length === 1;
  const lost = useActiveOrderStore(lostInAccount);
  const { isLow } = useBreakpoint();
  // The name is taken out before the title is made, as the callout gives it already. The table's
  // code is null for an account without a table, and also while the tables haven't loaded.
  const titleOf = ({ orderName: _, ...account }: PosOrder) =>
    accountTitle(account, tables.find(({ id }) => id === account.tableId)?.code ?? null);
  // While `isNew` holds, a press does nothing: a second tap that was meant for the earlier button
  // would otherwise join an account or save another one unasked.
  return (
    <>
      <Callout
        role="alert"
        title={`Ya hay ${isOne ? 'una cuenta abierta' : `${namesakes.length} cuentas abiertas`} de ${first?.orderName}`}
        description={[
          first && isOne && `Es la ${titleOf(first)} y debe ${formatCLP(dueOf(first))}.`,
          'Si es la misma persona, sumale este pedido.',
          lost,
        ]
          .filter(Boolean)
          .join(' ')}
      />
      <ScrollView
        nestedScrollEnabled
        keyboardShouldPersistTaps="handled"
        style={{ maxHeight: isLow ? ROWS_HEIGHT.low : ROWS_HEIGHT.usual }}
        contentContainerStyle={styles.rows}
      >
        {namesakes.map((account) => (
          <Button
            key={account.id}
            title={
              isOne
                ? 'Sumar a la cuenta'
                : `Sumar a la ${titleOf(account)} · ${formatCLP(dueOf(account))}`
            }
            loading={isProcessing && account.id === joinedId}
            disabled={isProcessing}
            onPress={() => isNew || void saving.joinAccount(account)}
          />
        ))}
      </ScrollView>
      <Button
        title="Guardar otra cuenta"
        variant="secondary"
        disabled={isProcessing}
        onPress={() => isNew || void saving.saveTab()}
      />
    </>
  );
}

/** The last one in sight is cut off, which tells that there are more. */
const ROWS_HEIGHT = { low: 86, usual: 214 };

const styles = StyleSheet.create({
  rows: { gap: space.md },
});
