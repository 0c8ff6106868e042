/*
 * Turns a scanned QR code into a chosen table. `open` fetches codes and tables, joins them and
 * stores the result in `known`, and it is this map being set that shows the camera. `read` then
 * looks a scan up in it and hands the table to `onFound`.
 */
import { useState } from 'react';
import { addToast } from '@/core/notices/addToast';
import { permanentIdFromScan } from '@/domain/room/qr-points/qrPermalink';
import { useQrPoints } from '@/domain/room/qr-points/qrPointQueries';
import type { QrPoint } from '@/domain/room/qr-points/types';
import { useTables } from '@/domain/room/tables/tableQueries';
import type { DiningTable } from '@/domain/room/tables/types';

/**
 * Finds a table by the code that guests order with. It isn't `isWanted` any more once somebody has picked one by its
 * number, while the tables were still being read.
 */
export function useTableScan(isWanted: boolean, onFound: (table: DiningTable) => void) {
  const qrPoints = useQrPoints();
  const tables = useTables(false);
  const [isPreparing, setPreparing] = useState(false);
  /** While the camera is open: the tables by the id of their code. */
  const [known, setKnown] = useState<ReadonlyMap<string, DiningTable> | null>(null);
  // Set during render, so React starts over before the open camera is drawn once more. The test of
  // `known` ends the loop, as the next pass finds null.
  if (known && !isWanted) setKnown(null);

  async function open() {
    setPreparing(true);
    // Both requests run side by side, and the button stays busy until both have answered.
    const [points, list] = await Promise.all([qrPoints.refetch(), tables.refetch()]);
    setPreparing(false);
    if (!points.data || !list.data) {
      return warn(
        'No se pudieron cargar las mesas',
        'Podés buscar por número o intentar de nuevo.',
      );
    }
    const usable = points.data.filter(leadsToTable);
    if (usable.length === 0) {
      return warn('No hay QR de mesas activos', 'Podés asignar la mesa buscándola por número.');
    }
    // Joins code to table: a code with id `AB1` and table `t5` gives the key `ab1` with the table
    // of id `t5`. A code whose table isn't in the list drops out through the empty array.
    const tableById = new Map(list.data.map((table) => [table.id, table]));
    setKnown(
      new Map(
        usable.flatMap(({ id, tableId }) => {
          const table = tableById.get(tableId ?? '');
          return table ? [[id.toLowerCase(), table]] : [];
        }),
      ),
    );
  }

  async function read(code: string) {
    // Neither outcome clears `known`: the camera goes when the caller drops `isWanted` or
    // `onClose` runs.
    const table = known?.get(permanentIdFromScan(code) ?? '');
    if (table) {
      onFound(table);
      addToast({ title: `Mesa ${table.code} asignada`, color: 'success' });
    } else {
      warn('QR no válido para asignar mesa', 'Escaneá el QR de una mesa activa de esta sucursal.');
    }
    return true;
  }

  return {
    isPreparing,
    open,
    camera: { visible: known !== null, onClose: () => setKnown(null), onScan: read },
  };
}

/**
 * `tableHasQr` excludes a code just when it is false; a missing value passes.
 */
const leadsToTable = ({ mode, isActive, tableHasQr }: QrPoint) =>
  mode === 'TABLE' && isActive && tableHasQr !== false;

const warn = (title: string, description: string) =>
  addToast({ title, description, color: 'warning' });
