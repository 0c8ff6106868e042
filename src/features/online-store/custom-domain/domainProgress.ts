import type { CustomDomain } from './customDomainQueries';

const RANK: Readonly<Record<string, number>> = {
  PENDING: 0,
  OWNERSHIP_VERIFIED: 1,
  DNS_OK: 2,
  SSL_READY: 3,
};

export const DOMAIN_STATUS_LABEL: Readonly<Record<string, string>> = {
  PENDING: 'Pendiente',
  OWNERSHIP_VERIFIED: 'Propiedad verificada',
  DNS_OK: 'DNS OK',
  SSL_READY: 'HTTPS listo',
};

export type DomainCheck = 'ownership' | 'dns' | 'ssl';

/** How many of the statuses lie behind the domain. */
export const domainRank = (status: string) => RANK[status] ?? 0;

/** Only the certificate says that customers can enter. */
export function isVerified({ status, sslProvisioned }: CustomDomain, check: DomainCheck) {
  if (check === 'ssl') return sslProvisioned;
  return domainRank(status) >= (check === 'dns' ? 2 : 1);
}

/** The step that the domain is at; 3 when all are done. */
export const currentStep = (rank: number, isSslReady: boolean) =>
  isSslReady ? 3 : Math.min(rank, 2);
