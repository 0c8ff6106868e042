/*
 * Lists charges that got no answer, one button for each pair of order and amount, and opens the
 * order so that its charge can be finished before the count. With an empty list it renders
 * nothing. Unlike the open orders, it isn't marked as an obstacle.
 */
import { router } from 'expo-router';
import { formatCLP } from '@/core/money/money';
import { accountTitle } from '@/domain/sales/cart/accountName';
import { Button } from '@/ui';
import type { UnheardAccount } from '../useUnheardAccounts';
import { ClosingBlock } from './ClosingBlock';

type UnheardAccountsBlockProps = {
  accounts: readonly UnheardAccount[];
  /** Called before another screen opens. */
  onLeave: () => void;
};

/** Whoever closes the till now takes their money for a surplus, or for nobody's. */
export function UnheardAccountsBlock({ accounts, onLeave }: UnheardAccountsBlockProps) {
  if (accounts.length === 0) return null;
  return (
    <ClosingBlock
      title={`${accounts.length} cobro(s) sin respuesta`}
      description="Si el cliente pagó, terminá el cobro antes de contar: todavía no figura en esta caja."
    >
      {accounts.map(({ order, given }) => (
        <Button
          key={`${order.id} ${given}`}
          title={`${accountTitle(order)} · ${formatCLP(given)}`}
          variant="secondary"
          onPress={() => {
            // Has to come before the navigation, as the prop promises its caller.
            onLeave();
            router.navigate({ pathname: '/orders/[id]', params: { id: order.id } });
          }}
        />
      ))}
    </ClosingBlock>
  );
}
