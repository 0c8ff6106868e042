import Bell from 'lucide-react-native/icons/bell';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { showErrorToast } from '@/core/errors/errorToast';
import { pageState, useReadAtReturn } from '@/shell/pages/pageQuery';
import { Button, ListRow, RowSeparator, StateView, Text } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { alertTypeLabel } from '../alertTypeLabel';
import { useAcknowledgeAlert, useDemandAlerts, useRunForecast } from '../forecastQueries';

export function DemandAlerts() {
  const query = useDemandAlerts();
  useReadAtReturn(query);
  const running = useRunForecast();
  const acknowledging = useAcknowledgeAlert();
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
          loading={running.isPending}
          onPress={() => running.mutate(undefined, { onError: showErrorToast })}
        />
      </View>
      <StateView
        loading={state === 'loading'}
        error={state === 'failed'}
        errorLabel="No se pudieron cargar las alertas."
        onRetry={() => void query.refetch()}
        skeletonRows={3}
        empty={alerts.length === 0}
        emptyIcon={Bell}
        emptyLabel="Sin alertas activas."
      >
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
                  loading={acknowledging.isPending}
                  onPress={() => acknowledging.mutate(id, { onError: showErrorToast })}
                />
              }
            />
          </Fragment>
        ))}
      </StateView>
    </View>
  );
}

const styles = StyleSheet.create({
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.md,
  },
});
