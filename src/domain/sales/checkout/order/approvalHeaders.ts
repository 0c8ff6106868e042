/**
 * An empty token counts as none: the result is undefined, not a blank header.
 */
export const approvalHeaders = (token: string | null | undefined) =>
  token ? { 'X-Approval-Token': token } : undefined;
