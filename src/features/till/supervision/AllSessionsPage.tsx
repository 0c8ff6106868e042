import { useState } from 'react';
import { sessionKeys } from '@/core/cache/queryKeys';
import type { PosSession } from '@/domain/till/types';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { useRefreshOnFocus } from '@/shell/useRefreshOnFocus';
import { Screen, StateView } from '@/ui';
import { CloseSessionSheet } from '../closing/CloseSessionSheet';
import { CashMovementSheet } from '../movements/CashMovementSheet';
import { tillPageStyle } from '../tillPageStyle';
import { SessionRow } from './components/SessionRow';
import { useAllSessionsPageState } from './useAllSessionsPageState';

type Task = { kind: 'close' | 'move'; session: PosSession };

export function AllSessionsPage() {
  useRefreshOnFocus(sessionKeys.all);
  const { tills, refetch, ...list } = useAllSessionsPageState();
  const [expandedId, setExpandedId] = useState<string | null>(null);
  const [task, setTask] = useState<Task | null>(null);
  return (
    <Screen
      header={
        <SubAppHeader
          title="Supervisión de cajas"
          description="Cajas abiertas de todas las sucursales y cajeros."
        />
      }
      contentStyle={tillPageStyle}
      onRefresh={refetch}
      refreshing={list.isRefetching}
    >
      <StateView
        loading={list.isLoading}
        error={list.isError}
        errorLabel="No se pudieron cargar las cajas."
        onRetry={refetch}
        empty={tills.length === 0}
        emptyLabel="No hay cajas abiertas ahora mismo."
      >
        {tills.map(({ session, ...labels }) => (
          <SessionRow
            key={session.id}
            session={session}
            {...labels}
            isExpanded={session.id === expandedId}
            onToggle={() => setExpandedId(session.id === expandedId ? null : session.id)}
            onCloseSession={() => setTask({ kind: 'close', session })}
            onRegisterMovement={() => setTask({ kind: 'move', session })}
          />
        ))}
      </StateView>
      {task?.kind === 'move' ? (
        <CashMovementSheet
          sessionId={task.session.id}
          onDone={refetch}
          onClose={() => setTask(null)}
        />
      ) : null}
      {task?.kind === 'close' ? (
        <CloseSessionSheet
          session={task.session}
          showCartWarning={false}
          onClose={() => {
            setTask(null);
            refetch();
          }}
        />
      ) : null}
    </Screen>
  );
}
