/*
 * Tells the user that this version can't go on selling, and offers the download and, where sales
 * are still waiting on the device, a way to send them first. The download address comes from the
 * caller and is used both to name the host and to open the download. UnsentSales reads the offline
 * queue by itself, so the two actions don't depend on each other.
 */
import CloudUpload from 'lucide-react-native/icons/cloud-upload';
import Download from 'lucide-react-native/icons/download';
import { StyleSheet, View } from 'react-native';
import { useOfflineSales } from '@/domain/sales/offline-queue/decisions/useOfflineSales';
import { appVersion } from '@/platform/appVersion';
import { Button, Callout, Screen, Text } from '@/ui';
import { PageHeading } from '@/ui/screen/PageHeading';
import { colors, space, withAlpha } from '@/ui/tokens';
import { downloadHost } from './downloadHost';
import { openDownload } from './openDownload';

export function ForcedUpdateScreen({ downloadUrl }: { downloadUrl: string }) {
  // Without a host, the text and the button fall back to wording that names no source.
  const host = downloadHost(downloadUrl);
  return (
    <Screen reserveDock={false} contentStyle={styles.column}>
      <View aria-hidden style={styles.badge}>
        <Download size={32} color={colors.accent} />
      </View>
      <PageHeading title="Hay que actualizar la app" variant="heading" style={styles.centred} />
      <Text tone="muted" style={styles.centred}>
        Esta versión ya no es compatible y no puede seguir vendiendo. Descargá la nueva
        {host && ` desde ${host}`} e instalala sobre esta, sin desinstalar: no se pierde nada de lo
        que tengas guardado en el equipo.
      </Text>
      <UnsentSales />
      <Button
        title={host ? `Descargar desde ${host}` : 'Descargar la nueva versión'}
        onPress={() => openDownload(downloadUrl)}
      />
      <Text variant="caption" tone="faint">
        Versión instalada: {appVersion.installed || '—'}
      </Text>
    </Screen>
  );
}

/**
 * Asks for the sales of every business, because uninstalling the app would lose all that is stored
 * on the device, whichever business it belongs to. It disappears once the queue is empty.
 */
function UnsentSales() {
  const { sales, isSendingAll, retryAll } = useOfflineSales({ ofEveryBusiness: true });
  if (sales.length === 0) return null;
  // The title follows the number: 1 gives "1 venta sin subir", 2 gives "2 ventas sin subir". The
  // button shows as loading while isSendingAll holds.
  return (
    <Callout
      variant="warning"
      icon={CloudUpload}
      title={`${sales.length} venta${sales.length === 1 ? '' : 's'} sin subir`}
      description="Están guardadas sólo en este equipo. Subilas antes de reinstalar: si en vez de instalar encima desinstalás la app, se pierden."
    >
      <Button
        title="Subir ahora"
        variant="secondary"
        size="md"
        loading={isSendingAll}
        style={styles.upload}
        onPress={() => void retryAll()}
      />
    </Callout>
  );
}

/**
 * flexGrow lets a short column fill the height, so that centring has an effect, while a longer one
 * can still grow. The badge's radius is half its side, which makes it a circle.
 */
const styles = StyleSheet.create({
  column: {
    flexGrow: 1,
    width: '100%',
    maxWidth: 480,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.lg,
  },
  badge: {
    width: 72,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 36,
    backgroundColor: withAlpha(colors.accent, 0.12),
  },
  centred: { textAlign: 'center' },
  upload: { marginTop: space.sm },
});
