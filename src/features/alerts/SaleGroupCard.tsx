/*
 * Folds a group of sales into one WaitingCard with their sum and count, and keeps the single cards
 * behind a toggle. The card passes retry and way on to its caller, who has to apply them to the
 * whole group; the only state held here is whether the list is open.
 */
import type { ReactNode } from 'react';
import { useState } from 'react';
import { useIsElsewhere } from '@/core/session/useIsElsewhere';
import { Button } from '@/ui';
import { groupReason, type SaleGroup } from './saleGroups';
import { adviceFor, plural, sumOf } from './saleTexts';
import type { WayOn } from './useWaysOn';
import { WaitingCard } from './WaitingCard';

type SaleGroupCardProps = {
  group: SaleGroup;
  disabled: boolean;
  /**
   * Its title gets the count appended, so that the button tells how many sales it touches; press
   * stays as it came.
   */
  wayOn: WayOn | null;
  onRetry: () => void;
  /** Each sale by itself, for whoever looks for one of them. */
  children: ReactNode;
};

/** Many sales that wait for the same: one choice settles them all. */
export function SaleGroupCard({ group, disabled, wayOn, onRetry, children }: SaleGroupCardProps) {
  const [isOpen, setOpen] = useState(false);
  // Status, branch and advice are read from the first sale alone, so a group must not be empty and
  // its sales must agree on these.
  const [first] = group;
  const isElsewhere = useIsElsewhere(first.branchId);
  const count = plural(group.length, 'venta');
  return (
    <>
      <WaitingCard
        status={first.status}
        total={sumOf(group)}
        content={count}
        reason={groupReason(group)}
        advice={adviceFor(first, isElsewhere)}
        disabled={disabled}
        wayOn={wayOn && { ...wayOn, title: `${wayOn.title} (${count})` }}
        onRetry={onRetry}
        lastChoice={
          <Button
            title={isOpen ? 'Ocultar' : 'Ver una por una'}
            variant="ghost"
            size="md"
            fullWidth={false}
            onPress={() => setOpen(!isOpen)}
          />
        }
      />
      {isOpen ? children : null}
    </>
  );
}
