/*
 * Lets the user choose how a refund over several payments is spread, and shows the total that goes
 * back. The form passed in holds all the state: the chips write the strategy, which decides
 * between the method select and a breakdown by method.
 */
import { formatCLP } from '@/core/money/money';
import { leftOf } from '@/domain/sales/payments/leftOf';
import { Callout, ChipGroup } from '@/ui';
import { RefundMethodSelect } from './RefundMethodSelect';
import { leftByMethod } from './refundAmounts';
import type { RefundFormState } from './useRefundForm';

const STRATEGIES = [
  { value: 'MIRROR', label: 'Espejo (cada método)' },
  { value: 'SINGLE', label: 'Un método' },
] as const;

/** How the money of several payments goes back. */
export const OrderRefundFields = ({ form }: { form: RefundFormState }) => (
  <>
    <ChipGroup
      label="Estrategia"
      value={form.strategy}
      options={STRATEGIES}
      onChange={form.setStrategy}
    />
    {form.strategy === 'SINGLE' ? <RefundMethodSelect form={form} /> : null}
    <Callout
      title={`Se devuelven ${formatCLP(leftOf(form.refundable))}`}
      description={form.strategy === 'MIRROR' ? waysOf(form) : undefined}
    />
  </>
);

const waysOf = ({ refundable, methods }: RefundFormState) =>
  leftByMethod(refundable)
    .map(({ methodId, amount }) => {
      // A method missing from the list still shows its amount, under a generic name, so no part
      // drops out.
      const name = methods.find(({ id }) => id === methodId)?.name ?? 'Método';
      return `${name} ${formatCLP(amount)}`;
    })
    .join(' · ');
