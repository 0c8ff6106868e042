import type { ComponentProps } from 'react';
import { FormSheet } from '@/ui';
import { ApprovalPinPanel } from './ApprovalPinPanel';
import { APPROVAL_TITLE } from './CodePad';

type ApprovalPinSheetProps = Omit<ComponentProps<typeof ApprovalPinPanel>, 'title'>;

/** A manager's PIN on a sheet of its own, whose header says what it is for. */
export const ApprovalPinSheet = (panel: ApprovalPinSheetProps) => (
  <FormSheet title={APPROVAL_TITLE} onClose={panel.onCancel}>
    <ApprovalPinPanel {...panel} title={null} />
  </FormSheet>
);
