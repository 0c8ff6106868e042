import type { QueryClient } from '@tanstack/react-query';
import { paymentMethodKeys } from '@/core/cache/queryKeys';

/**
 * The `onSuccess` of writes to payment methods. They count as running until the new surcharges show, so
 * that nobody charges or edits by the old ones.
 */
export const refreshPaymentMethods = (
  _answer: unknown,
  _input: unknown,
  _before: unknown,
  { client }: { client: QueryClient },
) => client.invalidateQueries({ queryKey: paymentMethodKeys.all });
