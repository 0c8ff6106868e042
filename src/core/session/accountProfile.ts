import { useQuery } from '@tanstack/react-query';
import { accountApi } from '@/core/api/accountApi';

export const accountKeys = { me: ['account', 'me'] } as const;

export const useAccountMe = (enabled: boolean) =>
  useQuery({
    queryKey: accountKeys.me,
    queryFn: ({ signal }) => accountApi.me(signal),
    staleTime: 30_000,
    enabled,
  });
