/*
 * Looks up a typed gift card code when `check` is called and keeps the latest finding for the
 * field to show. `lookUp` turns a failed request into a `Finding` too, so `check` needs no error
 * handling of its own.
 */
import { useRef, useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { canPayWith, isExpired } from '@/domain/guests/gift-cards/giftCard';
import { fetchGiftCardBalance } from '@/domain/guests/gift-cards/giftCardQueries';
import { normalizeGiftCardCode } from '@/domain/guests/gift-cards/normalizeGiftCardCode';

type Finding = { balance?: number; problem?: string };

/** Looks up what is left on a gift card. `onBalance` gets 0 for one that can't be used. */
export function useGiftCardCheck(onBalance: (code: string, balance: number) => void) {
  const [isChecking, setChecking] = useState(false);
  const [finding, setFinding] = useState<Finding>({});
  const asked = useRef('');

  async function check(typed: string) {
    const code = normalizeGiftCardCode(typed);
    if (!code) return;
    asked.current = code;
    setFinding({});
    setChecking(true);
    const found = await lookUp(code);
    // Compared with undefined because 0 is a finding too, while a failed lookup has no balance and
    // reports nothing. It is reported even if the field has moved on, since it goes out together
    // with its own code.
    if (found.balance !== undefined) onBalance(code, found.balance);
    // Another code stands in the field by now.
    if (asked.current === code) setFinding(found);
    setChecking(false);
  }

  function forget() {
    asked.current = '';
    setFinding({});
  }

  return { ...finding, isChecking, check, forget };
}

async function lookUp(code: string): Promise<Finding> {
  try {
    const card = await fetchGiftCardBalance(code);
    if (canPayWith(card)) return { balance: Number(card.balance) };
    const problem = isExpired(card) ? 'La tarjeta está vencida.' : 'La tarjeta no está activa.';
    return { balance: 0, problem };
  } catch (error) {
    return { problem: errorText(error) };
  }
}
