import { isMfaRequired, type MfaChallenge } from '@/core/api/accountApi';
import type { BusinessSession } from '@/core/session/types';

/** Comes instead of tokens when the person works in several businesses. */
export type WorkspaceSelection = {
  status: 'select_workspace';
  selectorToken: string;
  workspaces: { tenantId: string; name: string }[];
};

/** What the sign-in to a business answers, and the choice of one as well. */
export type LoginAnswer = BusinessSession | WorkspaceSelection | MfaChallenge;

export const getWorkspaceSelector = (answer?: LoginAnswer): WorkspaceSelection | null =>
  answer && 'status' in answer && answer.status === 'select_workspace' ? answer : null;

export const getMfaChallenge = (answer?: LoginAnswer): MfaChallenge | null =>
  answer && isMfaRequired(answer) ? answer : null;

export const isFullLogin = (answer: LoginAnswer): answer is BusinessSession =>
  !getWorkspaceSelector(answer) && !getMfaChallenge(answer);
