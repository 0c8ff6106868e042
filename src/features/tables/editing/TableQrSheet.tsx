/*
 * Shows the QR code of a table and what can be done with it. useTableQr supplies one state for the
 * whole sheet: the link to show, the permanent id, a possible block and the generate action. The
 * poster opens as a second sheet from this one, and those who can manage also get buttons to
 * generate a code and to reach the screen with the QR points.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import type { DiningTable } from '@/domain/room/tables/types';
import { QrPosterSheet } from '@/features/qr-points/QrPosterSheet';
import { Button, FormSheet, Text } from '@/ui';
import { leaveLayers } from '@/ui/overlay/layers';
import { space } from '@/ui/tokens';
import { TableCode } from './components/TableCode';
import { useTableQr } from './useTableQr';

type TableQrSheetProps = { table: DiningTable; canManage: boolean; onClose: () => void };

export function TableQrSheet({ table, canManage, onClose }: TableQrSheetProps) {
  const router = useRouter();
  const [isPosterOpen, setPosterOpen] = useState(false);
  const qr = useTableQr(table);
  // These can part ways: a table may have its permanentId while there is no link, for instance
  // when the store has no name. Then neither the poster nor the generate button shows, and 'Listo'
  // becomes the primary button.
  const { link, permanentId } = qr;
  return (
    <FormSheet
      title={`QR · Mesa ${table.code}`}
      onClose={onClose}
      sheets={
        isPosterOpen && link ? (
          <QrPosterSheet
            url={link}
            subject={{ kind: 'TABLE', label: table.code }}
            gate={{ permanentId, isActive: table.isActive, tableQrToken: qr.token }}
            onClose={() => setPosterOpen(false)}
          />
        ) : null
      }
    >
      <Text variant="caption" tone="muted">
        El cliente escanea este código para pedir desde la mesa.
      </Text>
      <TableCode qr={qr} tableCode={table.code} canManage={canManage} />
      {link ? (
        <Button title="Compartir o imprimir cartel" onPress={() => setPosterOpen(true)} />
      ) : null}
      {canManage && !qr.block && !permanentId ? (
        <Button title="Generar QR" loading={qr.isGenerating} onPress={qr.generate} />
      ) : null}
      <Button
        title="Listo"
        variant={permanentId && !link ? 'primary' : 'secondary'}
        onPress={onClose}
      />
      {canManage ? (
        <View style={{ gap: space.xs }}>
          <Button
            title="Administrar todos los puntos QR"
            variant="ghost"
            onPress={() => {
              // Runs before the push, so that the next screen doesn't open with this sheet still
              // among the layers.
              leaveLayers();
              router.push('/pos-qr-points');
            }}
          />
          <Text variant="caption" tone="faint" style={{ textAlign: 'center' }}>
            Ahí están las mesas y los kioscos juntos: imprimir la hoja completa y grabar los tags
            NFC en tanda.
          </Text>
        </View>
      ) : null}
    </FormSheet>
  );
}
