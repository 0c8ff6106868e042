import { useEffect, useEffectEvent, useRef } from 'react';

type ExactCash = { total: number; amountReceived: string; onChange: (digits: string) => void };

/** Exact cash stays exact when a tip, a coupon or a promotion changes the total after it was chosen. */
export function useExactCash({ total, amountReceived, onChange }: ExactCash) {
  const exact = String(Math.ceil(total));
  const shownExact = useRef(exact);
  const follow = useEffectEvent(() => {
    if (amountReceived === shownExact.current && amountReceived !== exact) onChange(exact);
    shownExact.current = exact;
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another total changes what is exact
  useEffect(() => follow(), [exact]);
}
