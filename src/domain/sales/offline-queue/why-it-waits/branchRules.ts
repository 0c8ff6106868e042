import type { PagedList } from '@/core/cache/pagedList';
import type { BranchSettings } from '@/domain/branches/types';
import { enabledAtBranch } from '../../payments/methods/paymentMethodRules';
import { readMethods } from '../../payments/methods/readMethods';
import type { BranchPaymentMethod, PosPaymentMethod } from '../../payments/types';
import { refusalOf } from '../../requests/refusal';
import { type SendRequest, serverIdOf } from '../../requests/serverRecords';

/** What a branch allows by now. Missing where the sender may not read it. */
export type BranchRules = {
  settings?: BranchSettings;
  methodIds?: readonly string[];
};

/** Reads each branch once: a pass may have the sales of a whole evening. */
export function createBranchReader() {
  const answers = new Map<string, Promise<unknown>>();
  const once = <Answer>(what: string, read: () => Promise<Answer>) => {
    const answer = answers.get(what) ?? read();
    answers.set(what, answer);
    return answer as Promise<Answer>;
  };
  const settings = (request: SendRequest, branchId = '') =>
    once(`settings of ${branchId}`, () =>
      readIfAllowed<BranchSettings>(request, `branches/${encodeURIComponent(branchId)}/settings`),
    );
  return {
    settings,
    rules: (request: SendRequest, branchId = '') =>
      once(`rules of ${branchId}`, async () => ({
        settings: await settings(request, branchId),
        methodIds: await readMethodIds(request, branchId),
      })),
    /** The till that the sender works on, if any. */
    tillId: (request: SendRequest, branchId = '') =>
      once(`till at ${branchId}`, async () =>
        serverIdOf(await request('pos-sessions/active', 'GET')),
      ),
  };
}
export type BranchReader = ReturnType<typeof createBranchReader>;

const readIfAllowed = <Answer>(request: SendRequest, path: string) =>
  unlessForbidden(request(path, 'GET') as Promise<Answer>);

const unlessForbidden = <Answer>(reading: Promise<Answer>) =>
  reading.catch((error: unknown) => {
    if (refusalOf(error).isOutage) throw error;
  }) as Promise<Answer | undefined>;

/** One after the other: without an answer to the first, nobody waits for the rest. */
async function readMethodIds(request: SendRequest, branchId: string) {
  const catalogue = await unlessForbidden(
    readMethods((page) => {
      const path = page ? `pos-payment-methods?page=${page}` : 'pos-payment-methods';
      return request(path, 'GET') as Promise<PagedList<PosPaymentMethod>>;
    }),
  );
  const ofBranch = await readIfAllowed<BranchPaymentMethod[]>(
    request,
    `locations/${encodeURIComponent(branchId)}/payment-methods`,
  );
  const active = catalogue?.filter(({ isActive }) => isActive);
  return active && enabledAtBranch(active, ofBranch ?? []).map(({ id }) => id);
}
