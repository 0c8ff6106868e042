import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { ApproverGate } from './ApproverGate';
import { CodePad, type CodePadProps } from './CodePad';

type ApprovalPinPanelProps = Omit<CodePadProps, 'onSubmit'> & {
  /** What has to be approved. Without it anybody's code will do. */
  action?: PermissionKey;
  onSubmit: (pin: string, approverUserId?: string) => void;
};

/** Asks who approves, if there is a choice, and then for that person's PIN. */
export function ApprovalPinPanel({ action, onSubmit, ...pad }: ApprovalPinPanelProps) {
  if (!action) return <CodePad {...pad} onSubmit={(pin) => onSubmit(pin)} />;
  return <ApproverGate action={action} {...pad} onSubmit={onSubmit} />;
}
