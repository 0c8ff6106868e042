/**
 * Ties one tax document to one order, with its total as text.
 */
export type TaxDocument = {
  id: string;
  tenantId: string;
  orderId: string;
  docType: string;
  totalAmount: string;
  status: 'PENDING_SEND' | 'SENT' | 'ACCEPTED' | 'REJECTED';
  folio: number | null;
  rejectedReason: string | null;
};
