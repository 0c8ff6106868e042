import type { ReactNode } from 'react';
import { Appear } from '../motion/Appear';

const STEP_MS = 45;
const LAST_STEP = 8;

/** Rows of a list come in one after another, the first time only. */
export function AnimatedListItem({
  index = 0,
  children,
}: {
  index?: number;
  children?: ReactNode;
}) {
  return (
    <Appear duration={260} delay={Math.min(index, LAST_STEP) * STEP_MS} rises>
      {children}
    </Appear>
  );
}
