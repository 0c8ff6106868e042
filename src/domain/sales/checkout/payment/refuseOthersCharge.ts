import { queryClient } from '@/core/cache/queryClient';
import { readInTime } from '@/core/cache/readInTime';
import { readNow } from '@/core/cache/readNow';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { readBranchSettings } from '@/domain/branches/branchQueries';
import { activeSessionQuery } from '@/domain/open-till/openTillQueries';
import { isOnline } from '../../offline-queue/offlineQueue';
import { LeftToOthers } from '../../payments/LeftToOthers';
import { sellerNow } from '../../payments/sellerNow';
import { type Charge, whoCharges } from '../../payments/whoCharges';

/** Asked before each payment, whatever it is for: fails where the branch leaves it to somebody else. */
export async function refuseOthersCharge(charge: Charge) {
  if (!othersCharge(charge)) return;
  if (isOnline()) await readInTime(readRules()).catch(() => undefined);
  const others = othersCharge(charge);
  if (others) throw new LeftToOthers(others);
}

const othersCharge = (charge: Charge) => whoCharges(sellerNow(), charge);

/** The office may have changed them since, or a colleague has opened the till. */
async function readRules() {
  const { activeBranchId } = useCurrentUserStore.getState();
  if (!activeBranchId) return;
  await Promise.all([
    readBranchSettings(queryClient, activeBranchId),
    readNow(queryClient, activeSessionQuery(activeBranchId)),
  ]);
}
