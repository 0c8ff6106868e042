import { readInTime } from '@/core/cache/readInTime';
import { isOnline } from '../../offline-queue/sending/offlineQueue';
import { LeftToOthers } from '../../payments/LeftToOthers';
import { readChargeRules } from '../../payments/readChargeRules';
import { sellerNow } from '../../payments/sellerNow';
import { type Charge, whoCharges } from '../../payments/whoCharges';

/** Asked before each payment, whatever it is for: fails where the branch leaves it to somebody else. */
export async function refuseOthersCharge(charge: Charge) {
  if (!othersCharge(charge)) return;
  if (isOnline()) await readInTime(readChargeRules()).catch(() => undefined);
  const others = othersCharge(charge);
  if (others) throw new LeftToOthers(others);
}

const othersCharge = (charge: Charge) => whoCharges(sellerNow(), charge);
