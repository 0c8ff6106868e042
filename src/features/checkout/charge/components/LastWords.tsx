import { memo, type ReactNode } from 'react';

type LastWordsProps = { isOver: boolean; children: ReactNode };

/** What was sold has left the cart before its sheet is out of sight: the sheet stays as it was. */
export const LastWords = memo(
  ({ children }: LastWordsProps) => children,
  (_, { isOver }) => isOver,
);
