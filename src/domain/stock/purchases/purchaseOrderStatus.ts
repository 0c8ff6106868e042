/**
 * Gives each order status its Spanish label and a tone, with a fallback for those not in the
 * table.
 */
type Tone = 'success' | 'warning' | 'danger' | 'default';

const STATUSES: Readonly<Record<string, readonly [label: string, tone: Tone]>> = {
  DRAFT: ['Borrador', 'default'],
  APPROVED: ['Aprobada', 'default'],
  SENT: ['Enviada', 'warning'],
  CONFIRMED: ['Confirmada', 'success'],
  PARTIALLY_RECEIVED: ['Recepción parcial', 'warning'],
  RECEIVED: ['Recibida', 'success'],
  CANCELLED: ['Cancelada', 'danger'],
};

/**
 * Looks at own keys only: a status such as "toString" would otherwise find an inherited member.
 */
const known = (status: string) => (Object.hasOwn(STATUSES, status) ? STATUSES[status] : undefined);

/** A status that this version doesn't know shows as it came. */
export const poStatusLabel = (status: string): string => known(status)?.[0] ?? status;

export const poStatusTone = (status: string): Tone => known(status)?.[1] ?? 'default';
