/*
 * Draws the filter chips above the list and, for those who may manage points, the batch actions
 * and the scan button. It keeps no state: the filter lives in the page, and the callbacks leave it
 * to the parent which sheet to open. The warning about stale tags stands outside the permission
 * check, so it also shows to those who can't write tags.
 */
import Nfc from 'lucide-react-native/icons/nfc';
import Printer from 'lucide-react-native/icons/printer';
import ScanQrCode from 'lucide-react-native/icons/scan-qr-code';
import { StyleSheet, View } from 'react-native';
import type { QrPointFilter } from '@/domain/room/qr-points/qrPointList';
import { Button, Chip, ChipRow, Text } from '@/ui';
import { colors, space } from '@/ui/tokens';
import type { QrPointsPageState } from '../useQrPointsPageState';
import { AddressNote } from './AddressNote';
import { BatchAction } from './BatchAction';

type QrPointsHeadProps = {
  page: QrPointsPageState;
  onPrint: () => void;
  onWriteTags: () => void;
  onScan: () => void;
};

/** Which points are listed, and what can be done with all of them. */
export function QrPointsHead({ page, onPrint, onWriteTags, onScan }: QrPointsHeadProps) {
  // Both batch buttons count targets, the points the batch will take, and not the rows listed: the
  // two may differ.
  const { summary, filter, targets, address } = page;
  // Holds back printing and tag writing until the address is ready, and during a lookup, so that a
  // second press can't start another. The scan button isn't held back, as a scan puts no address
  // on anything.
  const isBlocked = !address.isReady || page.isLooking;
  return (
    <>
      <ChipRow bg={colors.bg}>
        {filtersOf(summary).map(({ value, label, count }) => (
          <Chip
            key={value}
            label={label}
            badge={count}
            active={value === filter}
            onPress={() => page.setFilter(value)}
          />
        ))}
      </ChipRow>
      {page.canManage ? (
        <>
          <View style={styles.actions}>
            <BatchAction
              icon={Printer}
              label="Imprimir hoja"
              count={targets.length}
              blocked={isBlocked}
              onPress={onPrint}
            />
            <BatchAction
              icon={Nfc}
              label="Grabar tags"
              count={targets.length}
              blocked={isBlocked}
              onPress={onWriteTags}
            />
          </View>
          <Button
            title="Escanear un código pegado"
            variant="secondary"
            size="md"
            leading={<ScanQrCode size={18} color={colors.text} />}
            onPress={onScan}
          />
          <AddressNote address={address} />
        </>
      ) : null}
      {summary.stale > 0 ? (
        <Text variant="caption" style={styles.warning}>
          {summary.stale} tag(s) quedaron grabados con otra dirección. Volvé a grabarlos.
        </Text>
      ) : null}
    </>
  );
}

/**
 * Built from the summary at each render, in the order in which the chips stand. "Sin grabar" has
 * no count of its own and is what the tagged points leave: 12 points with 9 tagged give 3.
 */
const filtersOf = (
  summary: QrPointsPageState['summary'],
): { value: QrPointFilter; label: string; count: number }[] => [
  { value: 'ALL', label: 'Todos', count: summary.total },
  { value: 'TABLE', label: 'Mesas', count: summary.tables },
  { value: 'KIOSK', label: 'Kioscos', count: summary.kiosks },
  { value: 'PAUSED', label: 'Pausados', count: summary.paused },
  { value: 'UNTAGGED', label: 'Sin grabar', count: summary.total - summary.tagged },
];

/**
 * The two batch buttons share this row and divide its width between them.
 */
const styles = StyleSheet.create({
  actions: { flexDirection: 'row', gap: space.sm },
  warning: { color: colors.warning },
});
