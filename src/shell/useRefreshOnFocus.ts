import { type QueryKey, useQueryClient } from '@tanstack/react-query';
import { useFocusEffect } from 'expo-router';

/** Screens stay mounted under those opened after them, while their figures grow old. */
export function useRefreshOnFocus(family: QueryKey) {
  const client = useQueryClient();
  useFocusEffect(() => {
    const stale = { queryKey: family, type: 'active', stale: true } as const;
    void client.refetchQueries(stale, { cancelRefetch: false });
  });
}
