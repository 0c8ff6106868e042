import { useEffect, useEffectEvent, useRef } from 'react';
import { withinLimit } from '@/core/api/timeLimit';
import { spellingsOf } from '@/domain/guests/loyalty/identifierSpellings';
import {
  findCustomerAccount,
  findLoyaltyAccount,
  type KnownAccount,
} from '@/domain/guests/loyalty/loyaltyQueries';
import { useActiveOrderStore } from './activeOrderStore';

/** Nobody keeps a customer waiting longer for their points. */
const PATIENCE_MS = 2000;

/** Under way for the customer of now. */
let search: Promise<unknown> = Promise.resolve();

/** An order that is sent before its customer's account is known gathers nothing, or opens a second one. */
export const accountSearched = (): Promise<unknown> =>
  withinLimit(search, { milliseconds: PATIENCE_MS }).catch(() => undefined);

/** For what somebody has typed, and may have spelled otherwise than the account does. */
export function searchTyped(typed: string, take: (identifier: string) => void) {
  const [usual] = spellingsOf(typed);
  search = findLoyaltyAccount(typed).then(
    ({ identifier }) => take(identifier),
    () => take(usual),
  );
}

/**
 * Fills in the account of the cart's customer, and takes it back when the cart gets another one. What
 * the cashier has typed stays.
 */
export function useLoyaltyAutoIdentifier(
  identifier: string,
  setIdentifier: (identifier: string) => void,
) {
  const customerId = useActiveOrderStore((cart) => cart.customerId);
  const typed = identifier.trim();
  /** What the customer gathers under. The redemption sheet may fill it in, too. */
  const known = useRef<{ identifier: string; isFilled: boolean } | null>(null);

  /** Answers whether the field is free. */
  const takeBack = useEffectEvent(() => {
    const last = known.current;
    known.current = null;
    const isOthers = last !== null && (last.isFilled || last.identifier === typed);
    if (isOthers) setIdentifier('');
    return isOthers || !typed;
  });
  const fill = useEffectEvent((account: KnownAccount | null) => {
    if (!account) return;
    const isFilled = account.found && !typed;
    known.current = { identifier: account.identifier, isFilled };
    if (isFilled) setIdentifier(account.identifier);
  });

  useEffect(() => {
    if (!takeBack() || !customerId) return;
    let isCurrent = true;
    const look = () => findCustomerAccount(customerId);
    search = look()
      // Nobody would see that the sale gathers nothing because the service had stumbled.
      .catch(look)
      .then((account) => isCurrent && fill(account))
      // The cashier can still look the account up.
      .catch(() => undefined);
    return () => {
      isCurrent = false;
      search = Promise.resolve();
    };
  }, [customerId]);
}
