import type { OpeningCountStatus } from './types';

/** How firmly the opening of a till asks for the day's count. */
export function openingCountPrompt(
  status: Pick<OpeningCountStatus, 'done' | 'required' | 'items'> | undefined,
  canCount: boolean,
): 'none' | 'required' | 'suggested' {
  if (!status || status.done) return 'none';
  if (status.required) return 'required';
  return canCount && status.items.length > 0 ? 'suggested' : 'none';
}
