import type { BranchSettings } from '@/domain/branches/types';
import type { SalesChannel } from '@/domain/orders/types';
import { shouldAutoprintForChannel } from '@/printing/shouldAutoprintForChannel';

type Round = {
  hasKitchenPrinter: boolean;
  stationEnabled: boolean;
  channel: SalesChannel | null | undefined;
  settings: BranchSettings | null | undefined;
};

/**
 * The server sends later rounds to the kitchen printer of the branch. Without one, whoever takes the round
 * has to see to it.
 */
export const isRoundQueued = (settings: Round['settings']) =>
  !settings || Boolean(settings.defaultKitchenPrinterId);

/** A print station gets a queued round like all else that it prints for others. */
export const shouldPrintRoundDeltaLocally = ({
  hasKitchenPrinter,
  stationEnabled,
  channel,
  settings,
}: Round): boolean =>
  hasKitchenPrinter &&
  !(stationEnabled && isRoundQueued(settings)) &&
  shouldAutoprintForChannel(settings, channel);
