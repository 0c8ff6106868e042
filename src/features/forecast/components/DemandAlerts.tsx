/*
 * Lists the active demand alerts, lets people recalculate the forecast and acknowledge alerts one
 * by one. The query supplies the rows, the loading and failure states and the further pages. Both
 * writes go through runners of their own, and a failed one ends in a toast while the list stays in
 * place. A 404 on acknowledging is told as a recalculation by somebody else and not as an error.
 */
import Bell from 'lucide-react-native/icons/bell';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { showErrorToast } from '@/core/errors/errorToast';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { pageState, useReadAtReturn } from '@/shell/pages/pageQuery';
import { Button, ListRow, RowSeparator, StateView, Text } from '@/ui';
import { LoadMore } from '@/ui/list/LoadMore';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { colors, space } from '@/ui/tokens';
import { alertTypeLabel } from '../alertTypeLabel';
import { useAcknowledgeAlert, useDemandAlerts, useRunForecast } from '../forecastQueries';

/**
 * An alert without an ingredient name is called "Ingrediente" in its title and in the button's
 * accessibility label, which tells apart buttons that all read "OK".
 */
export function DemandAlerts() {
  const query = useDemandAlerts();
  useReadAtReturn(query);
  const { mutateAsync: runForecast } = useRunForecast();
  const { mutateAsync: acknowledge } = useAcknowledgeAlert();
  // Separate from the runner below, so a recalculation doesn't put the OK buttons into their
  // loading state, nor the other way round.
  const running = useOneAtATime();
  // One runner serves all rows: while one alert is being acknowledged, every OK button shows as
  // loading.
  const acknowledging = useOneAtATime();
  // Empty before the first read too, so `empty` alone doesn't mean that there are no alerts;
  // `state` has to be looked at with it.
  const alerts = query.data?.items ?? [];
  const state = pageState(query);
  return (
    <View>
      <View style={styles.heading}>
        <Text role="heading" variant="label" tone="muted">
          Alertas activas
        </Text>
        <Button
          title="Recalcular"
          variant="ghost"
          size="md"
          fullWidth={false}
          leading={<RefreshCw size={16} color={colors.accent} />}
          loading={running.isRunning}
          onPress={() => void running.run(() => runForecast(undefined)).catch(showErrorToast)}
        />
      </View>
      <StateView
        loading={state === 'loading'}
        error={state === 'failed'}
        errorLabel={NOT_LOADED}
        onRetry={() => void query.refetch()}
        skeletonRows={3}
        empty={alerts.length === 0}
        emptyIcon={Bell}
        emptyLabel="Sin alertas activas."
      >
        <SettlingRows order={alerts}>
          {alerts.map(({ id, inventoryItemName, alertType, forecastDays }, index) => (
            <Fragment key={id}>
              {index > 0 ? <RowSeparator inset={0} /> : null}
              <ListRow
                title={inventoryItemName ?? 'Ingrediente'}
                subtitle={`${alertTypeLabel(alertType)} · ${forecastDays} días`}
                trailing={
                  <Button
                    title="OK"
                    accessibilityLabel={`OK, ${inventoryItemName ?? 'Ingrediente'}`}
                    variant="secondary"
                    size="md"
                    fullWidth={false}
                    loading={acknowledging.isRunning}
                    onPress={() => void acknowledging.run(() => acknowledge(id)).catch(tellWhyNot)}
                  />
                }
              />
            </Fragment>
          ))}
        </SettlingRows>
        <LoadMore pages={query} errorLabel={NOT_LOADED} />
      </StateView>
    </View>
  );
}

/**
 * Used for the list as a whole and for a further page that fails. It can stand below the component
 * because it is read only at render, when the module has already been evaluated.
 */
const NOT_LOADED = 'No se pudieron cargar las alertas.';

/** Every calculation makes alerts of its own. By now the list shows them. */
const tellWhyNot = (error: unknown) =>
  httpStatusOf(error) === 404
    ? addToast({
        title: 'Alguien recalculó el pronóstico',
        description: 'Estas son las alertas de ahora.',
      })
    : showErrorToast(error);

const styles = StyleSheet.create({
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.md,
  },
});
