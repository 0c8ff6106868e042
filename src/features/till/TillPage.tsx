import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { OpenSessionView } from '@/domain/till/opening/OpenSessionView';
import { usePosSession } from '@/domain/till/usePosSession';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { FormScope } from '@/shell/pages/FormScope';
import { PlainPage } from '@/shell/pages/PlainPage';
import { DetailSkeleton } from '@/ui';
import { OpenTill } from './screen/OpenTill';

export function TillPage() {
  const till = usePosSession();
  const canOpen = useCan(PERMISSIONS.POS_OPEN_SESSION);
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
      <OpenSessionView
        Header={SubAppHeader}
        canOpen={canOpen}
        isOpening={till.isOpening}
        errorMessage={till.openErrorMessage}
        refusedSkip={till.refusedSkip}
        onOpen={till.openSession}
      />
    </FormScope>
  );
}
