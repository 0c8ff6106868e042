/*
 * Shows one QR point with all that can be done to it: its link, the poster, the tag, a move to
 * another table, pausing and deletion. Shared state such as the address, the lookup under way and
 * the running move comes from the page, and only the poster's visibility is kept here. The move
 * form is keyed by tableId, so its choice is dropped once the point has changed tables. Poster and
 * tag both wait for a lookup before they open.
 */
import { useState } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { QrLink } from '@/domain/room/qr-points/QrLink';
import { qrPointName } from '@/domain/room/qr-points/qrPointList';
import { useDeleteQrPoint } from '@/domain/room/qr-points/qrPointQueries';
import type { QrPoint } from '@/domain/room/qr-points/types';
import { AutoSaveSwitchRow, Button, Callout, DeleteRecordButton, FormSheet, Text } from '@/ui';
import { AddressNote } from './components/AddressNote';
import { PointPoster } from './components/settledPoints';
import { TagMarkNote } from './components/TagMarkNote';
import { MoveQrPointToTable } from './MoveQrPointToTable';
import type { QrPointsPageState } from './useQrPointsPageState';

type QrPointSheetProps = {
  point: QrPoint;
  page: QrPointsPageState;
  /**
   * Opens the tag sheet in the parent, which draws it next to this one, whereas the poster is
   * drawn from here.
   */
  onWriteTag: () => void;
  onClose: () => void;
};

export function QrPointSheet({ point, page, onWriteTag, onClose }: QrPointSheetProps) {
  const [hasPoster, setPoster] = useState(false);
  // Closing is what follows a successful deletion, so onClose doubles as onDeleted.
  const deletion = usePointDeletion(point, onClose);
  const { address, isLooking } = page;
  const { id, mode, isActive, tableId, tableHasQr } = point;
  const isTable = mode === 'TABLE';
  const name = qrPointName(point);
  const url = page.urlOf(point);
  const isMounted = useIsMounted();
  // Takes what is to be opened as a function, so that the poster and the tag sheet share the same
  // lookup and the same check after it.
  const lookAndThen = (open: () => void) =>
    page.lookAndThen(() => {
      // The sheet may be closed while the lookup runs. Without this check, a poster or tag sheet
      // could be asked for after the user had left the point.
      if (isMounted()) open();
    }, id);
  return (
    <FormSheet
      title={name}
      onClose={onClose}
      sheets={
        hasPoster ? (
          <PointPoster page={page} point={point} onClose={() => setPoster(false)} />
        ) : null
      }
    >
      {tableHasQr === false ? (
        <Callout
          variant="warning"
          title="Este código no lleva a ninguna mesa"
          description="Quien lo escanee ve “no disponible”. Elegí más abajo en qué mesa está pegado."
        />
      ) : null}
      {address.isReady ? (
        <QrLink url={url} place={name}>
          <Text variant="caption" tone="muted">
            Imprimí este QR y pegalo {isTable ? 'en la mesa' : 'en el kiosco'}. El cliente lo
            escanea para pedir.
          </Text>
        </QrLink>
      ) : null}
      <AddressNote address={address} />
      <TagMarkNote pointId={id} status={page.statusOf(point)} />
      <MoveQrPointToTable
        key={tableId}
        point={point}
        busy={page.isMoving}
        onMove={(to) => void page.moveToTable(id, to)}
      />
      <Button
        title="Compartir o imprimir cartel"
        disabled={!address.isReady || isLooking}
        onPress={() => void lookAndThen(() => setPoster(true))}
      />
      <Button
        title="Grabar tag NFC"
        variant="secondary"
        disabled={!address.isReady || isLooking}
        onPress={() => void lookAndThen(onWriteTag)}
      />
      <AutoSaveSwitchRow
        label="Activo"
        hint="Desactivalo para pausar los pedidos por este QR"
        value={isActive}
        onSave={(isOn) => page.setActive(id, isOn)}
      />
      <DeleteRecordButton
        deletion={{
          title: 'Eliminar punto QR',
          message:
            'El código impreso o el tag pegado en la mesa dejan de funcionar: hay que reemplazarlo físicamente.',
        }}
        form={deletion}
      />
    </FormSheet>
  );
}

/**
 * Gives the delete button the form it works with, made from a plain mutation, as this sheet has no
 * record form of its own.
 */
function usePointDeletion({ id }: QrPoint, onDeleted: () => void) {
  const { mutateAsync: remove } = useDeleteQrPoint();
  const { run, isRunning } = useOneAtATime();
  const isMounted = useIsMounted();
  const finish = () => {
    // If the sheet was closed during the deletion, the user may have opened another point by now,
    // and calling onDeleted would close that one.
    if (isMounted()) onDeleted();
  };
  // Nothing here waits for a save, hence the constant isPending: the switch saves by itself, and
  // only the deletion has a running state.
  return {
    isPending: false,
    isDeleting: isRunning,
    // Both outcomes are handled in the one then: success closes the sheet, failure shows a toast
    // and leaves it open for another try. The promise given to run therefore doesn't reject when
    // the deletion fails.
    remove: () => void run(() => remove(id).then(finish, showErrorToast)),
  };
}
