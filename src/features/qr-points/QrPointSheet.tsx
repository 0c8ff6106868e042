import { useState } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { useIsMounted } from '@/core/writes/useIsMounted';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import { QrLink } from '@/domain/room/qr-points/QrLink';
import { qrPointName } from '@/domain/room/qr-points/qrPointList';
import { useDeleteQrPoint } from '@/domain/room/qr-points/qrPointQueries';
import type { QrPoint } from '@/domain/room/qr-points/types';
import { AutoSaveSwitchRow, Button, DeleteRecordButton, FormSheet, Text } from '@/ui';
import { AddressNote } from './components/AddressNote';
import { TagMarkNote } from './components/TagMarkNote';
import { MoveQrPointToTable } from './MoveQrPointToTable';
import { QrPosterSheet } from './QrPosterSheet';
import type { QrPointsPageState } from './useQrPointsPageState';

type QrPointSheetProps = {
  point: QrPoint;
  page: QrPointsPageState;
  onWriteTag: () => void;
  onClose: () => void;
};

export function QrPointSheet({ point, page, onWriteTag, onClose }: QrPointSheetProps) {
  /** As it was when the poster was opened: a store that can't be read again must not change it. */
  const [posterUrl, setPosterUrl] = useState<string | null>(null);
  const deletion = usePointDeletion(point, onClose);
  const { address } = page;
  const { id, mode, isActive, tableId } = point;
  const isTable = mode === 'TABLE';
  const name = qrPointName(point);
  const url = page.urlOf(point);
  return (
    <FormSheet
      title={name}
      onClose={onClose}
      sheets={
        posterUrl ? (
          <QrPosterSheet
            url={posterUrl}
            subject={{ kind: mode, label: isTable ? point.tableCode : point.label }}
            gate={{
              permanentId: id,
              isActive,
              ...(isTable && { tableQrToken: point.tableHasQr ? 'ok' : null }),
            }}
            onClose={() => setPosterUrl(null)}
          />
        ) : null
      }
    >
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
        disabled={!address.isReady}
        onPress={() => setPosterUrl(url)}
      />
      <Button
        title="Grabar tag NFC"
        variant="secondary"
        disabled={!address.isReady}
        onPress={onWriteTag}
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

function usePointDeletion({ id }: QrPoint, onDeleted: () => void) {
  const { mutateAsync: remove } = useDeleteQrPoint();
  const { run, isRunning } = useOneAtATime();
  const isMounted = useIsMounted();
  const finish = () => {
    if (isMounted()) onDeleted();
  };
  return {
    isPending: false,
    isDeleting: isRunning,
    remove: () => void run(() => remove(id).then(finish, showErrorToast)),
  };
}
