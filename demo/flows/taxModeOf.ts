import type { State } from '../state';

/** Whether a branch's prices include IVA: its settings decide, for the session and for every order. */
export const taxModeOf = (state: State, branchId: string) =>
  state.branches.get(branchId)?.settings.taxMode ?? 'INCLUSIVE';
