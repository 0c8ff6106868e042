import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import {
  EMPTY_LOYALTY_DRAFT,
  type LoyaltyDraft,
  type LoyaltyIntent,
} from '@/domain/guests/loyalty/loyaltyDraft';
import {
  findCustomerAccount,
  findLoyaltyAccount,
  type KnownAccount,
  useActiveLoyaltyProgram,
} from '@/domain/guests/loyalty/loyaltyQueries';
import type { LoyaltyBalance } from '@/domain/guests/loyalty/types';
import { computeLoyaltyRedeem } from './computeLoyaltyRedeem';

type AutoStatus = 'idle' | 'looking' | 'linked' | 'new' | 'none' | 'error';

type Lookup = { status: AutoStatus; balance: LoyaltyBalance | null };

type LoyaltyRedeemInput = {
  identifier: string;
  /** The most that a redemption may take off the bill. */
  maxCredit: number;
  /** What was entered before. */
  draft?: LoyaltyDraft;
  onChange: (draft: LoyaltyDraft) => void;
  customerId?: string | null;
  /** Receives what the customer's account is, or can be, opened with. */
  onResolveIdentifier?: (identifier: string) => void;
  /** Looks the account up without being asked. */
  autoLookup?: boolean;
};

const NOT_LOOKED_UP: Lookup = { status: 'idle', balance: null };

/** The key for what was asked by customer, before there is an identifier. */
const NOBODY = '';

export function useLoyaltyRedeemState({
  identifier,
  maxCredit,
  draft = EMPTY_LOYALTY_DRAFT,
  onChange,
  customerId = null,
  onResolveIdentifier,
  autoLookup = false,
}: LoyaltyRedeemInput) {
  const id = identifier.trim();
  /** Null when none is running; undefined until that is known. */
  const { data: program } = useActiveLoyaltyProgram();
  // Each answer belongs to whom it was asked for, so a late one can't show on somebody else.
  const [lookups, setLookups] = useState<Record<string, Lookup>>({});
  const [before] = useState({ id, text: textOf(draft.intent) });
  const [typed, setTyped] = useState(before);
  const [looking, setLooking] = useState(false);

  const lookup = lookups[id];
  const { status: autoStatus, balance } = lookup ?? NOT_LOOKED_UP;
  const rawValue = typed.id === id ? typed.text : '';
  const isCashback = program?.type === 'CASHBACK';
  const threshold = program?.redemptionThreshold ?? 0;
  // Whoever only looks must not lose it, also once the order has taken it from the balance. A program that was
  // switched off meanwhile takes it along: nobody could take it back.
  const isUntouched = typed === before && typed.id === id;
  const isKept =
    program !== null && draft.intent !== null && isUntouched && draft.credit <= maxCredit;
  const { credit, intent, error } = isKept
    ? { ...draft, error: null }
    : computeLoyaltyRedeem({
        balance: program ? balance : null,
        rawValue,
        isCashback,
        maxCredit,
        pointValue: Number(program?.pointValueAmount ?? 0),
        threshold,
      });

  const keep = (key: string, status: AutoStatus, found: LoyaltyBalance | null = null) =>
    setLookups((known) => ({ ...known, [key]: { status, balance: found } }));

  const report = useEffectEvent(() => onChange(intent ? { intent, credit } : EMPTY_LOYALTY_DRAFT));
  const redeemed = JSON.stringify([intent, credit]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: equal redemptions are one change
  useEffect(() => report(), [redeemed]);

  /** Null once the sheet is closed: by the time of a late answer, somebody else may be paying. */
  const latestId = useRef<string | null>(id);
  useEffect(() => {
    latestId.current = id;
    return () => {
      latestId.current = null;
    };
  }, [id]);

  async function findTyped(statusOf: (answer: LoyaltyBalance) => AutoStatus) {
    const answer = await findLoyaltyAccount(id);
    const { identifier: known } = answer;
    keep(id, 'idle');
    keep(known, statusOf(answer), answer);
    // The cashier may have begun to type another one.
    if (known !== id && latestId.current === id) onResolveIdentifier?.(known);
  }

  const lookUp = useEffectEvent(async (isCurrent: () => boolean) => {
    if (!id && !customerId) return;
    keep(id, 'looking');
    try {
      if (id || !customerId) return await findTyped(({ found }) => (found ? 'linked' : 'new'));
      const account = await findCustomerAccount(customerId);
      if (isCurrent()) adopt(account);
    } catch {
      if (isCurrent()) keep(id, 'error');
    }
  });
  const adopt = useEffectEvent((account: KnownAccount | null) => {
    if (!account) return keep(NOBODY, 'none');
    const { found, identifier: known } = account;
    keep(NOBODY, 'idle');
    keep(known, found ? 'linked' : 'new', found ? account : null);
    // The cashier may have begun to type another one.
    if (!id) onResolveIdentifier?.(known);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another customer is looked up anew
  useEffect(() => {
    let isCurrent = true;
    if (autoLookup) void lookUp(() => isCurrent);
    return () => {
      isCurrent = false;
    };
  }, [autoLookup, customerId]);

  async function handleLookup() {
    if (!id) {
      addToast({ title: 'Ingresa el teléfono, email o RUT del cliente', color: 'warning' });
      return;
    }
    setLooking(true);
    try {
      await findTyped(() => 'idle');
    } catch (failure) {
      keep(id, 'idle');
      showErrorToast(failure);
    }
    setLooking(false);
  }

  const isLookedUp = lookup !== undefined && autoStatus !== 'looking' && !looking;
  return {
    program: program ?? null,
    /** Its account can't be read, and with that nobody can change how much. */
    canOnlyTakeBack: credit > 0 && isLookedUp && !balance?.found,
    isCashback,
    balance,
    autoStatus,
    /** The service has told under what the customer gathers. */
    isAnswered: balance !== null || autoStatus === 'new',
    looking,
    rawValue,
    setRaw: (text: string) => setTyped({ id, text }),
    handleLookup,
    credit,
    intent,
    error,
    threshold,
  };
}

function textOf(intent: LoyaltyIntent | null): string {
  if (!intent) return '';
  return String(intent.kind === 'POINTS' ? intent.points : intent.amount);
}
