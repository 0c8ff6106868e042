import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { OpenSessionView } from '@/domain/till/opening/OpenSessionView';
import { usePosSession } from '@/domain/till/usePosSession';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { FormScope } from '@/shell/pages/FormScope';
import { PlainPage } from '@/shell/pages/PlainPage';
import { DetailSkeleton } from '@/ui';
import { ClosedSessionsList } from './screen/components/ClosedSessionsList';
import { OpenTill } from './screen/OpenTill';

export function TillPage() {
  const till = usePosSession();
  const branchId = useCurrentBranchId();
  if (till.isLoading) {
    return (
      <PlainPage title="Caja Principal">
        <DetailSkeleton rows={6} />
      </PlainPage>
    );
  }
  return till.session ? (
    // What was counted in one till says nothing about the next one.
    <OpenTill key={till.session.id} session={till.session} />
  ) : (
    <FormScope>
      <OpenSessionView Header={SubAppHeader} till={till}>
        {/* Whoever answers for the tills reads their notes once all are closed. */}
        {branchId ? <ClosedSessionsList branchId={branchId} /> : null}
      </OpenSessionView>
    </FormScope>
  );
}
