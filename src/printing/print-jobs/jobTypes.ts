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

const RECEIPT_TYPES: ReadonlySet<string> = new Set<PrintJobType>(['TICKET_CLIENTE', 'REIMPRESION']);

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

/** On papers that a device has queued. The service's own lack it, so that nobody takes one for the other. */
export const OF_DEVICE = { isOfDevice: true } as const;

export const isOfDevice = ({ payloadJson }: Pick<PrintJob, 'payloadJson'>): boolean =>
  fieldsOf(payloadJson).isOfDevice === true;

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

/** What a device can print of the queue; the server's own documents carry no ticket. */
export function isPrintableJob({ type, payloadJson }: Pick<PrintJob, 'type' | 'payloadJson'>) {
  // Its page is the same everywhere, and whoever has asked for it looks at the printer.
  if (type === 'TEST') return true;
  if (isKitchenJobType(type)) return isKitchenModel(payloadJson);
  return RECEIPT_TYPES.has(type) && isReceiptModel(payloadJson);
}
