import { ChipGroup } from '@/ui';
import { RefundMethodSelect } from './RefundMethodSelect';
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
  </>
);
