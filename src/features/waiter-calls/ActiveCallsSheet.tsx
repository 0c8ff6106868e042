/*
 * Lists the service calls of one branch in a bottom sheet, split into those still waiting and
 * those being attended, oldest first. The query runs only for users who may attend; others get a
 * notice instead. Failures show in two ways, depending on whether there are calls from an earlier
 * load. A clock held next to the rows keeps their ages moving, and each row gets the same refresh
 * function as the button.
 */
import BellRing from 'lucide-react-native/icons/bell-ring';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { serviceNow } from '@/core/dates/serviceClock';
import { useCan } from '@/core/permissions/grants';
import {
  type ServiceCall,
  useTableServiceCalls,
} from '@/domain/room/service-calls/serviceCallQueries';
import { Button, Callout, FailureNote, PosBottomSheet, StateView, Text } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { ServiceCallRow } from './ServiceCallRow';

/**
 * How often the ages are counted anew. A row may lag behind the real age by up to half a minute.
 */
const CLOCK_MS = 30_000;
/**
 * Shared by the note above a list that is still shown and by the error that stands in place of an
 * empty one.
 */
const NOT_UPDATED = 'No se pudieron actualizar las llamadas.';

type ActiveCallsSheetProps = { locationId: string; onClose: () => void };

/** What the guests of a branch wait for, and who is being attended. */
export function ActiveCallsSheet({ locationId, onClose }: ActiveCallsSheetProps) {
  const mayAttend = useCan('TABLE_SERVICE_ATTEND');
  // The hook is called in any case, as hooks must be; the flag keeps it from asking for calls that
  // the user may not attend.
  const calls = useTableServiceCalls(locationId, { enabled: mayAttend });
  const { waiting, attended } = groupCalls(calls.data);
  // Counts the grouped calls and not the raw answer, so an answer with nothing but other statuses
  // counts as empty. It also picks the kind of failure: with calls on screen a note joins them,
  // without any the error takes their place.
  const isEmpty = waiting.length + attended.length === 0;
  const refresh = () => void calls.refetch();
  return (
    <PosBottomSheet
      visible
      onClose={onClose}
      title="Llamadas del salón"
      description={`${waiting.length} por atender · ${attended.length} en atención`}
    >
      {mayAttend ? (
        <>
          <View style={styles.intro}>
            <Text variant="caption" tone="muted" style={styles.fill}>
              Atender avisa que vas a la mesa. Resolver cierra la solicitud.
            </Text>
            <Button
              title="Actualizar"
              variant="ghost"
              size="md"
              fullWidth={false}
              leading={<RefreshCw size={16} color={colors.accent} />}
              loading={calls.isFetching}
              onPress={refresh}
            />
          </View>
          {/* Whoever called before the service stumbled still waits. */}
          <FailureNote failure={calls.isError && !isEmpty ? { title: NOT_UPDATED } : null} />
          <StateView
            loading={calls.isLoading}
            error={calls.isError && isEmpty}
            empty={isEmpty}
            errorLabel={NOT_UPDATED}
            emptyLabel="Todo al día. No hay llamadas pendientes."
            emptyIcon={BellRing}
            skeletonRows={3}
            onRetry={refresh}
          >
            <CallSections waiting={waiting} attended={attended} onRefresh={refresh} />
          </StateView>
        </>
      ) : (
        <Callout
          variant="warning"
          title="Sin permiso"
          description="Tu rol no puede atender llamadas del salón."
        />
      )}
    </PosBottomSheet>
  );
}

type CallGroups = { waiting: ServiceCall[]; attended: ServiceCall[] };

/**
 * Calls at 12:05 PENDING, 12:01 RINGING and 12:03 ACKNOWLEDGED give waiting 12:01, 12:05 and
 * attended 12:03. Any other status lands in neither group. Before the first answer the default
 * gives two empty groups.
 */
function groupCalls(calls: readonly ServiceCall[] = []): CallGroups {
  // Sorts a copy, because sort works in place and the array belongs to the query cache.
  const oldestFirst = [...calls].sort((a, b) => Date.parse(a.createdAt) - Date.parse(b.createdAt));
  return {
    waiting: oldestFirst.filter(({ status }) => status === 'PENDING' || status === 'RINGING'),
    attended: oldestFirst.filter(({ status }) => status === 'ACKNOWLEDGED'),
  };
}

function CallSections({ waiting, attended, onRefresh }: CallGroups & { onRefresh: () => void }) {
  // Held here and not in the sheet, so a tick renders the sections again but not the sheet around
  // them. All rows get the same instant.
  const now = useClock();
  // A group without calls loses its heading too. Waiting calls stay first, whatever their age.
  const sections = [
    { title: 'Por atender', calls: waiting },
    { title: 'En atención', calls: attended },
  ].filter(({ calls }) => calls.length > 0);
  return sections.map(({ title, calls }) => (
    <View key={title} style={styles.section}>
      <Text variant="label" tone="muted" role="heading">
        {`${title} · ${calls.length}`}
      </Text>
      {calls.map((call) => (
        <ServiceCallRow key={call.id} call={call} now={now} onRefresh={onRefresh} />
      ))}
    </View>
  ));
}

function useClock() {
  // Passed uncalled, so that React reads the clock for the first render only.
  const [now, setNow] = useState(serviceNow);
  useEffect(() => {
    // Reads the clock anew instead of adding 30 seconds, so late or skipped ticks don't add up to
    // an error.
    const timer = setInterval(() => setNow(serviceNow()), CLOCK_MS);
    return () => clearInterval(timer);
  }, []);
  return now;
}

const styles = StyleSheet.create({
  intro: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  fill: { flex: 1 },
  section: { gap: space.md },
});
