import Plus from 'lucide-react-native/icons/plus';
import { Fragment, useState } from 'react';
import { View } from 'react-native';
import { cashMovementKeys, sessionKeys } from '@/core/cache/queryKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useCashMovements } from '@/domain/till/cashMovementQueries';
import { useActiveSession } from '@/domain/till/tillQueries';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { useRefreshOnFocus } from '@/shell/useRefreshOnFocus';
import { Button, Callout, RowSeparator, Screen, SkeletonList, StateView } from '@/ui';
import { colors } from '@/ui/tokens';
import { tillPageStyle } from '../tillPageStyle';
import { CashMovementListSheet } from './CashMovementListSheet';
import { MovementRow } from './components/MovementRow';

const HEADER = <SubAppHeader title="Movimientos de caja" />;

/** Of the till that is open at the branch, whichever device sells on it. */
export function CashMovementsPage() {
  useRefreshOnFocus(sessionKeys.all);
  useRefreshOnFocus(cashMovementKeys.all);
  const { data: session, isLoading } = useActiveSession(useCurrentBranchId());
  if (session) return <TillMovements key={session.id} sessionId={session.id} />;
  return (
    <Screen header={HEADER} contentStyle={tillPageStyle}>
      {isLoading ? (
        <SkeletonList rows={6} />
      ) : (
        <Callout
          title="No hay una caja abierta"
          description="Abrí una caja desde la terminal o la Caja Principal para registrar movimientos."
        />
      )}
    </Screen>
  );
}

function TillMovements({ sessionId }: { sessionId: string }) {
  const { data, isLoading, isError, isRefetching, refetch } = useCashMovements(sessionId);
  const [isAdding, setAdding] = useState(false);
  const readAgain = () => void refetch();
  return (
    <Screen
      header={HEADER}
      contentStyle={tillPageStyle}
      onRefresh={readAgain}
      refreshing={isRefetching}
    >
      <Button
        title="Agregar movimiento"
        variant="secondary"
        leading={<Plus size={18} color={colors.text} />}
        onPress={() => setAdding(true)}
      />
      <StateView
        loading={isLoading}
        error={isError}
        onRetry={readAgain}
        empty={data?.items.length === 0}
        emptyLabel="Sin movimientos en esta caja."
      >
        <View>
          {data?.items.map((movement, index) => (
            <Fragment key={movement.id}>
              {index > 0 ? <RowSeparator inset={56} /> : null}
              <MovementRow movement={movement} />
            </Fragment>
          ))}
        </View>
      </StateView>
      {isAdding ? (
        <CashMovementListSheet sessionId={sessionId} onClose={() => setAdding(false)} />
      ) : null}
    </Screen>
  );
}
