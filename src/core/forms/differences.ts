import { hashKey } from '@tanstack/react-query';

/** Of what a form would save, only what differs from before: colleagues may have changed the rest. */
export const differences = <Input extends object>(before: Partial<Input>, after: Input) =>
  Object.fromEntries(
    Object.entries(after).filter(
      ([name, value]) => hashKey([value]) !== hashKey([before[name as keyof Input]]),
    ),
  ) as Partial<Input>;
