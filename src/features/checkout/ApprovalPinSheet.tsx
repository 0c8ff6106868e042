import type { ComponentProps } from 'react';
import { ApprovalPinPanel } from '@/domain/sales/approvals/ApprovalPinPanel';
import { APPROVAL_TITLE } from '@/domain/sales/approvals/CodePad';
import { FormSheet } from '@/ui';

type ApprovalPinSheetProps = Omit<ComponentProps<typeof ApprovalPinPanel>, 'title'>;

/** A manager's PIN on a sheet of its own, whose header says what it is for. */
export const ApprovalPinSheet = (panel: ApprovalPinSheetProps) => (
  <FormSheet title={APPROVAL_TITLE} onClose={panel.onCancel}>
    <ApprovalPinPanel {...panel} title={null} />
  </FormSheet>
);
