import { useQueryClient } from '@tanstack/react-query';
import Decimal from 'decimal.js';
import { useEffect, useState } from 'react';
import { readNow } from '@/core/cache/readNow';
import { formatCLP, toDecimal } from '@/core/money/money';
import { useChangedJustNow } from '@/core/writes/useChangedJustNow';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import type { ServerAmount } from '@/domain/orders/types';
import { cashVarianceStatus } from '@/domain/till/cashVariance';
import { expectedCashOf } from '@/domain/till/expectedCash';
import {
  expectedCashQuery,
  refreshFigures,
  useSessionExpectedCash,
  useSessionOpenOrders,
} from '@/domain/till/tillQueries';
import type { PosSession, SessionExpectedCash } from '@/domain/till/types';
import { useCloseSession } from './useCloseSession';
import { useUnsentCash } from './useUnsentCash';

/** Some servers keep the sum of a blind count to themselves. */
const isKnown = (amount: ServerAmount | null | undefined): amount is ServerAmount =>
  amount != null && amount !== '';

export function useCloseSessionFlowState(session: PosSession, onClose: () => void) {
  const { data: figures, isPending: isLoading, isFetching } = useSessionExpectedCash(session.id);
  const { data: openOrders = [], refetch: readOpenOrders } = useSessionOpenOrders(session.id);
  const { mutateAsync: closeTill } = useCloseSession();
  const closing = useOneAtATime();
  const client = useQueryClient();
  const [typed, setTyped] = useState<string>();
  /** What should have been in the drawer when its count was typed. */
  const [countedAgainst, setCountedAgainst] = useState<SessionExpectedCash>();
  const [notes, setNotes] = useState('');
  const unsentCash = useUnsentCash(session.id);
  /** What should be in the drawer now, where it was something else when the button was pressed. */
  const [correction, setCorrection] = useState<string | null>(null);

  // A drawer is counted against the sales up to now.
  useEffect(() => {
    refreshFigures(client, session.id);
    void readOpenOrders();
  }, [client, session.id, readOpenOrders]);

  // Until the answer is there, nobody knows whether the drawer is counted blind.
  const expected = isLoading ? null : expectedCashOf(session, figures);
  const isBlind = !isLoading && expected === null;
  // More may have been paid out than came in, but no drawer holds less than nothing.
  const suggested = figures && expected !== null ? Decimal.max(expected, 0) : undefined;
  const counted = toDecimal(typed || (suggested ?? 0));
  const count = typed ?? (counted.isZero() ? '' : counted.toFixed(0));
  const variance = expected === null ? null : cashVarianceStatus(counted.minus(expected));
  // Without any figure in the field, the till would close with all its cash missing.
  const isCounted = typed !== undefined || (suggested !== undefined && !isFetching);
  const hasNewVerdict = useChangedJustNow(correction);

  function setCounted(text: string) {
    setTyped(text);
    setCountedAgainst(figures);
  }

  /**
   * Colleagues go on selling while somebody counts. Answers whether the verdict was about another sum; who
   * counts blind sees none, and hears only that the cash has changed.
   */
  async function correctVerdict() {
    const read = readNow(client, expectedCashQuery(session.id));
    const latest = await read.catch(() => figures);
    const before = isBlind ? countedAgainst?.expectedCash : expected;
    const now = isBlind ? latest?.expectedCash : expectedCashOf(session, latest);
    const isOther = isKnown(before) && isKnown(now) && !toDecimal(now).equals(before);
    setCorrection(isOther ? String(now) : null);
    if (isOther) {
      // What was found in the drawer does not follow what should be there.
      setTyped(count);
      setCountedAgainst(latest);
      refreshFigures(client, session.id);
    }
    return isOther;
  }

  async function close() {
    if (await correctVerdict()) return;
    const unsent = unsentCash > 0 && `${formatCLP(unsentCash)} en efectivo de ventas sin subir`;
    const closingNotes = [notes.trim(), unsent].filter(Boolean).join(' · ');
    // Nobody can count the centavos that would be missing.
    const countedCash = Number(variance?.isBalanced ? Decimal.max(expected ?? 0, 0) : counted);
    const dto = { countedCash, ...(closingNotes && { closingNotes }) };
    try {
      await closeTill({ sessionId: session.id, dto });
      onClose();
    } catch {
      // The notice says why.
      await Promise.all([correctVerdict(), readOpenOrders()]);
    }
  }

  return {
    openOrders,
    unsentCash,
    expected,
    isBlind,
    variance,
    isCorrected: correction !== null,
    counted: count,
    setCounted,
    notes,
    setNotes,
    isClosing: closing.isRunning,
    canClose: openOrders.length === 0 && isCounted,
    close() {
      if (!hasNewVerdict) void closing.run(close);
    },
  };
}
