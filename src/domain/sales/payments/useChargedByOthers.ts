import { useEffect } from 'react';
import { readChargeRules } from './readChargeRules';
import { useWhoCharges } from './useWhoCharges';

/**
 * Says whom all charges of an account are left to, where whoever works here takes no money; null where they may begin
 * one. A large sum is no reason yet: several tenders can pay it, each of them measured by itself.
 */
export function useChargedByOthers(waiterId?: string | null): string | null {
  const others = useWhoCharges()({ amount: 0, waiterId });
  const isLeft = others !== null;
  // Without a button, nobody could ask again.
  useEffect(() => {
    if (isLeft) void readChargeRules().catch(() => undefined);
  }, [isLeft]);
  return others;
}
