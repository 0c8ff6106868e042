import type { BranchSettings } from '@/domain/branches/types';
import type { SalesChannel } from '@/domain/orders/types';
import { shouldAutoprintForChannel } from '../shouldAutoprintForChannel';

type Round = {
  hasKitchenPrinter: boolean;
  stationEnabled: boolean;
  channel: SalesChannel | null | undefined;
  settings: BranchSettings | null | undefined;
};

/**
 * The server sends later rounds to the kitchen printer of the branch, and a print station gets them like all
 * else that it prints for others. Without such a printer, whoever takes the round has to see to it.
 */
export const shouldPrintRoundDeltaLocally = ({
  hasKitchenPrinter,
  stationEnabled,
  channel,
  settings,
}: Round): boolean =>
  hasKitchenPrinter &&
  !(stationEnabled && settings?.defaultKitchenPrinterId) &&
  shouldAutoprintForChannel(settings, channel);
