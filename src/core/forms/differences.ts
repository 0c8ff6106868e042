import { hashKey } from '@tanstack/react-query';

/** Of what a form would save, only what differs from before: colleagues may have changed the rest. */
export const differences = <Input extends object>(before: object, after: Input) =>
  Object.fromEntries(
    Object.entries(after).filter(
      ([name, value]) => hashKey([value]) !== hashKey([before[name as keyof typeof before]]),
    ),
  ) as Partial<Input>;
