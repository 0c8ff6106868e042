import { Button, PosBottomSheet, Text } from '@/ui';
import { PrintFailuresSheet } from './PrintFailuresSheet';
import { usePrintHealth } from './usePrintHealth';
import { useSettledJobs } from './useSettledJobs';

type PrintHealthSheetHostProps = { open: boolean; onClose: () => void };

/** Stays mounted while the sheet is closed, and so remembers what was settled. */
export function PrintHealthSheetHost({ open, onClose }: PrintHealthSheetHostProps) {
  const { jobs, isError, isReading, isRefreshing, refetch } = usePrintHealth();
  const { noteSettled, unsettled } = useSettledJobs();
  if (!open) return null;
  // Without the server, people still see to what this device owes.
  if (isError && jobs.length === 0) {
    return (
      <PosBottomSheet visible title="Estado de impresión" onClose={onClose}>
        <Text>
          No se pudo consultar la cola de impresión. Verifica la conexión antes de reimprimir.
        </Text>
        <Button title="Actualizar" loading={isRefreshing} onPress={refetch} />
        <Button title="Cerrar" variant="secondary" onPress={onClose} />
      </PosBottomSheet>
    );
  }
  return (
    <PrintFailuresSheet
      jobs={unsettled(jobs)}
      isReading={isReading}
      onAck={noteSettled}
      onClose={onClose}
    />
  );
}
