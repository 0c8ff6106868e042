/*
 * Scans a stuck code, finds its point among those of the branch and offers to move it to another
 * table. The scanned text is the only thing remembered: the id and the point are derived from it
 * at each render. After a move the camera opens again, so a round of tables can be done one after
 * another.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { permanentIdFromScan } from '@/domain/room/qr-points/qrPermalink';
import { qrPointName } from '@/domain/room/qr-points/qrPointList';
import type { QrPoint } from '@/domain/room/qr-points/types';
import { Button, Callout, FormSheet, ScanCameraSheet, Text } from '@/ui';
import { MoveQrPointToTable } from './MoveQrPointToTable';

type ScanToAssignSheetProps = {
  /** Of the branch. */
  points: readonly QrPoint[];
  busy: boolean;
  /** Settles when the move is over, and never fails. */
  onMove: (pointId: string, tableId: string) => Promise<void>;
  onClose: () => void;
};

/**
 * Shown when no id can be read from the scanned text. The next text is for an id that was read but
 * belongs to none of the points given.
 */
const NO_CODE = 'Eso no parece un código de Kova. Probá con otro, o tecleá el código a mano.';
const FOREIGN_CODE =
  'Ese código no es de este local o es de otra sucursal. Cambiá de sucursal y volvé a probar.';

/** Tells which table a code is of, and moves it to the one on which it was stuck. */
export function ScanToAssignSheet({ points, busy, onMove, onClose }: ScanToAssignSheetProps) {
  // Starts as true, so the camera opens together with the sheet.
  const [isScanning, setScanning] = useState(true);
  // Null means that nothing has been scanned yet. Any text, even one without an id, counts as a
  // scan and brings either a point or a warning.
  const [scanned, setScanned] = useState<string | null>(null);
  const { run } = useOneAtATime();
  const id = permanentIdFromScan(scanned);
  // Since this is looked up at each render, a code first reported as unknown is recognised as soon
  // as a refreshed list brings its point.
  const found = points.find((point) => point.id === id);

  // The old text has to go as well: otherwise the last result would still stand there if the
  // camera were closed without a scan.
  const scanAgain = () => {
    setScanned(null);
    setScanning(true);
  };
  const move = (point: QrPoint, tableId: string) =>
    run(async () => {
      // Waiting keeps the point on screen while it is being moved. As onMove never rejects, the
      // camera opens again after a move that failed too.
      await onMove(point.id, tableId);
      scanAgain();
    });

  return (
    <FormSheet title="Escanear un código pegado" onClose={onClose}>
      <Text variant="caption" tone="muted">
        Apuntá la cámara al código que pegaste y decinos a qué mesa quedó. El código impreso no
        cambia.
      </Text>
      {scanned !== null && !found ? (
        <Callout
          variant="warning"
          title="No lo reconocimos"
          description={id ? FOREIGN_CODE : NO_CODE}
        />
      ) : null}
      {found ? (
        <>
          <Callout
            title={`Es ${qrPointName(found)}`}
            description={
              found.mode === 'TABLE'
                ? 'Si quedó en otra mesa, elegila abajo.'
                : 'Es un kiosco: no se asigna a una mesa.'
            }
          />
          <MoveQrPointToTable
            key={found.id}
            point={found}
            busy={busy}
            onMove={(tableId) => void move(found, tableId)}
          />
        </>
      ) : null}
      <Button
        title={scanned === null ? 'Abrir la cámara' : 'Escanear otro'}
        variant={found ? 'secondary' : 'primary'}
        // The end of a move opens the camera by itself, and would forget a code scanned meanwhile.
        disabled={busy}
        onPress={scanAgain}
      />
      <ScanCameraSheet
        visible={isScanning}
        onClose={() => setScanning(false)}
        onScan={async (code) => {
          // Only the text is stored here. The camera is hidden through its onClose, the one place
          // that sets isScanning to false.
          setScanned(code);
          return true;
        }}
      />
    </FormSheet>
  );
}
