import { type AccountBusiness, type AccountProfile, accountApi } from '@/core/api/accountApi';
import { queryClient } from '@/core/cache/queryClient';
import { accountKeys } from '@/core/session/accountProfile';
import type { BusinessSession } from '@/core/session/types';
import { sendOnce } from '@/core/writes/sendOnce';

/** Answers the business without a session when it was opened by an attempt whose answer was lost. */
export function openBusinessOnce(name: string): Promise<BusinessSession | AccountBusiness> {
  const target = `open-business:${name}`;
  return sendOnce<BusinessSession | AccountBusiness, ReadonlySet<string>>({
    target,
    attempt: target,
    async look() {
      const shown = queryClient.getQueryData<AccountProfile>(accountKeys.me);
      const { businesses } = shown ?? (await accountApi.me());
      return new Set(businesses.map(({ tenantId }) => tenantId));
    },
    async find(known) {
      const { businesses } = await accountApi.me();
      return businesses.find((one) => one.name === name && !known.has(one.tenantId)) ?? null;
    },
    send: () => accountApi.createBusiness(name),
  });
}
