import { Select } from '@/ui';
import type { RefundFormState } from './useRefundForm';

export function RefundMethodSelect({ form }: { form: RefundFormState }) {
  const { methods, methodId, pickMethod } = form;
  return (
    <Select
      label="Método de devolución"
      value={methodId}
      options={methods.map(({ id, name }) => ({ value: id, label: name }))}
      onChange={pickMethod}
    />
  );
}
