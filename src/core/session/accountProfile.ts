import { queryOptions, useQuery } from '@tanstack/react-query';
import { accountApi } from '@/core/api/accountApi';

export const accountKeys = { me: ['account', 'me'] } as const;

export const accountMeQuery = queryOptions({
  queryKey: accountKeys.me,
  queryFn: ({ signal }) => accountApi.me(signal),
  staleTime: 30_000,
});

export const useAccountMe = (enabled: boolean) => useQuery({ ...accountMeQuery, enabled });
