import { useEffect } from 'react';
import { create } from 'zustand';

/** A press on a result takes the focus from the field first, and must not land on a notice that comes back. */
const PRESS_MS = 800;

const useSearches = create<{ count: number }>(() => ({ count: 0 }));

const add = (change: number) => useSearches.setState(({ count }) => ({ count: count + change }));

/** Whether somebody is looking for something, and needs to see what was found. */
export const useIsSearching = () => useSearches(({ count }) => count > 0);

export function useReportedSearch(isSearching: boolean) {
  useEffect(() => {
    if (!isSearching) return;
    add(1);
    return () => void setTimeout(() => add(-1), PRESS_MS);
  }, [isSearching]);
}
