import { accountApi } from '@/core/api/accountApi';

/** Those of the account at this moment, known by their id as other records are. */
export async function listBusinesses() {
  const { businesses } = await accountApi.me();
  return businesses.map((business) => ({ ...business, id: business.tenantId }));
}
