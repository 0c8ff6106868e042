import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import Decimal from 'decimal.js';
import { useEffect, useState } from 'react';
import { readNow } from '@/core/cache/readNow';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { errorToast } from '@/core/errors/errorToast';
import { isServiceDown } from '@/core/errors/failedWrite';
import { toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { useCurrentUser } from '@/core/session/currentUserStore';
import type { User } from '@/core/session/types';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { useFirstWait } from '@/core/timing/useFirstWait';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { knownBranchSettings } from '@/domain/branches/branchQueries';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { PosSession } from '@/domain/open-till/types';
import { userFullName } from '@/domain/people/userNames';
import { movedCashOf } from '@/domain/sales/offline-queue/fitting/tellOfMovedCash';
import { flushOffline, withoutSending } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { TILL_NOTICE } from '@/domain/till/activeTill';
import { cashVarianceStatus } from '@/domain/till/cashVariance';
import { discardedCash, feesApart, loadedOntoCards } from '@/domain/till/closingNotes';
import { expectedCashOf, inDrawer } from '@/domain/till/expectedCash';
import { noteOfHandedOver } from '@/domain/till/ordersHandedOver';
import { forgetBookedCash } from '@/domain/till/repeatedCash';
import {
  expectedCashQuery,
  refreshFigures,
  useSessionExpectedCash,
  useSessionOpenOrders,
} from '@/domain/till/tillQueries';
import { readUnsentCash, useUnsentCash } from '@/domain/till/unsentCash';
import {
  noteOfDiscardedCash,
  noteOfFeesApart,
  noteOfLoadedCards,
  noteOfMovedCash,
  noteOfUnheardAccounts,
  noteOfUnsentCash,
} from './unsentCashTexts';
import { useCarriedCash } from './useCarriedCash';
import { useCloseSession } from './useCloseSession';
import { useUnheardAccounts } from './useUnheardAccounts';

export function useCloseSessionFlowState(session: PosSession, onClose: () => void) {
  const { data: figures, isPending: isLoading, isFetching } = useSessionExpectedCash(session.id);
  const orders = useSessionOpenOrders(session.id);
  const { data: openOrders = [], refetch: readOpenOrders } = orders;
  const { mutateAsync: closeTill } = useCloseSession();
  const closing = useOneAtATime();
  const client = useQueryClient();
  const user = useCurrentUser();
  const [typed, setTyped] = useState<string>();
  /** What should have been in the drawer when its count was typed. */
  const [countedAgainst, setCountedAgainst] = useState<Decimal | null>(null);
  const [notes, setNotes] = useState('');
  const unsentCash = useUnsentCash(session.id);
  const unheard = useUnheardAccounts(session.id).filter(
    ({ order }) => !openOrders.some(({ id }) => id === order.id),
  );
  const couriers = useCarriedCash(session);
  // One after the other, they would push the fields out of the hands that type in them.
  const isReading = useFirstWait(isLoading || orders.isLoading || couriers.isLoading);
  /** What should be in the drawer now, where it was something else when the button was pressed. */
  const [correction, setCorrection] = useState<string | null>(null);
  const [needsManager, setNeedsManager] = useState(false);

  // A drawer is counted against the sales up to now, as far as they can be booked.
  useEffect(() => {
    void readOpenOrders();
    void sendCash(client, session.id).catch(() => undefined);
  }, [client, session.id, readOpenOrders]);

  // A colleague who charges one of them puts cash into the drawer.
  const openCount = openOrders.length;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the count is what tells of it.
  useEffect(() => refreshFigures(client, session.id), [client, session.id, openCount]);

  // Until the answer is there, nobody knows whether the drawer is counted blind.
  const booked = isLoading ? null : expectedCashOf(session, figures);
  const isBlind = !isLoading && booked === null;
  const inTill = couriers.isLoading ? null : inDrawer(booked, unsentCash);
  const expected = inTill?.minus(couriers.total) ?? null;
  // More may have been paid out than came in, but no drawer holds less than nothing.
  const suggested =
    figures && expected !== null ? Decimal.max(expected.minus(couriers.missing), 0) : undefined;
  const counted = toDecimal((typed ?? suggested) || 0);
  const count = typed ?? (counted.isZero() ? '' : counted.toFixed(0));
  const variance = expected === null ? null : cashVarianceStatus(counted.minus(expected));
  // Without any figure in the field, the till would close with all its cash missing.
  const isCounted = typed !== undefined || (suggested !== undefined && !isFetching);
  const hasNewVerdict = useChangedJustNow(correction);
  // Only what colleagues change: whoever types what a courier still has may press at once.
  const sums = inTill && [inTill.toFixed(), ...couriers.rows.map(({ cash }) => cash)].join();
  // Nobody could press before there were any.
  const [firstSums, setFirstSums] = useState(sums);
  if (firstSums === null && sums !== null) setFirstSums(sums);
  const hasNewSum = useChangedJustNow(sums) && sums !== firstSums;

  function setCounted(text: string) {
    setTyped(text);
    setCountedAgainst(inDrawer(figures?.expectedCash, unsentCash));
  }

  /**
   * Colleagues go on selling while somebody counts. Answers whether the verdict was about another sum; who
   * counts blind sees none, and hears only that the cash has changed.
   */
  async function correctVerdict() {
    const [latest, hasNewCourierCash] = await Promise.all([
      readNow(client, expectedCashQuery(session.id)).catch((error) => {
        // Where nothing answers, closing would only keep people waiting for as long again.
        if (isServiceDown(error)) throw error;
        return figures;
      }),
      couriers.readAgain(),
    ]);
    const unsent = await readUnsentCash(session.id);
    const before = isBlind ? countedAgainst : inTill;
    const now = inDrawer(isBlind ? latest?.expectedCash : expectedCashOf(session, latest), unsent);
    const isOther = hasNewCourierCash || (before !== null && now !== null && !now.equals(before));
    setCorrection(isOther ? `${now} ${hasNewCourierCash}` : null);
    if (isOther) {
      // What was found in the drawer does not follow what should be there.
      setTyped(count);
      setCountedAgainst(now);
      refreshFigures(client, session.id);
    }
    return isOther;
  }

  async function close() {
    try {
      if (await correctVerdict()) return;
    } catch (error) {
      addToast({ ...errorToast(error), dedupeKey: TILL_NOTICE });
      return;
    }
    const unsent = await readUnsentCash(session.id);
    // Nobody can count the centavos that would be missing.
    const found = variance?.isBalanced && expected !== null ? Decimal.max(expected, 0) : counted;
    // The money of unsent sales is booked on the till that is open when they arrive.
    const setAside = Decimal.min(unsent, found);
    const closingNotes = [
      notes.trim(),
      noteOfUnsentCash(found, setAside),
      noteOfUnheardAccounts(unheard),
      noteOfMovedCash(movedCashOf(session.id)),
      noteOfDiscardedCash(discardedCash.take(session)),
      noteOfLoadedCards(loadedOntoCards.take(session)),
      noteOfFeesApart(feesApart.take(session)),
      noteOfCloser(session, user),
      noteOfHandedOver(session.id),
      // The next till reads it to its end.
      couriers.noteBeside(found),
    ]
      .filter(Boolean)
      .join(' · ');
    const dto = {
      countedCash: found.minus(setAside).plus(couriers.total).toNumber(),
      ...(closingNotes && { closingNotes }),
    };
    try {
      const settings = knownBranchSettings(client, session.locationId);
      await closeTill({
        sessionId: session.id,
        dto,
        setAside: setAside.toNumber(),
        hasOwnTills: isSwitchedOn(settings, 'allowMultipleOpenSessions'),
      });
      onClose();
    } catch (error) {
      // The notice says why.
      if (isServiceDown(error)) return;
      setNeedsManager(extractErrorCode(error) === 'SESSION_CLOSE_FORCE_REQUIRED');
      await Promise.all([correctVerdict(), readOpenOrders()]).catch(() => undefined);
    }
  }

  return {
    isReading,
    openOrders,
    unsentCash,
    unheard,
    couriers,
    expected,
    isBlind,
    variance,
    isCorrected: correction !== null,
    /** The service leaves the difference to somebody who may close with one. */
    needsManager,
    counted: count,
    setCounted,
    notes,
    setNotes,
    isClosing: closing.isRunning,
    canClose:
      openOrders.length === 0 &&
      isCounted &&
      !couriers.isWrong &&
      // Nobody has seen the difference yet.
      (isBlind || !(couriers.isLoading || hasNewSum)),
    close() {
      if (hasNewVerdict) return;
      // Sent just now, cash would be counted as missing.
      void closing.run(() => (unsentCash > 0 ? withoutSending(close) : close()));
    },
  };
}

/** Whoever answers for a till may not have counted it. */
function noteOfCloser({ userId, openedBy }: PosSession, user: User | null) {
  const ownerId = userId ?? openedBy;
  return user && ownerId && ownerId !== user.id ? `La cerró ${userFullName(user)}` : null;
}

async function sendCash(client: QueryClient, tillId: string) {
  if ((await readUnsentCash(tillId)) === 0) return;
  await forgetBookedCash(client).catch(() => undefined);
  await flushOffline();
  await readUnsentCash(tillId);
}
