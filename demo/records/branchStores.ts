import type { StoreMenu } from '@/domain/online-store/branch-store/onlineConfigQueries';

/** How the menu of a branch looks on the web. */
export type BranchStore = StoreMenu & {
  /** That of the branch. */
  id: string;
  tenantId: string;
};
