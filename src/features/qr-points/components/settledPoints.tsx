import { useState } from 'react';
import type { QrPoint } from '@/domain/room/qr-points/types';
import { NfcWriteSheet } from '../nfc/NfcWriteSheet';
import { QrPosterSheet } from '../QrPosterSheet';
import { QrBatchSheet } from '../sheets/QrBatchSheet';
import type { QrPointsPageState } from '../useQrPointsPageState';

/*
 * Sheets that keep what they began with. A store whose address can't be read again would change the links
 * under the printer, and a colleague's change would end a run of tags.
 */

type SettledProps = { page: QrPointsPageState; onClose: () => void };

export function PrintedPoints({ page, onClose }: SettledProps) {
  const { targets, visible } = page;
  const [batch] = useState({ items: targets, skipped: visible.length - targets.length });
  return <QrBatchSheet {...batch} onClose={onClose} />;
}

/** Without a point, all that are listed. */
export function WrittenPoints({ page, point, onClose }: SettledProps & { point?: QrPoint }) {
  const [targets] = useState(point ? [page.targetOf(point)] : page.targets);
  return <NfcWriteSheet targets={targets} onClose={onClose} />;
}

export function PointPoster({ page, point, onClose }: SettledProps & { point: QrPoint }) {
  const [url] = useState(page.urlOf(point));
  const { id, mode, isActive, tableCode, tableHasQr, label } = point;
  const isTable = mode === 'TABLE';
  return (
    <QrPosterSheet
      url={url}
      subject={{ kind: mode, label: isTable ? tableCode : label }}
      gate={{
        permanentId: id,
        isActive,
        ...(isTable && { tableQrToken: tableHasQr ? 'ok' : null }),
      }}
      onClose={onClose}
    />
  );
}
