import { StyleSheet, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';
import { QrDestinationNote } from '@/domain/room/qr-points/QrDestinationNote';
import { Callout, Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { radius, space } from '@/ui/tokens';
import type { TableQr } from '../useTableQr';

const QR_SIZE = 220;
/** The whole code has to be in sight at once. */
const LOW_QR_SIZE = 180;

type TableCodeProps = { qr: TableQr; tableCode: string; canManage: boolean };

/** The code of a table, or why there is none to see. */
export function TableCode({ qr, tableCode, canManage }: TableCodeProps) {
  const { isLow } = useBreakpoint();
  if (qr.block) return <Callout variant="warning" {...qr.block} />;
  if (qr.store.isFailed) {
    return (
      <Callout
        variant="warning"
        title="No se pudo leer la dirección de tu tienda"
        description="El código la lleva impresa, por eso no se muestra sin ella."
        action={{ label: 'Reintentar', onPress: qr.store.retry }}
      />
    );
  }
  if (!qr.link) return <Text tone="muted">{whyNoCode(qr, canManage)}</Text>;
  return (
    <View style={[styles.content, isLow && styles.beside]}>
      <View
        accessible
        role="img"
        aria-label={`Código QR de la mesa ${tableCode}`}
        style={styles.code}
      >
        <QRCode value={qr.link} size={isLow ? LOW_QR_SIZE : QR_SIZE} />
      </View>
      <View style={isLow ? styles.grow : styles.texts}>
        <Text variant="caption" tone="muted" numberOfLines={1} style={!isLow && styles.centered}>
          {qr.link}
        </Text>
        <QrDestinationNote />
      </View>
    </View>
  );
}

function whyNoCode({ store, permanentId }: TableQr, canManage: boolean) {
  if (!store.isAllowed) {
    return 'No tenés permiso para ver la configuración de la tienda. Pedile el QR de esta mesa al encargado.';
  }
  if (!store.isKnown) return 'Cargando tienda…';
  if (!store.slug) {
    return permanentId
      ? 'El código de esta mesa ya está creado. Para verlo e imprimirlo, ponele nombre a tu tienda en Configuración Web.'
      : 'Podés crear el código ahora. Para verlo e imprimirlo vas a necesitar el nombre de tu tienda (Configuración Web).';
  }
  return canManage
    ? 'Esta mesa no tiene un QR generado todavía.'
    : 'Pedile al encargado que genere el QR de esta mesa.';
}

const styles = StyleSheet.create({
  content: { alignItems: 'center', gap: space.md },
  beside: { flexDirection: 'row', alignItems: 'flex-start', gap: space.xl },
  // Scanners need the white around it.
  code: { padding: space.xl, borderRadius: radius.lg, backgroundColor: '#FFFFFF' },
  texts: { alignSelf: 'stretch', gap: space.md },
  grow: { flex: 1, gap: space.md },
  centered: { textAlign: 'center' },
});
