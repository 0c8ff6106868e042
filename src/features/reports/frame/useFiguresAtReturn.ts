import { type PageQuery, useReadAtReturn } from '@/shell/pages/pageQuery';

/** Figures that are compared are of one moment: where some have grown old, all are read again. */
export const useFiguresAtReturn = (query: Omit<PageQuery, 'data'>) =>
  useReadAtReturn({ ...query, parts: undefined });
