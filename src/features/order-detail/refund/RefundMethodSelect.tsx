/*
 * Offers the form's ways to give money back, and hands the id of the picked one straight to the
 * form.
 */
import { Select } from '@/ui';
import type { RefundFormState } from './useRefundForm';

export function RefundMethodSelect({ form }: { form: RefundFormState }) {
  const { waysBack, methodId, pickMethod } = form;
  return (
    <Select
      label="Método de devolución"
      value={methodId}
      options={waysBack.map(({ id, name }) => ({ value: id, label: name }))}
      onChange={pickMethod}
    />
  );
}
