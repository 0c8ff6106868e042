import { useState } from 'react';
import { valueForKind } from '@/core/text/quantity';
import type { CartDiscount } from '../cart/types';
import { previewDiscount } from './previewDiscount';
import { useLargeDiscountPolicy } from './useLargeDiscountPolicy';

/** A discount while it is typed. `base` is what it is taken off, after what was `taken` off before. */
export function useDiscountFields(base: number, current: CartDiscount | null = null, taken = 0) {
  const policy = useLargeDiscountPolicy();
  const [mode, setMode] = useState(current?.mode ?? 'FIXED');
  const [value, setValue] = useState(String(current?.value ?? ''));
  const [reason, setReason] = useState(current?.reason ?? '');
  return {
    mode,
    changeMode(next: CartDiscount['mode']) {
      setMode(next);
      setValue(valueForKind(next, value));
    },
    value,
    changeValue: setValue,
    reason,
    setReason,
    preview: previewDiscount(mode, value, base, policy, taken),
  };
}

export type DiscountFieldsState = ReturnType<typeof useDiscountFields>;
