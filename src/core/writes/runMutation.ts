import { MutationObserver, type MutationOptions } from '@tanstack/react-query';
import { queryClient } from '@/core/cache/queryClient';

/** A write outside React, with all that goes with it on a screen. */
export const runMutation = <Result, Input, Before>(
  options: MutationOptions<Result, Error, Input, Before>,
  input: Input,
): Promise<Result> => new MutationObserver(queryClient, options).mutate(input);
