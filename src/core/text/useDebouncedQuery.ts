import { useEffect, useState } from 'react';

/** Waits for a pause in typing. An emptied text counts at once. */
export function useDebouncedQuery(text: string, delay = 120) {
  const [applied, setApplied] = useState(text);
  if (!text && applied) setApplied('');
  useEffect(() => {
    if (!text) return;
    const timer = setTimeout(() => setApplied(text), delay);
    return () => clearTimeout(timer);
  }, [text, delay]);
  return applied;
}
