import { Callout } from '@/ui';
import { LEAVE_IT_TO_THEM } from '../LeftToOthers';
import { useWhoCharges } from '../useWhoCharges';
import type { Charge } from '../whoCharges';

/** For whoever would otherwise hear it from the server, with the guests' money in hand. */
export function OthersChargeNote(charge: Charge) {
  const others = useWhoCharges()(charge);
  return others && <Callout variant="warning" title={others} description={LEAVE_IT_TO_THEM} />;
}
