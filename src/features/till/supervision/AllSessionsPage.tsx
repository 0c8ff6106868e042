/*
 * Lists the open tills of all branches, with at most one row expanded and at most one sheet open
 * over the list. The page state hook supplies the query and the labelled tills; each row reports
 * back toggles, button presses and the height of its details. A press stores a task, which decides
 * the sheet to mount, and the sheets refetch the list through their callbacks.
 */
import { useState } from 'react';
import { sessionKeys } from '@/core/cache/queryKeys';
import type { PosSession } from '@/domain/open-till/types';
import { ListPage } from '@/shell/pages/ListPage';
import { useRefreshOnFocus } from '@/shell/useRefreshOnFocus';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { CloseSessionSheet } from '../closing/CloseSessionSheet';
import { CashMovementSheet } from '../movements/CashMovementSheet';
import { SessionRow } from './components/SessionRow';
import { useAllSessionsPageState } from './useAllSessionsPageState';

/**
 * Holds the session as it was when the button was pressed, so a refetch of the list doesn't swap
 * it under an open sheet.
 */
type Task = { kind: 'close' | 'move'; session: PosSession };

export function AllSessionsPage() {
  // An open row reads more of its till.
  useRefreshOnFocus(sessionKeys.all);
  const { query, tills } = useAllSessionsPageState();
  const refetch = () => void query.refetch();
  const [expandedId, setExpandedId] = useState<string | null>(null);
  // Part of the order key of the rows that aren't expanded. When till a opens and its details grow
  // to 240, the others go from "null 0" to "a 0" to "a 240", while the key of a itself stays "a"
  // as its figures arrive.
  const [height, setHeight] = useState(0);
  const [task, setTask] = useState<Task | null>(null);
  return (
    <ListPage
      title="Supervisión de cajas"
      description="Cajas abiertas de todas las sucursales y cajeros."
      query={query}
      rows={tills}
      separator="gap"
      renderRow={({ id, ...till }) => (
        <SettlingRows order={id === expandedId ? id : `${expandedId} ${height}`}>
          <SessionRow
            {...till}
            isExpanded={id === expandedId}
            onToggle={() => setExpandedId(id === expandedId ? null : id)}
            onCloseSession={() => setTask({ kind: 'close', session: till.session })}
            onRegisterMovement={() => setTask({ kind: 'move', session: till.session })}
            onHeight={setHeight}
          />
        </SettlingRows>
      )}
      errorLabel="No se pudieron cargar las cajas."
      emptyLabel="No hay cajas abiertas ahora mismo."
    >
      {task?.kind === 'move' ? (
        <CashMovementSheet session={task.session} onDone={refetch} onClose={() => setTask(null)} />
      ) : null}
      {task?.kind === 'close' ? (
        <CloseSessionSheet
          session={task.session}
          onClose={() => {
            // This sheet gets no onDone, so each way out of it refetches, whereas the movement
            // sheet refetches in onDone and its onClose only clears the task.
            setTask(null);
            refetch();
          }}
        />
      ) : null}
    </ListPage>
  );
}
