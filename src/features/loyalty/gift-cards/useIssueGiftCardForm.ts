import { useState } from 'react';
import {
  type ExpiryPreset,
  expiryFromPreset,
  validateInitialBalance,
} from '@/domain/guests/gift-cards/giftCard';
import { useIssueGiftCard } from '@/domain/guests/gift-cards/giftCardQueries';
import { useGiftCardWrites } from './useGiftCardWrites';

const EMPTY = { balance: '', expiry: 'none' as ExpiryPreset };

/** What the picture of a new card says. */
type Issued = { code: string; balance: number; expiresAt: string | null };

export function useIssueGiftCardForm() {
  const [fields, setFields] = useState(EMPTY);
  const [issued, setIssued] = useState<Issued | null>(null);
  const { mutateAsync: issue } = useIssueGiftCard();
  const { send, refuse, error, isRunning } = useGiftCardWrites();
  const reason = validateInitialBalance(fields.balance);

  function submit() {
    if (reason) return refuse(reason);
    const initialBalance = Number(fields.balance);
    const expiresAt = expiryFromPreset(fields.expiry);
    send({
      write: () => issue({ initialBalance, ...(expiresAt && { expiresAt }) }),
      goOn: (card) =>
        setIssued({
          code: card.code,
          balance: Number(card.initialBalance ?? initialBalance),
          expiresAt: card.expiresAt ?? null,
        }),
    });
  }

  return {
    fields,
    change(changes: Partial<typeof EMPTY>) {
      refuse(null);
      setFields((before) => ({ ...before, ...changes }));
    },
    reason,
    error,
    isIssuing: isRunning,
    submit,
    issued,
    reset() {
      setIssued(null);
      setFields(EMPTY);
    },
  };
}
