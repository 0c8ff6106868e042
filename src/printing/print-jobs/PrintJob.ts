export type PrintJobType =
  | 'TICKET_CLIENTE'
  | 'REIMPRESION'
  | 'COMANDA_COCINA'
  | 'REIMPRESION_COMANDA'
  | 'CIERRE_CAJA'
  | 'PRE_CUENTA'
  | 'DTE_BOLETA'
  | 'DTE_FACTURA'
  | 'NOTA_CREDITO'
  | 'TEST';

/** SENT: a station has claimed it, and nobody knows yet whether it came out on paper. */
export type PrintJobStatus = 'PENDING' | 'SENT' | 'PRINTED' | 'FAILED' | 'CANCELLED';

/** A document that goes through the service to a registered printer. */
export type PrintJob = {
  id: string;
  type: PrintJobType;
  status: PrintJobStatus;
  printerId: string;
  orderId: string | null;
  /** A receipt or a kitchen ticket for the types that a station prints. */
  payloadJson: unknown;
  attempts: number;
  maxAttempts: number;
  errorMessage: string | null;
  createdAt: string;
};

export type NewPrintJob = Pick<PrintJob, 'printerId' | 'orderId' | 'type'> & {
  payloadJson: object;
};
