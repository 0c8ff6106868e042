import { useState } from 'react';

/** Turns only when somebody pulled: what a screen reads by itself must not flicker. */
export function usePulledRefresh(refetch: () => Promise<unknown>) {
  const [refreshing, setRefreshing] = useState(false);
  return {
    refreshing,
    async onRefresh() {
      setRefreshing(true);
      await refetch();
      setRefreshing(false);
    },
  };
}
