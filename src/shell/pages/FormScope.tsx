import type { ReactNode } from 'react';
import { TypedWorkContext } from '@/ui/sheet/typedWork';
import { useUnsavedPage } from './useUnsavedPage';

/** Around a form that fills a page of its own kind: asks before typed work is lost. */
export const FormScope = ({ children }: { children: ReactNode }) => (
  <TypedWorkContext value={useUnsavedPage(true)}>{children}</TypedWorkContext>
);
