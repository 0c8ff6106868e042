import type { BranchSettings } from '@/domain/branches/types';
import type { SalesChannel } from '@/domain/orders/types';
import { shouldAutoprintForChannel } from '@/printing/shouldAutoprintForChannel';

type Round = {
  hasKitchenPrinter: boolean;
  /** A print station gets the round through its queue. */
  stationEnabled: boolean;
  channel: SalesChannel | null | undefined;
  settings: BranchSettings | null | undefined;
};

export const shouldPrintRoundDeltaLocally = ({
  hasKitchenPrinter,
  stationEnabled,
  channel,
  settings,
}: Round): boolean =>
  hasKitchenPrinter && !stationEnabled && shouldAutoprintForChannel(settings, channel);
