import type { KdsScreen } from '@/domain/kitchen/screens/types';
import { readAlertMinutes } from './ticketUrgency';

/** The age at which a ticket of this station is late. */
export const alertAfterMinutes = (screen: Pick<KdsScreen, 'configJson'> | null | undefined) =>
  readAlertMinutes(screen?.configJson.alertAfterMinutes);
