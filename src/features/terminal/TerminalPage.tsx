import { useCan } from '@/core/permissions/grants';
import { OpenSessionView } from '@/domain/till/opening/OpenSessionView';
import { usePosSession } from '@/domain/till/usePosSession';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { FormScope } from '@/shell/pages/FormScope';
import { useTerminalAhead } from './data/usePosTerminal';
import { ClosedSessionSummary } from './gate/ClosedSessionSummary';
import { SellingForbidden } from './gate/SellingForbidden';
import { TerminalSkeleton } from './gate/TerminalSkeleton';
import { Terminal } from './screen/Terminal';

/** Nothing is sold without an open till. */
export function TerminalPage({ recoverOrderId }: { recoverOrderId?: string }) {
  const till = usePosSession();
  useTerminalAhead();
  const canSell = useCan('POS_CREATE_ORDER');
  if (till.isLoading) return <TerminalSkeleton />;
  if (!canSell) return <SellingForbidden />;
  if (till.session) return <Terminal recoverOrderId={recoverOrderId} />;
  if (till.lastClosedSession) {
    return <ClosedSessionSummary session={till.lastClosedSession} onDismiss={till.dismissClosed} />;
  }
  return (
    <FormScope>
      <OpenSessionView Header={SubAppHeader} till={till} />
    </FormScope>
  );
}
