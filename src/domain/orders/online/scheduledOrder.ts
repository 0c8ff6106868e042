import { LOCALE } from '@/core/config/constants';
import { zonedFormatter } from '@/core/dates/dates';
import { serviceNow } from '@/core/dates/serviceClock';
import type { OnlineOrder } from './types';

const FORMAT = { dateStyle: 'medium', timeStyle: 'short', hourCycle: 'h23' } as const;

/** An order whose time can't be read is held back like one for later, until somebody looks at it. */
export const isFutureScheduledOrder = (
  { scheduledAt }: Pick<OnlineOrder, 'scheduledAt'>,
  now = serviceNow(),
) => Boolean(scheduledAt) && !(Date.parse(scheduledAt ?? '') <= now);

/**
 * Unlike other dates, this one never falls back to the device's zone: whoever cooks for it must not
 * be hours off.
 */
export function scheduledOrderLabel(
  scheduledAt: string | null | undefined,
  timeZone: string,
): string | null {
  if (!scheduledAt) return null;
  const time = new Date(scheduledAt);
  if (Number.isNaN(time.getTime())) return 'Fecha programada no válida: revisa el pedido';
  try {
    const formatter = zonedFormatter(LOCALE, FORMAT, timeZone);
    return `Programado: ${formatter.format(time)} · ${timeZone}`;
  } catch {
    return 'No se pudo interpretar la zona horaria del encargo';
  }
}
