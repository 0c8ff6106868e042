/*
 * Holds the reason for opening without a count, with an approval token if a PIN was given.
 * `confirm` runs the decision and sets `skipped` on success or `error` on failure.
 */
import { useState } from 'react';
import { approvalPinErrorText } from '@/core/errors/approvalErrors';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { requestApprovalToken } from '@/domain/sales/approvals/approvalQueries';
import type { SkippedCount } from '../useOpenSession';

const PIN_REFUSED = 'PIN incorrecto o sin permiso para autorizar la apertura.';

/** The decision to open without counting. Its approval serves every attempt to open the till. */
export function useSkippedCount(businessDate: string | null) {
  const [skipped, setSkipped] = useState<SkippedCount | null>(null);
  const { run, isRunning } = useOneAtATime();
  const [error, setError] = useState<string | null>(null);

  async function decide(reason: string, pin?: string, approverUserId?: string) {
    setError(null);
    // Without a PIN no approval is requested, and the decision stands at once.
    if (!pin) return setSkipped({ reason });
    try {
      const approval = await requestApprovalToken({
        action: PERMISSIONS.INVENTORY_ADJUST,
        pin,
        approverUserId,
        context: { businessDate },
      });
      // Reached only when the request succeeds; after a failure `skipped` keeps its former value.
      setSkipped({ reason, approvalToken: approval.approvalToken });
    } catch (failure) {
      setError(approvalPinErrorText(failure, PIN_REFUSED));
    }
  }

  return {
    skipped,
    isPending: isRunning,
    error,
    // The promise can be dropped because `decide` turns a failed request into `error` itself.
    confirm: (...decision: Parameters<typeof decide>) => void run(() => decide(...decision)),
  };
}
