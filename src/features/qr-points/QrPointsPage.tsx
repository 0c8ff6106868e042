/*
 * Lists the branch's QR points and decides which sheets are open over them. One page state is
 * created here and handed to the head and the sheets, so filter, address, lookup and running move
 * are the same for all. The selected point and the other sheets are kept apart, which lets the tag
 * sheet open while the point's own sheet stays mounted. Printing and tag writing open only through
 * lookAndThen.
 */
import QrCode from 'lucide-react-native/icons/qr-code';
import { useState } from 'react';
import { ListPage } from '@/shell/pages/ListPage';
import { CreateKioskSheet } from './CreateKioskSheet';
import { QrPointRow } from './components/QrPointRow';
import { QrPointsHead } from './components/QrPointsHead';
import { PrintedPoints, WrittenPoints } from './components/settledPoints';
import { QrPointSheet } from './QrPointSheet';
import { ScanToAssignSheet } from './ScanToAssignSheet';
import { useQrPointsPageState } from './useQrPointsPageState';

export function QrPointsPage() {
  const page = useQrPointsPageState();
  // points is the whole list and page.visible what the filter leaves of it. The head and the empty
  // text go by points: with 8 points and a filter that matches none, the chips stay and the text
  // speaks of the filter.
  const { query, points, summary, canManage } = page;
  const [selectedId, setSelectedId] = useState<string | null>(null);
  // One value for five sheets, so at most one of them is open. "tag" writes the selected point and
  // "tags" those listed. Should the selected point vanish during "tag", the sheet keeps the target
  // it started with.
  const [sheet, setSheet] = useState<'kiosk' | 'scan' | 'print' | 'tag' | 'tags' | null>(null);
  const closeSheet = () => setSheet(null);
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
            onPrint={() => void page.lookAndThen(() => setSheet('print'))}
            onWriteTags={() => void page.lookAndThen(() => setSheet('tags'))}
            onScan={() => {
              // The code may be one that a colleague has only just made.
              void query.refetch({ cancelRefetch: false });
              // The camera doesn't wait for the refetch. New points reach the open sheet through
              // its props, and cancelRefetch: false lets a fetch already under way go on instead
              // of starting over.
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
          onWriteTag={() => setSheet('tag')}
          onClose={() => setSelectedId(null)}
        />
      ) : null}
      {sheet === 'kiosk' ? <CreateKioskSheet onClose={closeSheet} /> : null}
      {sheet === 'scan' ? (
        <ScanToAssignSheet
          points={points}
          busy={page.isMoving}
          onMove={page.moveToTable}
          onClose={closeSheet}
        />
      ) : null}
      {sheet === 'print' ? <PrintedPoints page={page} onClose={closeSheet} /> : null}
      {sheet === 'tag' || sheet === 'tags' ? (
        <WrittenPoints
          page={page}
          point={sheet === 'tag' ? selected : undefined}
          onClose={closeSheet}
        />
      ) : null}
    </ListPage>
  );
}
