/*
 * Lays out the display: whose it is at the top, below it the orders or a message in their place,
 * and a notice during an outage. The data and the decisions come from usePickupDisplay. Loading
 * and failure are shown only while there are no orders.
 */
import { useFocusEffect } from 'expo-router';
import { keepAwake } from '@/platform/keepAwake';
import { useWholeScreen } from '@/shell/useWholeScreen';
import { Screen } from '@/ui';
import { DisplayState } from './components/DisplayState';
import { Identidad } from './components/Identidad';
import { Orders } from './components/Orders';
import { OutageNotice } from './components/OutageNotice';
import { usePickupDisplay } from './usePickupDisplay';

/** Stands on the counter and tells guests whose order is ready. */
export function KdsPickupDisplayPage({ screenId }: { screenId: string }) {
  const display = usePickupDisplay(screenId);
  // Passed by reference, because a function written inline would be new on each render and run the
  // effect again.
  useFocusEffect(keepAwake.hold);
  useWholeScreen();
  return (
    <Screen scroll={false} padded={false} edges={['top', 'right', 'bottom', 'left']}>
      <Identidad branding={display.branding} live={display.live} />
      {display.isEmpty ? (
        <DisplayState
          isLoading={display.isLoading}
          hasFailed={display.isError || display.linkError}
          onRetry={display.refetch}
        />
      ) : (
        <Orders ready={display.ready} preparing={display.preparing} />
      )}
      {display.outage ? <OutageNotice {...display.outage} /> : null}
    </Screen>
  );
}
