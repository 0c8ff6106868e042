import { useState } from 'react';
import { addToast } from '@/core/notices/addToast';
import { useIsMounted } from '@/core/writes/useIsMounted';
import { tellOfTwinCard } from '@/domain/guests/gift-cards/doubledCards';
import {
  type ExpiryPreset,
  expiryFromPreset,
  MAY_BE_ISSUED,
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
  const isMounted = useIsMounted();
  const reason = validateInitialBalance(fields.balance);

  function submit() {
    if (reason) return refuse(reason);
    const initialBalance = Number(fields.balance);
    const expiresAt = expiryFromPreset(fields.expiry);
    send({
      write: () => issue({ initialBalance, ...(expiresAt && { expiresAt }) }),
      goOn(card) {
        void tellOfTwinCard(card.code).catch(() => undefined);
        // Whoever closed the sheet meanwhile would issue another one.
        if (!isMounted()) {
          addToast({ title: 'Gift card emitida', description: card.code, color: 'success' });
        }
        setIssued({
          code: card.code,
          balance: Number(card.initialBalance ?? initialBalance),
          expiresAt: card.expiresAt ?? null,
        });
      },
      doubt: MAY_BE_ISSUED,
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
