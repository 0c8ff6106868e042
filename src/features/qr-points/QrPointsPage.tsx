import QrCode from 'lucide-react-native/icons/qr-code';
import { useState } from 'react';
import { ListPage } from '@/shell/pages/ListPage';
import { CreateKioskSheet } from './CreateKioskSheet';
import { QrPointRow } from './components/QrPointRow';
import { QrPointsHead } from './components/QrPointsHead';
import { NfcWriteSheet } from './nfc/NfcWriteSheet';
import type { NfcWriteTarget } from './nfc/nfcWriteSession';
import { QrPointSheet } from './QrPointSheet';
import { ScanToAssignSheet } from './ScanToAssignSheet';
import { QrBatchSheet } from './sheets/QrBatchSheet';
import { useQrPointsPageState } from './useQrPointsPageState';

export function QrPointsPage() {
  const page = useQrPointsPageState();
  const { query, points, summary, canManage } = page;
  const [selectedId, setSelectedId] = useState<string | null>(null);
  const [sheet, setSheet] = useState<'kiosk' | 'scan' | null>(null);
  /** As they were when writing began: a colleague's change must not end it. */
  const [targets, setTargets] = useState<readonly NfcWriteTarget[] | null>(null);
  /** As they were, too: without the store's address their links would change under the printer. */
  const [printed, setPrinted] = useState<{
    items: readonly NfcWriteTarget[];
    skipped: number;
  } | null>(null);
  // Read anew each time: it may be paused, moved or deleted meanwhile.
  const selected = points.find(({ id }) => id === selectedId);
  return (
    <ListPage
      title="Puntos QR"
      summary={`${summary.tables} mesa(s) · ${summary.kiosks} kiosco(s)`}
      create={canManage && { label: 'Nuevo kiosco', onPress: () => setSheet('kiosk') }}
      query={query}
      rows={page.visible}
      scrollResetKey={page.filter}
      filters={
        points.length > 0 ? (
          <QrPointsHead
            page={page}
            onPrint={() =>
              setPrinted({
                items: page.targets,
                skipped: page.visible.length - page.targets.length,
              })
            }
            onWriteTags={setTargets}
            onScan={() => {
              // The code may be one that a colleague has only just made.
              void query.refetch({ cancelRefetch: false });
              setSheet('scan');
            }}
          />
        ) : null
      }
      renderRow={(point) => (
        <QrPointRow
          point={point}
          status={page.statusOf(point)}
          onPress={() => setSelectedId(point.id)}
        />
      )}
      errorLabel="No se pudieron cargar los puntos QR."
      emptyLabel={
        points.length > 0
          ? 'Ningún punto con este filtro.'
          : 'Sin puntos QR. Creá un kiosco con +, o generá el QR de una mesa desde Mesas.'
      }
      emptyIcon={QrCode}
    >
      {selected ? (
        <QrPointSheet
          key={selected.id}
          point={selected}
          page={page}
          onWriteTag={() => setTargets([page.targetOf(selected)])}
          onClose={() => setSelectedId(null)}
        />
      ) : null}
      {sheet === 'kiosk' ? <CreateKioskSheet onClose={() => setSheet(null)} /> : null}
      {sheet === 'scan' ? (
        <ScanToAssignSheet
          points={points}
          busy={page.isMoving}
          onMove={page.moveToTable}
          onClose={() => setSheet(null)}
        />
      ) : null}
      {printed ? <QrBatchSheet {...printed} onClose={() => setPrinted(null)} /> : null}
      {targets ? <NfcWriteSheet targets={targets} onClose={() => setTargets(null)} /> : null}
    </ListPage>
  );
}
