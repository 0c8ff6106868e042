import { useRef } from 'react';
import type { AuthInput } from './AuthTextField';

/** Lets the keyboard's "next" key lead from each field of a form to the one after it, and a problem to its field. */
export function useFieldOrder() {
  const fields = useRef<(AuthInput | null)[]>([]);
  const place = (index: number) => ({
    ref(field: AuthInput | null) {
      fields.current[index] = field;
    },
  });
  const leadTo = (index: number) => fields.current[index]?.focus();
  return {
    leadTo,
    field: (index: number) => ({
      ...place(index),
      returnKeyType: 'next' as const,
      onSubmitEditing: () => leadTo(index + 1),
    }),
    lastField: (index: number, onSubmit: () => void) => ({
      ...place(index),
      returnKeyType: 'go' as const,
      onSubmitEditing: onSubmit,
    }),
  };
}
