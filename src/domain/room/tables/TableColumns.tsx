import type { ReactNode } from 'react';
import { EvenColumns } from '@/ui/layout/EvenColumns';
import { CHIP_WIDTH } from './TableChip';

type TableColumnsProps = { label: string; children: ReactNode };

/** One table to choose among `TableChip`s: three beside each other on a phone. */
export const TableColumns = ({ label, children }: TableColumnsProps) => (
  <EvenColumns role="radiogroup" aria-label={label} columnWidth={CHIP_WIDTH}>
    {children}
  </EvenColumns>
);
