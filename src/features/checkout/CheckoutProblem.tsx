/*
 * Tells whoever charges why a press led to no payment. The prompt about an occupied table wins
 * over an error text when both are set, and it brings the list of open accounts with it; with
 * neither, nothing is drawn.
 */
import { View } from 'react-native';
import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { Callout, Text } from '@/ui';
import { AccountsAtTable } from './AccountsAtTable';

type CheckoutProblemProps = {
  checkout: Pick<PosCheckout, 'error' | 'joinTablePrompt'>;
  /** What went wrong in the sheet itself. */
  ownError?: string | null;
};

/** Why the last press did not charge. */
export function CheckoutProblem({ checkout, ownError }: CheckoutProblemProps) {
  // Falls back on null or undefined alone, so the sheet's own message replaces that of the
  // checkout.
  const error = ownError ?? checkout.error;
  if (checkout.joinTablePrompt) {
    return (
      <View role="alert">
        <Callout
          variant="warning"
          title="La mesa ya tiene una cuenta abierta"
          description="Volvé al carrito para elegir otra mesa, o guardá el pedido y sumalo a esa cuenta."
        >
          <AccountsAtTable />
        </Callout>
      </View>
    );
  }
  if (!error) return null;
  return (
    <Text role="alert" tone="danger" style={{ textAlign: 'center' }}>
      {error}
    </Text>
  );
}
