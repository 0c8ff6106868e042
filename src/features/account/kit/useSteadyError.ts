import { useState } from 'react';

type ErrorText = string | null | undefined;

/** What went wrong stays to be read while the next attempt runs, and the form around it stands still. */
export function useSteadyError(error: ErrorText, isPending: boolean): ErrorText {
  const [last, setLast] = useState(error);
  if (!isPending && last !== error) setLast(error);
  return isPending ? last : error;
}
