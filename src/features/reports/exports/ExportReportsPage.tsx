/*
 * Lists the reports that the current permissions let somebody export, each in a row with its own
 * download buttons. The period is chosen once, in the toolbar, and its params go to every row, so
 * all files asked for here cover the same days. Without a single target the empty label is handed
 * to the state view instead.
 */
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { PlainPage } from '@/shell/pages/PlainPage';
import { RowSeparator, StateView, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { ReportToolbar } from '../period/ReportToolbar';
import { useReportRange } from '../period/useReportRange';
import { ExportTargetRow } from './ExportTargetRow';
import { exportTargetsFor } from './exportTargets';

export function ExportReportsPage() {
  const range = useReportRange();
  const canDaily = useCan(PERMISSIONS.REPORTS_DAILY);
  const canDetailed = useCan(PERMISSIONS.REPORTS_FINANCIAL_DETAILED);
  // Each permission brings its own reports: as the tests have it, daily figures alone give three
  // targets and detailed ones alone give six. The list is worked out anew at each render, so a
  // change of permissions that renders the page again changes the rows too.
  const targets = exportTargetsFor({ canDaily, canDetailed });
  return (
    <PlainPage title="Exportar datos" description="Cualquier reporte en CSV o XLSX">
      <ReportToolbar range={range} />
      <StateView
        empty={targets.length === 0}
        emptyLabel="No tenés reportes para exportar con tus permisos actuales."
      >
        <View style={styles.group}>
          <Text role="heading" variant="label" tone="faint">
            Reportes del período
          </Text>
          <View role="list">
            {targets.map((target, index) => (
              <Fragment key={target.path}>
                {index > 0 ? <RowSeparator inset={52} /> : null}
                <ExportTargetRow target={target} params={range.params} />
              </Fragment>
            ))}
          </View>
        </View>
        <Text variant="caption" tone="muted">
          El archivo lo arma el servidor con los datos del período elegido y se abre en la hoja de
          compartir: podés mandarlo por WhatsApp, correo o guardarlo en Archivos.
        </Text>
      </StateView>
    </PlainPage>
  );
}

const styles = StyleSheet.create({ group: { gap: space.xs } });
