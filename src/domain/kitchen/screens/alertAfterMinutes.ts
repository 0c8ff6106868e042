import { readAlertMinutes } from '../tickets/ticketUrgency';
import type { KdsScreen } from './types';

/** The age at which a ticket of this station is late. */
export const alertAfterMinutes = (screen: Pick<KdsScreen, 'configJson'> | null | undefined) =>
  readAlertMinutes(screen?.configJson.alertAfterMinutes);
