/** Lets another system use the service in the name of the business. */
export type ApiKey = {
  id: string;
  name: string;
  /** "LIVE"; all others are for tests. */
  mode: string;
  /** "SECRET"; all others may stand in the open. */
  type: string;
  keyPrefix: string;
  last4: string;
  scopes: string[];
  isActive: boolean;
  revokedAt: string | null;
};

/** With the whole key, which the server tells once. */
export type IssuedApiKey = ApiKey & { plaintextKey: string };

export const isRevoked = ({ isActive, revokedAt }: Pick<ApiKey, 'isActive' | 'revokedAt'>) =>
  !isActive || revokedAt != null;
