/*
 * Shows the sheet on which people go through print jobs that nobody confirmed: a warning, one card
 * per job, and a footer to discard them all, open the printer settings or close. Permissions and
 * station mode decide which of these appear. Presses that close a job pass through a dialog before
 * they reach useJobActions, while a retry goes there directly. The list belongs to the caller, so
 * a settled job leaves the sheet only once the caller, told by onAck, passes jobs without it.
 */
import { router } from 'expo-router';
import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions } from 'react-native';
import { useCan, useCanAny } from '@/core/permissions/grants';
import { useStationMode } from '@/printing/station/stationMode';
import {
  Button,
  Callout,
  confirmDestructive,
  PosBottomSheet,
  SheetFooter,
  showDialog,
  Text,
} from '@/ui';
import { space } from '@/ui/tokens';
import { FailedJobCard } from './components/FailedJobCard';
import type { UnprintedJob } from './UnprintedJob';
import { useJobActions } from './useJobActions';

/** Lower than this, a footer that stays in sight leaves no room for the jobs. */
const ROOM_FOR_FOOTER = 480;
/**
 * Takes the place of the lower bound when footerExtra makes the footer taller.
 */
const ROOM_FOR_LONG_FOOTER = 720;

type PrintFailuresProps = {
  /** In the order in which they are shown. */
  jobs: readonly UnprintedJob[];
  /** While the jobs are still being read, an empty list says nothing. */
  isReading?: boolean;
  /** A job is on paper, or nobody needs it any more. */
  onAck: (jobId: string) => void;
  /**
   * The sheet calls this by itself, too: before it opens the printer settings, and once all jobs
   * have been discarded.
   */
  onClose: () => void;
  /** Stands first in the footer. */
  footerExtra?: ReactNode;
};

/** People say what became of the documents that nobody saw come out. */
export function PrintFailures({
  jobs,
  isReading = false,
  onAck,
  onClose,
  footerExtra,
}: PrintFailuresProps) {
  const mayOpenPrinters = useCan('SETTINGS_PRINTERS_VIEW');
  // Covers both answers, printed and discarded, and brings the right to retry with it. Those who
  // may only open the printers can retry a job but not settle it.
  const maySettle = useCanAny([
    'POS_REPRINT_RECEIPT',
    'POS_REPRINT_KITCHEN_TICKET',
    'POS_CREATE_ORDER',
    'ONLINE_ORDER_VALIDATE',
  ]);
  const isStation = useStationMode().enabled;
  const { height } = useWindowDimensions();
  // At a height of 600 the footer stays fixed without footerExtra. With it, 600 is below 720, and
  // the same buttons follow the cards as ordinary content.
  const isFooterFixed = height >= (footerExtra ? ROOM_FOR_LONG_FOOTER : ROOM_FOR_FOOTER);
  // While running is not null, the cards and the button that discards all are blocked. The value
  // 'all' shows progress on that button, and an object shows it on the card whose job has the same
  // id.
  const { running, settle, retry, discardAll } = useJobActions({ onAck, onClose });

  // The sheet is always visible while mounted, so it has to be closed by its owner or it would
  // stay over the settings page.
  const openPrinters = () => {
    onClose();
    router.navigate('/settings/printers');
  };

  // Built once and placed in one of two spots. Discarding all is offered from two jobs on, since a
  // single job has the same answer on its card.
  const footer = (
    <>
      {footerExtra}
      {maySettle && jobs.length > 1 ? (
        <Button
          title="Descartar todos sin imprimir"
          variant="ghost"
          size="md"
          disabled={running !== null}
          loading={running === 'all'}
          onPress={() =>
            confirmDiscard(`¿Descartar ${jobs.length} trabajos sin imprimir?`, () =>
              discardAll(jobs),
            )
          }
        />
      ) : null}
      {mayOpenPrinters && isStation ? (
        <Button title="Revisar impresora" variant="secondary" size="md" onPress={openPrinters} />
      ) : null}
      <Button title="Listo" onPress={onClose} />
    </>
  );

  return (
    <PosBottomSheet
      visible
      title="Revisar impresiones"
      onClose={onClose}
      footer={isFooterFixed ? <SheetFooter>{footer}</SheetFooter> : undefined}
    >
      {jobs.length > 0 ? (
        <Callout
          variant="warning"
          title="Impresiones que necesitan atención"
          description="Kova no tiene confirmación de que estos documentos hayan salido. Revisa el papel antes de reintentar para evitar otra copia."
        />
      ) : null}
      {isStation ? null : (
        <Callout
          title="Impresión automática apagada en este teléfono"
          description="Otro equipo configurado podría imprimir. Si este teléfono debe hacerlo, completa la configuración de la impresora."
          action={
            mayOpenPrinters ? { label: 'Configurar impresora', onPress: openPrinters } : undefined
          }
        />
      )}
      {jobs.map((job) => (
        <FailedJobCard
          key={job.id}
          job={job}
          maySettle={maySettle}
          mayRetry={maySettle || mayOpenPrinters}
          isBlocked={running !== null}
          running={running !== 'all' && running?.jobId === job.id ? running.action : null}
          onRetry={() => retry(job)}
          onPrinted={() => confirmPrinted(() => settle(job, true))}
          onDiscard={() => confirmDiscard('¿Descartar sin imprimir?', () => settle(job, false))}
        />
      ))}
      {jobs.length === 0 && !isReading ? (
        <Text tone="muted" style={styles.empty}>
          No hay impresiones por revisar en esta lista.
        </Text>
      ) : null}
      {isFooterFixed ? null : footer}
    </PosBottomSheet>
  );
}

/**
 * Cancelling leaves the job as it was. The work runs only after a yes, because settling a job as
 * printed takes it off the list without another copy.
 */
async function confirmPrinted(onConfirm: () => void) {
  const isConfirmed = await showDialog({
    title: '¿Ya salió en papel?',
    message:
      'Confirma solo si viste este documento impreso. Esto cierra el aviso sin enviar otra copia.',
    cancelLabel: 'Volver',
    confirmLabel: 'Sí, salió en papel',
  });
  if (isConfirmed) onConfirm();
}

/**
 * Serves one job as well as all of them: the callers differ only in the title and in the work they
 * hand over, so the message is worded in the plural for both.
 */
const confirmDiscard = (title: string, onConfirm: () => void) =>
  confirmDestructive({
    title,
    message:
      'Se cerrarán como descartados y dejarán de enviarse a la impresora. No se registrarán como impresos.',
    confirmLabel: 'Descartar sin imprimir',
    onConfirm,
  });

const styles = StyleSheet.create({
  empty: { textAlign: 'center', paddingVertical: space.lg },
});
