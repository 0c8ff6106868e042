/*
 * Shows the activity feed as rows, in the order in which useActivityFeed gives them. A pull and
 * the retry button both read it again through the same onRefresh.
 */
import Activity from 'lucide-react-native/icons/activity';
import { StyleSheet, View } from 'react-native';
import { PlainPage } from '@/shell/pages/PlainPage';
import { usePull } from '@/shell/pages/pageQuery';
import { StateView } from '@/ui';
import { space } from '@/ui/tokens';
import { ActivityRow } from './components/ActivityRow';
import { useActivityFeed } from './useActivityFeed';

export function ActivityPage() {
  const { events, isPending, isError, refetch } = useActivityFeed();
  // The refetch of the feed covers all its sources, so one pull is enough. A pull made while
  // isError holds is passed on as loading, so that the retry can be seen at work.
  const pulling = usePull({ refetch });
  return (
    <PlainPage title="Actividad" description="Lo que pasa hoy" pulling={pulling}>
      <StateView
        loading={isPending || (isError && pulling.refreshing)}
        error={isError}
        errorLabel="No se pudo cargar la actividad."
        onRetry={pulling.onRefresh}
        empty={events.length === 0}
        emptyLabel="Sin actividad todavía hoy."
        emptyIcon={Activity}
      >
        <View style={styles.rows}>
          {events.map((event) => (
            <ActivityRow key={event.id} event={event} />
          ))}
        </View>
      </StateView>
    </PlainPage>
  );
}

const styles = StyleSheet.create({ rows: { gap: space.sm } });
