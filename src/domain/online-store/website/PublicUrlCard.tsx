import ExternalLink from 'lucide-react-native/icons/external-link';
import Globe from 'lucide-react-native/icons/globe';
import MapPinOff from 'lucide-react-native/icons/map-pin-off';
import Share2 from 'lucide-react-native/icons/share-2';
import { StyleSheet, View } from 'react-native';
import { getApiBaseUrl } from '@/core/api/apiClient';
import { resolveLanDevOrigin } from '@/core/config/devOrigin';
import { env } from '@/core/config/env';
import { addToast } from '@/core/notices/addToast';
import { Card, IconTile, openExternalLink, shareText, Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { publicStoreUrl } from './publicStoreUrl';
import type { WebsiteConfig } from './types';

type PublicUrlCardProps = {
  config: WebsiteConfig | undefined;
  /** Asks for the address of one branch; null for one that has none. */
  branchSlug?: string | null;
};

const KIND_TEXTS = {
  'custom-domain': 'Tu dominio propio. Es el que ven tus clientes.',
  subdomain: 'Tu dirección en Kova. Es la que ven tus clientes.',
  kova: 'Dirección genérica. Elegí un subdominio para tener la tuya.',
} as const;

/** Where customers find the store on the web. */
export function PublicUrlCard({ config, ...branch }: PublicUrlCardProps) {
  if (!config) return null;
  const isOnThisNetwork = resolveLanDevOrigin({ apiUrl: getApiBaseUrl() }) !== null;
  const { url, host, kind, domainPending, branchMissingSlug } = publicStoreUrl(config, {
    ...branch,
    previewOrigin: isOnThisNetwork ? env.storefrontOrigin : undefined,
  });
  if (branchMissingSlug) return <NoAddress />;
  return (
    <Card style={styles.card}>
      <Pressable
        role="link"
        aria-label={`Abrir ${host} en el navegador`}
        onPress={() => void openExternalLink(url, 'No se pudo abrir el navegador.')}
        style={({ pressed }) => [styles.row, styles.link, pressed && styles.pressed]}
      >
        <Tile icon={Globe} color={colors.info} />
        <View style={styles.texts}>
          <Text style={styles.title}>{url.replace(/^https?:\/\//, '')}</Text>
          <Text variant="caption" tone="muted" numberOfLines={2}>
            {url.startsWith('http://')
              ? 'Vista de desarrollo. Disponible en tu red local.'
              : KIND_TEXTS[kind]}
          </Text>
        </View>
        <ExternalLink size={18} color={colors.textMuted} />
      </Pressable>
      <View style={styles.row}>
        <Text variant="caption" style={styles.pending}>
          {domainPending
            ? 'Tu dominio propio todavía no está activo (falta el certificado). Por ahora tus clientes llegan por la dirección de arriba.'
            : ''}
        </Text>
        <Pressable
          role="button"
          aria-label="Compartir la dirección"
          hitSlop={8}
          onPress={() => void share(url)}
          style={({ pressed }) => [styles.share, pressed && styles.pressed]}
        >
          <Share2 size={16} color={colors.text} />
          <Text variant="caption" style={styles.title}>
            Compartir
          </Text>
        </Pressable>
      </View>
    </Card>
  );
}

const share = (url: string) =>
  shareText(url).catch(() => {
    addToast({ title: 'No se pudo compartir la dirección.', color: 'danger' });
  });

const NoAddress = () => (
  <Card style={[styles.row, styles.missing]}>
    <Tile icon={MapPinOff} color={colors.warning} />
    <View style={styles.texts}>
      <Text numberOfLines={1} style={styles.title}>
        Esta sucursal no tiene dirección
      </Text>
      <Text variant="caption" tone="muted" numberOfLines={3}>
        Sin dirección su página no se publica. Se carga en Ajustes › Sucursales, en el campo
        “Dirección pública”.
      </Text>
    </View>
  </Card>
);

const Tile = ({ icon, color }: { icon: Icon; color: string }) => (
  <IconTile icon={icon} tint={color} size={40} />
);

const styles = StyleSheet.create({
  card: { padding: space.sm, gap: space.xs },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  link: {
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: withAlpha(colors.info, 0.08),
  },
  missing: { backgroundColor: withAlpha(colors.warning, 0.08) },
  texts: { flex: 1, gap: 2 },
  title: { fontWeight: font.weight.bold },
  pending: { flex: 1, paddingLeft: space.md, color: colors.warning },
  share: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.md,
  },
  pressed: { opacity: 0.7 },
});
