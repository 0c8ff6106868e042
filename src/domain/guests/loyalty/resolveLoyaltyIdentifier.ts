import type { LoyaltyBalance } from './types';

type Resolved = { kind: 'linked' | 'new'; identifier: string } | { kind: 'none' };

/** Under what a customer gathers: their account, or what one can be opened with. */
export function resolveLoyaltyIdentifier(answer: LoyaltyBalance): Resolved {
  const known = answer.found && answer.identifier?.trim();
  if (known) return { kind: 'linked', identifier: known };
  const suggested = answer.suggestedIdentifiers?.map((one) => one.trim()).find(Boolean);
  return suggested ? { kind: 'new', identifier: suggested } : { kind: 'none' };
}
