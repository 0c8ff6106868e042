import type { ReactNode } from 'react';

/** Android breaks no line inside a date. */
export const wholeDates = (children: ReactNode) => children;
