import ReceiptText from 'lucide-react-native/icons/receipt-text';
import { StyleSheet, View } from 'react-native';
import { businessDateAt } from '@/core/dates/calendarDate';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useDayStartHour } from '@/domain/branches/useDayStartHour';
import { useMinute } from '@/domain/live/clock/useMinute';
import { useZReport } from '@/domain/reports/reportQueries';
import { PlainPage } from '@/shell/pages/PlainPage';
import { StateView, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { ReportBody } from '../frame/ReportBody';
import { usePulledReport } from '../frame/usePulledReport';
import { zReportExport } from '../pdf/dailyExports';
import { ShareReportAction } from '../pdf/ShareReportAction';
import { ZContent } from './ZContent';

export function ZReportPage() {
  const timeZone = useCurrentUserStore((user) => user.timeZone);
  // Left open over night, it turns to the new day.
  const now = useMinute();
  const query = useZReport({ date: businessDateAt(now, useDayStartHour()) });
  const pulling = usePulledReport(query);
  const { isFetching, isError, error, refetch } = query;
  const report = isError ? undefined : query.data;
  const isUnknown = isError && httpStatusOf(error) !== 404;
  const isLoading = report === undefined && isFetching;
  return (
    <PlainPage title="Cierre Z" description="Cierre de caja de hoy" pulling={pulling}>
      <View style={styles.status}>
        <Text variant="caption" tone="muted" numberOfLines={1} style={styles.caption}>
          {statusText(isLoading, isUnknown, report?.cashierName)}
        </Text>
        <ShareReportAction data={report ? zReportExport(report, timeZone) : null} />
      </View>
      <StateView
        loading={isLoading}
        // Without a network nobody knows whether the till was closed.
        error={isUnknown}
        onRetry={() => void refetch()}
        empty={report === undefined}
        emptyLabel="No hay un cierre de caja de hoy todavía."
        emptyIcon={ReceiptText}
      >
        {report ? (
          <ReportBody>
            <ZContent report={report} />
          </ReportBody>
        ) : null}
      </StateView>
    </PlainPage>
  );
}

function statusText(isLoading: boolean, isUnknown: boolean, cashierName?: string) {
  if (isLoading) return 'Buscando el cierre de hoy…';
  if (isUnknown) return 'No se sabe si hay un cierre';
  return cashierName === undefined ? 'Sin cierre registrado' : `Turno de ${cashierName}`;
}

const styles = StyleSheet.create({
  status: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  caption: { flex: 1 },
});
