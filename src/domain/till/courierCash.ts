import { type QueryClient, queryOptions, useQuery } from '@tanstack/react-query';
import type Decimal from 'decimal.js';
import { mayPassLater } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { toSafeDecimal } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import type { PosSession } from '@/domain/open-till/types';
import { deliveryAssignmentKeys } from '@/domain/orders/couriers/courierKeys';
import { courierName } from '@/domain/orders/couriers/courierName';
import { couriersQuery, fetchCourierAccount } from '@/domain/orders/couriers/courierQueries';
import { sumOf, tillsOfCash } from './cashInHand';
import { doorCashQuery } from './doorCash';

/** What a courier took for orders of one till and may still carry. */
export type CourierCash = {
  courierId: string;
  name: string;
  /** In pesos. */
  cash: number;
  /** Whether the courier's account is known to be open. Who may not see accounts has to ask the courier. */
  isOpen: boolean;
};

type Till = Pick<PosSession, 'id' | 'locationId' | 'openedAt'>;

export const courierCashQuery = (till: Till, seesAccounts: boolean) =>
  queryOptions({
    queryKey: [...deliveryAssignmentKeys.doorCash(till.id), 'carried', seesAccounts],
    queryFn: async ({ client, signal }): Promise<CourierCash[]> => {
      const couriers = await client.fetchQuery({ ...couriersQuery, retry: false });
      const carried = await Promise.all(
        couriers.map(async (courier) => {
          const open = seesAccounts ? await readOpenCash(courier.id, signal) : null;
          return {
            courierId: courier.id,
            name: courierName(courier),
            cash: await cashOfTill(client, till, courier.id, open?.toNumber() ?? null),
            isOpen: open !== null,
          };
        }),
      );
      return carried.filter(({ cash }) => cash > 0);
    },
    staleTime: 0,
    retry: false,
  });

/** `open` is all that the courier has; null where nobody here may know. */
async function cashOfTill(
  client: QueryClient,
  till: Till,
  courierId: string,
  open: number | null,
): Promise<number> {
  if (open === null) {
    const trips = await client.fetchQuery(doorCashQuery(till));
    return sumOf(trips.filter((trip) => trip.courierId === courierId && trip.tillId === till.id));
  }
  if (open <= 0) return 0;
  const { id, locationId: branchId, openedAt: since } = till;
  const tills = await tillsOfCash(client, { courierId, cash: open, branchId, since });
  return tills.find((one) => one.till.id === id)?.cash ?? 0;
}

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
  const { data, isLoading, error, refetch } = useQuery({ ...query, enabled: isHere });
  return {
    query: isHere ? query : null,
    carried: data ?? NOTHING,
    isLoading,
    /** The service stumbled. Where it keeps couriers from the user, there is nothing to wait for. */
    isUnknown: !data && error !== null && mayPassLater(error),
    readAgain: () => void refetch(),
  };
}

const NOTHING: readonly CourierCash[] = [];
