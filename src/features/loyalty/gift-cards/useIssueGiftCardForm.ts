/*
 * Takes the form for a new gift card from its fields to the card issued. A submit ends in one of
 * two ways: a new card is shown at once, while one that an earlier unanswered attempt left behind
 * is held as found until people say whether it is theirs. Accepting it shows it like a new one;
 * declining it submits the form again.
 */
import { useState } from 'react';
import { addToast } from '@/core/notices/addToast';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { tellOfTwinCard } from '@/domain/guests/gift-cards/doubledCards';
import {
  type ExpiryPreset,
  expiryFromPreset,
  validateInitialBalance,
} from '@/domain/guests/gift-cards/giftCard';
import { useIssueGiftCard } from '@/domain/guests/gift-cards/giftCardWrites';
import { settleFoundCard } from '@/domain/guests/gift-cards/issueOnce';
import { loadedOntoCards } from '@/domain/till/closingNotes';
import { useGiftCardWrites } from './useGiftCardWrites';

const EMPTY = { balance: '', expiry: 'none' as ExpiryPreset };

/** What the picture of a new card says. */
type Issued = { code: string; balance: number; expiresAt: string | null };

type Found = Issued & {
  /** When it was issued. */
  at: string;
};

export function useIssueGiftCardForm() {
  const [fields, setFields] = useState(EMPTY);
  const [issued, setIssued] = useState<Issued | null>(null);
  /** One that an attempt without an answer may have left behind. */
  const [found, setFound] = useState<Found | null>(null);
  const { mutateAsync: issue } = useIssueGiftCard();
  const { send, refuse, error, isRunning } = useGiftCardWrites();
  const isMounted = useIsMounted();
  // Worked out on each render, so it fits the fields as they stand.
  const reason = validateInitialBalance(fields.balance);

  function submit() {
    if (reason) return refuse(reason);
    const initialBalance = Number(fields.balance);
    const expiresAt = expiryFromPreset(fields.expiry);
    send({
      kind: 'issue',
      write: () => issue({ initialBalance, ...(expiresAt && { expiresAt }) }),
      goOn({ code, foundOf: at, ...card }) {
        // The service's amount goes first, as a found card may differ from the form: 28000 found
        // while 29000 is typed.
        const answer = {
          code,
          balance: Number(card.initialBalance ?? initialBalance),
          expiresAt: card.expiresAt ?? null,
        };
        if (at) setFound({ ...answer, at });
        else show(answer);
      },
    });
  }

  // New and accepted cards both pass here, and only here do they count for the closing. A found
  // card that is declined is never added.
  function show(card: Issued) {
    loadedOntoCards.add(card.balance);
    void tellOfTwinCard(card.code).catch(() => undefined);
    // Whoever closed the sheet meanwhile would issue another one.
    if (!isMounted()) {
      addToast({ title: 'Gift card emitida', description: card.code, color: 'success' });
    }
    setFound(null);
    setIssued(card);
  }

  return {
    fields,
    change(changes: Partial<typeof EMPTY>) {
      // An old error would no longer fit the changed fields.
      refuse(null);
      setFields((before) => ({ ...before, ...changes }));
    },
    reason,
    error,
    isIssuing: isRunning,
    submit,
    found,
    takeFound() {
      if (!found) return;
      settleFoundCard(found.code);
      show(found);
    },
    /** It is somebody else's. */
    issueOther() {
      // Settled before the form is sent again; otherwise the same card could come back as found.
      if (found) settleFoundCard(found.code);
      setFound(null);
      submit();
    },
    issued,
    reset() {
      setIssued(null);
      setFields(EMPTY);
    },
  };
}
