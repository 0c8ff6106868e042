import { Callout } from '@/ui';
import { LEAVE_IT_TO_THEM } from '../LeftToOthers';
import { useWhoCharges } from '../useWhoCharges';

/** For whoever would otherwise hear it from the server, with the guests' money in hand. */
export function OthersChargeNote({ amount }: { amount: number }) {
  const others = useWhoCharges()({ amount });
  return others && <Callout variant="warning" title={others} description={LEAVE_IT_TO_THEM} />;
}
