/** What somebody changed. The newest stands last. */
export type AuditLog = {
  id: string;
  tenantId: string;
  action: string;
  entity: string;
  entityId: string;
  userName: string | null;
  userEmail: string | null;
  severity: 'info' | 'warn' | 'critical';
  createdAt: string;
  ipAddress: string | null;
  requestId: string | null;
  metadata: unknown;
};
