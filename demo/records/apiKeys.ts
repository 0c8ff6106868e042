/** The whole key is told once and kept nowhere. */
export type ApiKey = {
  id: string;
  tenantId: string;
  name: string;
  mode: 'LIVE' | 'TEST';
  type: 'SECRET' | 'PUBLISHABLE';
  keyPrefix: string;
  last4: string;
  scopes: string[];
  isActive: boolean;
  revokedAt: string | null;
};
