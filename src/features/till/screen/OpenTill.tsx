import { useState } from 'react';
import { View } from 'react-native';
import { sessionKeys } from '@/core/cache/queryKeys';
import type { CashMovementType, PosSession } from '@/domain/open-till/types';
import { PlainPage } from '@/shell/pages/PlainPage';
import { useRefreshOnFocus } from '@/shell/useRefreshOnFocus';
import { CloseSessionSheet } from '../closing/CloseSessionSheet';
import { CashMovementSheet } from '../movements/CashMovementSheet';
import { ClosedSessionsList } from './components/ClosedSessionsList';
import { CollectedCard } from './components/CollectedCard';
import { TillCard } from './components/TillCard';
import { useSessionOwnerLabel } from './useSessionOwnerLabel';
import { useTillFigures } from './useTillFigures';

/** The till that this device sells on: what should be in it, what it took, and its end. */
export function OpenTill({ session }: { session: PosSession }) {
  useRefreshOnFocus(sessionKeys.all);
  const owner = useSessionOwnerLabel(session);
  const { refresh, ...figures } = useTillFigures(session.id);
  const [movement, setMovement] = useState<CashMovementType | null>(null);
  const [isClosing, setClosing] = useState(false);
  return (
    <PlainPage {...owner}>
      <View>
        <TillCard session={session} {...figures} onMoveCash={setMovement} />
        <CollectedCard {...figures} onCloseTill={() => setClosing(true)} />
      </View>
      <ClosedSessionsList branchId={session.locationId} />
      {movement ? (
        <CashMovementSheet
          sessionId={session.id}
          initialType={movement}
          onDone={refresh}
          onClose={() => setMovement(null)}
        />
      ) : null}
      {isClosing ? <CloseSessionSheet session={session} onClose={() => setClosing(false)} /> : null}
    </PlainPage>
  );
}
