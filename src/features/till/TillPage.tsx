import { useEffect } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useSessionStore } from '@/domain/till/sessionStore';
import { useActiveSession } from '@/domain/till/tillQueries';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { Callout, DetailSkeleton, Screen } from '@/ui';
import { OpenTill } from './screen/OpenTill';
import { tillPageStyle } from './tillPageStyle';

export function TillPage() {
  const { data, isLoading } = useActiveSession(useCurrentBranchId());
  const session = useSessionStore(({ activeSession }) => activeSession);
  useEffect(() => {
    if (data !== undefined) useSessionStore.getState().setActiveSession(data);
  }, [data]);
  if (session) return <OpenTill session={session} />;
  return (
    <Screen header={<SubAppHeader title="Caja Principal" />} contentStyle={tillPageStyle}>
      {isLoading ? <DetailSkeleton rows={6} /> : <Callout title="No hay caja abierta" />}
    </Screen>
  );
}
