/*
 * Shows the till closing of the current business day for this branch and lets people share it. The
 * current minute gives the business day, which picks the report, while a second query finds how
 * many tills closed on that same day. The report alone decides between loading, unknown, none yet
 * and the content. The count only adds to the caption and to the shared document, so sharing waits
 * until the closings are no longer pending.
 */
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import { StyleSheet, View } from 'react-native';
import { addDays } from '@/core/dates/calendarDate';
import { formatTime } from '@/core/dates/dates';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useZoneHere } from '@/domain/branches/branchZone';
import { useBusinessDay } from '@/domain/branches/useBusinessDay';
import { useMinute } from '@/domain/live/clock/useMinute';
import type { ZReport } from '@/domain/reports/useZReport';
import { useZReport } from '@/domain/reports/useZReport';
import { useClosedSessions } from '@/domain/till/tillQueries';
import { PlainPage } from '@/shell/pages/PlainPage';
import { readTogether } from '@/shell/pages/pageQuery';
import { StateView, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { ReportBody } from '../frame/ReportBody';
import { usePulledReport } from '../frame/usePulledReport';
import { zReportExport } from '../pdf/dailyPdfs';
import { ShareReportAction } from '../pdf/ShareReportAction';
import { ZContent } from './ZContent';

/** More than any branch closes in a day. */
const MOST_TILLS = 50;

export function ZReportPage() {
  const timeZone = useZoneHere();
  const branchId = useCurrentBranchId();
  // Left open over night, it turns to the new day.
  const now = useMinute();
  // Dates both the current minute and the closings below, so the two are compared by business day
  // and not by calendar date.
  const dayOf = useBusinessDay();
  const date = dayOf(now);
  const query = useZReport({ date });
  // A day more than it takes, as these are times of UTC.
  const closings = useClosedSessions(branchId, MOST_TILLS, addDays(date, -1));
  // Null means that the first read failed and the count is unknown, which differs from zero: the
  // caption then warns of other tills. Sessions without closedAt are left out, as are those of
  // another business day that the wider range brings in. While the closings load, the count is 0.
  const closedToday = closings.isLoadingError
    ? null
    : (closings.data ?? []).filter(
        ({ closedAt }) => closedAt && dayOf(Date.parse(closedAt)) === date,
      ).length;
  // The state of both queries goes in together, but data is set last, so it is the report's and
  // not the closings'.
  const pulling = usePulledReport({ ...readTogether(query, closings), data: query.data });
  const { isFetching, isError, error, refetch } = query;
  // After a failed refetch the query can still hold its previous data. Dropping it keeps an older
  // report from standing there as the current one.
  const report = isError ? undefined : query.data;
  // A 404 is an answer: there is no closing yet, which leads to the empty state. Other errors
  // leave the question open and offer a retry.
  const isUnknown = isError && httpStatusOf(error) !== 404;
  // A retry after an error counts as loading too, because report is undefined then. A refetch with
  // a report at hand doesn't hide it.
  const isLoading = report === undefined && isFetching;
  return (
    <PlainPage title="Cierre Z" description="Cierre de caja de hoy" pulling={pulling}>
      <View style={styles.status}>
        <Text variant="caption" tone="muted" style={styles.caption}>
          {report ? tillText(report, closedToday, timeZone) : missingText(isLoading, isUnknown)}
        </Text>
        <ShareReportAction
          data={report && !closings.isPending ? zReportExport(report, timeZone, closedToday) : null}
        />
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

/** The service tells of one till, however many the branch closed. */
function tillText(
  { cashierName, openedAt }: ZReport,
  closedToday: number | null,
  timeZone: string,
) {
  const till = `Turno de ${cashierName}`;
  if (closedToday === null) return `${till}: puede que hoy hayan cerrado otras cajas`;
  // With 0 or 1 there is no other till to tell this one from. With 3, the opening time and "una de
  // las 3 cajas" follow the name.
  if (closedToday < 2) return till;
  const opened = formatTime(openedAt, undefined, timeZone);
  return `${till}, abierto a las ${opened}: una de las ${closedToday} cajas que cerraron hoy`;
}

function missingText(isLoading: boolean, isUnknown: boolean) {
  // Asked first, since an error may stay set while the retry runs.
  if (isLoading) return 'Buscando el cierre de hoy…';
  return isUnknown ? 'No se sabe si hay un cierre' : 'Sin cierre registrado';
}

const styles = StyleSheet.create({
  status: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  caption: { flex: 1 },
});
