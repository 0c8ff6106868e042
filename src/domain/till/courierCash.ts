import { queryOptions, useQuery } from '@tanstack/react-query';
import type Decimal from 'decimal.js';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { toSafeDecimal } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { deliveryAssignmentKeys } from '@/domain/orders/couriers/courierKeys';
import { courierName } from '@/domain/orders/couriers/courierName';
import { couriersQuery, fetchCourierAccount } from '@/domain/orders/couriers/courierQueries';
import { doorCashQuery } from './doorCash';
import type { PosSession } from './types';

/** What a courier took for orders of one till and may still carry. */
export type CourierCash = {
  courierId: string;
  name: string;
  /** In pesos. */
  cash: number;
  /** Whether the courier's account is known to be open. Who may not see accounts has to ask the courier. */
  isOpen: boolean;
};

type Till = Pick<PosSession, 'id' | 'locationId'>;

export const courierCashQuery = (till: Till, seesAccounts: boolean) =>
  queryOptions({
    queryKey: [...deliveryAssignmentKeys.doorCash(till.id), 'carried', seesAccounts],
    queryFn: async ({ client, signal }): Promise<CourierCash[]> => {
      const couriers = await client.fetchQuery({ ...couriersQuery, retry: false });
      const accounts = await Promise.all(
        couriers.map(async (courier) => ({
          courier,
          open: seesAccounts ? await readOpenCash(courier.id, signal) : null,
        })),
      );
      const carrying = accounts.filter(({ open }) => open === null || open.greaterThan(0));
      if (carrying.length === 0) return [];
      const taken = await client.fetchQuery(doorCashQuery(till));
      return carrying
        .map(({ courier, open }) => {
          const ofTill = taken[courier.id] ?? 0;
          return {
            courierId: courier.id,
            name: courierName(courier),
            // An account may be open since an earlier till.
            cash: open === null ? ofTill : Math.min(open.toNumber(), ofTill),
            isOpen: open !== null,
          };
        })
        .filter(({ cash }) => cash > 0);
    },
    staleTime: 0,
    retry: false,
  });

/** Null where the server keeps the account from the user: the device doesn't always know of that. */
async function readOpenCash(courierId: string, signal: AbortSignal): Promise<Decimal | null> {
  try {
    return toSafeDecimal((await fetchCourierAccount(courierId, signal)).cashCollected);
  } catch (error) {
    if (httpStatusOf(error) === 403) return null;
    throw error;
  }
}

/** The cash of a till that may still be with couriers. They belong to the active branch, as their accounts do. */
export function useCourierCash(till: Till) {
  const isHere = useCurrentBranchId() === till.locationId;
  const query = courierCashQuery(till, useCan('DELIVERY_ASSIGN'));
  const { data = NOTHING, isLoading } = useQuery({ ...query, enabled: isHere });
  return { query: isHere ? query : null, carried: data, isLoading };
}

const NOTHING: readonly CourierCash[] = [];
