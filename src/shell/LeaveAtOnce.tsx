import { useEffect, useEffectEvent } from 'react';
import { useLeavePage } from './pages/useLeavePage';

/** For a page that has nothing to show. People end where they were, or else where they start. */
export function LeaveAtOnce() {
  const leave = useEffectEvent(useLeavePage('/'));
  useEffect(() => leave(), []);
  return null;
}
