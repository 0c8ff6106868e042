import { useQueryClient } from '@tanstack/react-query';
import type Decimal from 'decimal.js';
import { useState } from 'react';
import { readInTime } from '@/core/cache/readInTime';
import { readNow } from '@/core/cache/readNow';
import { toDecimal } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import type { PosSession } from '@/domain/open-till/types';
import { type CourierCash, useCourierCash } from '@/domain/till/courierCash';
import { noteOfCourierCash } from '@/domain/till/courierCashNote';

export type CarriedCash = CourierCash & {
  /** What the courier still has, as bare digits. They may have handed over a part. */
  kept: string;
  isTooMuch: boolean;
};

/** The till's cash that is with couriers while its drawer is counted. */
export function useCarriedCash(session: PosSession) {
  const client = useQueryClient();
  const { query, carried, isLoading, isUnknown, readAgain } = useCourierCash(session);
  const [typed, setTyped] = useState<Readonly<Record<string, string>>>({});
  const mayForce = useCan('POS_CLOSE_SESSION_FORCE');
  const rows = carried.map((courier): CarriedCash => {
    const { courierId, cash, isOpen } = courier;
    const kept = typed[courierId] ?? (isOpen ? toDecimal(cash).toFixed(0) : '');
    return { ...courier, kept, isTooMuch: toDecimal(kept || 0).greaterThan(cash) };
  });
  // What an account says is as good as counted. Elsewhere it is the word of whoever closes the till, which
  // counts only where no till could close otherwise while a courier is out.
  const isFound = ({ isOpen }: CourierCash) => isOpen || !mayForce;
  return {
    rows,
    isLoading,
    isUnknown,
    retry: readAgain,
    isWrong: rows.some(({ isTooMuch }) => isTooMuch),
    /** Counts as found. */
    total: keptOf(rows.filter(isFound)),
    /** Is missing from the till until somebody brings it. */
    missing: keptOf(rows.filter((row) => !isFound(row))),
    /** An emptied field says that nothing is left; one that was empty says nothing. */
    noteBeside: (found: Decimal) =>
      noteOfCourierCash(
        found,
        rows.map(({ name, kept, isOpen }) => ({ name, kept: kept || (isOpen ? '0' : '') })),
        rows.every(({ isOpen }) => isOpen),
      ),
    setKept: (courierId: string, kept: string) =>
      setTyped((others) => ({ ...others, [courierId]: kept })),
    /** Answers whether a delivery or a settlement has changed it since it was shown. */
    async readAgain() {
      const latest = query && (await readInTime(readNow(client, query)).catch(() => null));
      return latest !== null && textOf(latest) !== textOf(carried);
    },
  };
}

const keptOf = (rows: readonly CarriedCash[]) =>
  rows.reduce((sum, { kept }) => sum.plus(kept || 0), toDecimal(0));

const textOf = (couriers: readonly CourierCash[]) =>
  couriers.map(({ courierId, cash }) => `${courierId} ${cash}`).join();
