/*
 * Shows the advice for a chosen period. The range feeds the hook, which reads the reports and
 * turns them into insights; the page then puts a summary above one card for each. Two notices
 * stand around them, one for reports that failed and one for those the user's rights don't reach.
 * Pulling down and both ways to retry share the same `refetch`.
 */
import Sparkles from 'lucide-react-native/icons/sparkles';
import { StyleSheet, View } from 'react-native';
import { counted } from '@/core/text/counted';
import { PlainPage } from '@/shell/pages/PlainPage';
import { AnimatedListItem, Callout, StateView } from '@/ui';
import { space } from '@/ui/tokens';
import { ReportBody } from '../frame/ReportBody';
import { ReportToolbar } from '../period/ReportToolbar';
import { presetPhrase } from '../period/reportRange';
import { useReportRange } from '../period/useReportRange';
import { InsightCard } from './components/InsightCard';
import { InsightsSummary } from './components/InsightsSummary';
import { useBusinessInsights } from './useBusinessInsights';

export function InsightsPage() {
  const range = useReportRange();
  const { insights, lockedReports, unread, refetch, ...state } = useBusinessInsights(
    range.params,
    presetPhrase(range.preset),
  );
  // Only `bad` counts: two `bad` and three `warn` give 2.
  const urgent = insights.filter(({ tone }) => tone === 'bad').length;
  // When some reports fail, a warning stands above the cards that the others still yield. When all
  // of them fail, `isError` suppresses that warning, because the StateView already tells of the
  // failure. With `unread` filled, the empty text and the summary speak only of what was read, so
  // that silence isn't taken for good news.
  return (
    <PlainPage
      title="Sugerencias"
      description="Qué hacer con estos números"
      pulling={{ refreshing: state.isRefreshing, onRefresh: refetch }}
    >
      <ReportToolbar range={range} />
      {unread.length > 0 && !state.isError ? (
        <Callout
          variant="warning"
          title="Falta revisar una parte"
          description={`No se pudo leer: ${unread.join(', ')}. Ahí puede haber algo urgente.`}
          action={{ label: 'Reintentar', onPress: refetch }}
        />
      ) : null}
      <StateView
        loading={state.isLoading}
        error={state.isError}
        errorLabel="No se pudieron leer los reportes."
        onRetry={refetch}
        empty={insights.length === 0}
        emptyLabel={
          unread.length > 0
            ? 'Sin sugerencias en lo que se pudo leer.'
            : 'Sin sugerencias para este período: los números vienen parejos.'
        }
        emptyIcon={Sparkles}
      >
        <ReportBody isOutdated={state.isRefreshing}>
          <InsightsSummary urgent={urgent} total={insights.length} isPartial={unread.length > 0} />
          <View style={styles.cards}>
            {insights.map((insight, index) => (
              <AnimatedListItem key={insight.id} index={index}>
                <InsightCard insight={insight} />
              </AnimatedListItem>
            ))}
          </View>
        </ReportBody>
      </StateView>
      {lockedReports > 0 ? (
        <Callout
          title="Podrían ser más"
          description={`Hay ${counted(lockedReports, 'reporte', 'reportes')} que tu permiso no alcanza (margen, arqueo, devoluciones, inventario). Con ellos las sugerencias miran también la plata que se pierde.`}
        />
      ) : null}
    </PlainPage>
  );
}

const styles = StyleSheet.create({ cards: { gap: space.lg } });
