import { useState } from 'react';

type Outcome = { status: 'pending' | 'error' | 'success'; error: Error | null };

/**
 * A query without data forgets its error with every new attempt, and a screen that goes on trying would
 * flicker. `id` names what is being read.
 */
export function useLastError(id: string, { status, error }: Outcome) {
  const [last, setLast] = useState({ id, error });
  const isSettled = status !== 'pending';
  if (isSettled && (last.error !== error || last.id !== id)) setLast({ id, error });
  return !isSettled && last.id === id ? last.error : error;
}
