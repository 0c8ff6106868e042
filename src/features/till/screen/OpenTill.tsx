/*
 * Lays out the screen of an open till: the card with its sums and buttons, the details joined
 * below it, then the latest closings. The figures are read once here and handed to both cards, so
 * the two show the same numbers. A press on a card only sets state here, which mounts the sheet
 * for a cash movement or for closing, and the sheet's onClose clears that state again.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { sessionKeys } from '@/core/cache/queryKeys';
import type { CashMovementType, PosSession } from '@/domain/open-till/types';
import { PlainPage } from '@/shell/pages/PlainPage';
import { useRefreshOnFocus } from '@/shell/useRefreshOnFocus';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { CloseSessionSheet } from '../closing/CloseSessionSheet';
import { CashMovementSheet } from '../movements/CashMovementSheet';
import { ClosedSessionsList } from './components/ClosedSessionsList';
import { TillCard } from './components/TillCard';
import { TillDetailsCard } from './components/TillDetailsCard';
import { useSessionOwnerLabel } from './useSessionOwnerLabel';
import { useTillFigures } from './useTillFigures';

/** The till that this device sells on: what should be in it, what it took, and its end. */
export function OpenTill({ session }: { session: PosSession }) {
  useRefreshOnFocus(sessionKeys.all);
  const owner = useSessionOwnerLabel(session);
  // refresh is split off so that the rest can be passed on as plain figures; the movement sheet
  // gets it as onDone.
  const { refresh, ...figures } = useTillFigures(session);
  // Holds the direction too: null means no sheet, while 'CASH_OUT' opens it with that type.
  const [movement, setMovement] = useState<CashMovementType | null>(null);
  const [isClosing, setClosing] = useState(false);
  const [height, setHeight] = useState(0);
  return (
    <PlainPage {...owner}>
      <View onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}>
        <TillCard
          session={session}
          {...figures}
          onMoveCash={setMovement}
          onCloseTill={() => setClosing(true)}
        />
        <TillDetailsCard session={session} figures={figures} />
      </View>
      {figures.isReading ? null : (
        // A first payment by card adds a line above.
        <SettlingRows order={height}>
          <ClosedSessionsList branchId={session.locationId} />
        </SettlingRows>
      )}
      {movement ? (
        <CashMovementSheet
          session={session}
          initialType={movement}
          onDone={refresh}
          onClose={() => setMovement(null)}
        />
      ) : null}
      {isClosing ? <CloseSessionSheet session={session} onClose={() => setClosing(false)} /> : null}
    </PlainPage>
  );
}
