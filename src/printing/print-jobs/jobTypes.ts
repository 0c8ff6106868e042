import type { KitchenTicketModel } from '../documents/formatKitchenTicket';
import type { ReceiptModel } from '../documents/formatReceipt';
import type { PrintJob, PrintJobType } from './PrintJob';

/** The document that a device without a printer leaves to another one. */
export type PaperKind = 'receipt' | 'kitchen';

export const jobTypeOf = (kind: PaperKind): PrintJobType =>
  kind === 'kitchen' ? 'COMANDA_COCINA' : 'TICKET_CLIENTE';

const KITCHEN_TYPES: ReadonlySet<string> = new Set<PrintJobType>([
  'COMANDA_COCINA',
  'REIMPRESION_COMANDA',
]);

/** What a device can print of the queue; the server's own documents carry no ticket. */
export const HANDLED_JOB_TYPES: ReadonlySet<string> = new Set<PrintJobType>([
  'TICKET_CLIENTE',
  'REIMPRESION',
  'COMANDA_COCINA',
  'REIMPRESION_COMANDA',
]);

const JOB_TYPE_LABELS: Record<PrintJobType, string> = {
  TICKET_CLIENTE: 'Ticket cliente',
  REIMPRESION: 'Reimpresión',
  COMANDA_COCINA: 'Comanda cocina',
  REIMPRESION_COMANDA: 'Reimpresión comanda',
  CIERRE_CAJA: 'Cierre de caja',
  PRE_CUENTA: 'Pre-cuenta',
  DTE_BOLETA: 'Boleta DTE',
  DTE_FACTURA: 'Factura DTE',
  NOTA_CREDITO: 'Nota de crédito',
  TEST: 'Prueba',
};

export const jobTypeLabel = (type: string): string =>
  (JOB_TYPE_LABELS as Record<string, string>)[type] ?? type;

export const isKitchenJobType = (type: string) => KITCHEN_TYPES.has(type);

type Fields = Record<string, unknown>;

const fieldsOf = (payload: unknown): Fields => (payload ?? {}) as Fields;

export function isReceiptModel(payload: unknown): payload is ReceiptModel {
  const { lines, total } = fieldsOf(payload);
  return Array.isArray(lines) && typeof total === 'string';
}

export function isKitchenModel(payload: unknown): payload is KitchenTicketModel {
  const { lines, total, payments } = fieldsOf(payload);
  return Array.isArray(lines) && typeof total !== 'string' && !Array.isArray(payments);
}

export const isPrintableJob = ({ type, payloadJson }: Pick<PrintJob, 'type' | 'payloadJson'>) =>
  HANDLED_JOB_TYPES.has(type) &&
  (isKitchenJobType(type) ? isKitchenModel(payloadJson) : isReceiptModel(payloadJson));
