import type { MutationOptions } from '@tanstack/react-query';
import { queryClient } from '@/core/cache/queryClient';

/** A write outside React, with all that goes with it on a screen. Minutes after its end, it leaves the memory. */
export const runMutation = <Result, Input, Before>(
  options: MutationOptions<Result, Error, Input, Before>,
  input: Input,
): Promise<Result> => queryClient.getMutationCache().build(queryClient, options).execute(input);
