import { formatCLP } from '@/core/money/money';
import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { Button, useKeyboardHeight } from '@/ui';
import { CartLineProblems, useOtherProblem } from '../../CartLineProblems';
import { ChargeAction } from '../../ChargeAction';
import { CheckoutProblem } from '../../CheckoutProblem';
import type { ChargeTotals } from '../useChargeTotals';
import { ChargeBreakdown } from './ChargeBreakdown';

type ChargeFooterProps = {
  checkout: PosCheckout;
  totals: ChargeTotals;
  /** There is room for how the total comes about. */
  hasBreakdown: boolean;
  /** Nothing is left to enter: the press only settles what was paid. */
  isPaid: boolean;
  onCharge: () => void;
  /** Given while parts of the sale are paid, so that nobody charges it whole. */
  onContinueSplit?: () => void;
};

export function ChargeFooter({
  checkout,
  totals: { breakdown, due, missing, canCharge },
  hasBreakdown,
  isPaid,
  onCharge,
  onContinueSplit,
}: ChargeFooterProps) {
  const isTyping = useKeyboardHeight() > 0;
  const error = useOtherProblem(checkout.error);
  const lacksMethod = !isPaid && !checkout.methodName;
  const problem = (error || checkout.joinTablePrompt) && (
    <CheckoutProblem checkout={{ ...checkout, error }} />
  );
  return (
    <>
      {hasBreakdown && !isTyping ? <ChargeBreakdown {...breakdown} /> : null}
      <CartLineProblems error={checkout.error} />
      {onContinueSplit ? (
        <>
          {problem}
          <Button title="Seguir con el pago dividido" onPress={onContinueSplit} />
        </>
      ) : (
        <ChargeAction
          alert={problem}
          tender={checkout.tender}
          total={breakdown.grandTotal}
          // The button itself asks for the method.
          missing={isPaid || lacksMethod ? null : missing}
          title={lacksMethod ? 'Elegí un método' : `Cobrar · ${formatCLP(breakdown.grandTotal)}`}
          due={due}
          loading={checkout.isProcessing}
          disabled={!canCharge && !isPaid}
          problem={checkout.tipProblem}
          onPress={onCharge}
        />
      )}
    </>
  );
}
