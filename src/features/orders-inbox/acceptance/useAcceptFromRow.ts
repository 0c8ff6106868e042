import { useSteady } from '@/core/timing/useSteady';
import type { OnlineOrderAcceptance } from './useOnlineOrderAcceptance';

/** Accepting one order leaves the rows of all others as they are. */
export const useAcceptFromRow = ({ accept }: OnlineOrderAcceptance) =>
  useSteady((id: string) => void accept(id));
