/*
 * Shows the cash movements of the till open at the current branch. The page first looks for that
 * till; if there is one, it hands it to an inner component that loads the list and can open the
 * sheet for adding movements. Otherwise it shows a loading state, an error with a retry, or the
 * advice to open a till.
 */
import Plus from 'lucide-react-native/icons/plus';
import { useState } from 'react';
import { sessionKeys } from '@/core/cache/queryKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useActiveSession } from '@/domain/open-till/openTillQueries';
import type { PosSession } from '@/domain/open-till/types';
import { useCashMovements } from '@/domain/till/cashMovementQueries';
import { ListPage } from '@/shell/pages/ListPage';
import { PlainPage } from '@/shell/pages/PlainPage';
import { useRefreshOnFocus } from '@/shell/useRefreshOnFocus';
import { Button, Callout, StateView } from '@/ui';
import { colors } from '@/ui/tokens';
import { CashMovementListSheet } from './CashMovementListSheet';
import { MovementRow } from './components/MovementRow';

/**
 * Shared by both views, so the heading stays the same when the page goes from looking for a till
 * to listing its movements.
 */
const TITLE = 'Movimientos de caja';

/** Of the till that is open at the branch, whichever device sells on it. */
export function CashMovementsPage() {
  useRefreshOnFocus(sessionKeys.all);
  const till = useActiveSession(useCurrentBranchId());
  // Data comes first, so a failed refresh leaves the list on screen as long as the till is still
  // cached. The key ties the list to one till: if another is opened, the component starts afresh
  // and a sheet still open for the old till is gone.
  if (till.data) return <TillMovements key={till.data.id} session={till.data} />;
  // Reached while loading, after a failed first load, or when the answer was that no till is open.
  // Only in the last case does the advice hold, which is why loading and error are passed to the
  // StateView around it.
  return (
    <PlainPage title={TITLE}>
      <StateView
        loading={till.isLoading}
        error={till.isLoadingError}
        errorLabel="No se pudo ver si hay una caja abierta."
        onRetry={() => void till.refetch()}
      >
        <Callout
          title="No hay una caja abierta"
          description="Abrí una caja desde la terminal o la Caja Principal para registrar movimientos."
        />
      </StateView>
    </PlainPage>
  );
}

/**
 * Split off because the movements can only be asked for once the id of a till is known.
 */
function TillMovements({ session }: { session: PosSession }) {
  const query = useCashMovements(session.id);
  // The sheet is mounted only while this is true, so it starts with empty fields each time it is
  // opened.
  const [isAdding, setAdding] = useState(false);
  return (
    <ListPage
      title={TITLE}
      intro={
        <Button
          title="Agregar movimiento"
          variant="secondary"
          leading={<Plus size={18} color={colors.text} />}
          onPress={() => setAdding(true)}
        />
      }
      query={query}
      rows={query.data?.items}
      renderRow={(movement) => <MovementRow movement={movement} />}
      errorLabel="No se pudo cargar."
      emptyLabel="Sin movimientos en esta caja."
    >
      {isAdding ? (
        <CashMovementListSheet session={session} onClose={() => setAdding(false)} />
      ) : null}
    </ListPage>
  );
}
