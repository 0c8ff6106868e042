export type Follower = {
  id: string;
  tenantId: string;
  customerId: string;
  /** Where the customer activated an account; null for who follows the business. */
  branchId: string | null;
  since: string;
};
