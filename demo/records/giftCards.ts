export type GiftCard = {
  id: string;
  tenantId: string;
  code: string;
  /** An expired card stays "ACTIVE" until somebody wants to use it. */
  status: 'ACTIVE' | 'DEPLETED' | 'EXPIRED' | 'VOID';
  balance: string;
  initialBalance: string;
  expiresAt: string | null;
  createdAt: string;
};
