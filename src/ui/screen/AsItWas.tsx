import { memo, type ReactNode } from 'react';

type AsItWasProps = { isKept: boolean; children: ReactNode };

/**
 * Keeps its content as it was last drawn, for what nobody sees, or what is on its way out of sight. Sheets don't
 * belong in it: they lie above whatever covers their screen.
 */
export const AsItWas = memo(
  ({ children }: AsItWasProps) => children,
  (_, { isKept }) => isKept,
);
