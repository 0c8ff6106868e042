/*
 * Picks what stands in the place of a table's QR code: a warning, a sentence or the code itself.
 * The checks run in a fixed order, obstacles first, and the code is drawn only once there is a
 * link.
 */
import { QrLink } from '@/domain/room/qr-points/QrLink';
import { Callout, Text } from '@/ui';
import type { TableQr } from '../useTableQr';

type TableCodeProps = { qr: TableQr; tableCode: string; canManage: boolean };

/** The code of a table, or why there is none to see. */
export function TableCode({ qr, tableCode, canManage }: TableCodeProps) {
  if (qr.block) return <Callout variant="warning" {...qr.block} />;
  // Comes before the link check, so a link built on an address that couldn't be confirmed isn't
  // shown.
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
  return <QrLink url={qr.link} place={`la mesa ${tableCode}`} />;
}

/**
 * The order matters: permission and loading come first, because a missing slug says nothing until
 * the store is known. Whoever can't manage hears about a missing code before a missing store name.
 */
function whyNoCode({ store, permanentId }: TableQr, canManage: boolean) {
  if (!store.isAllowed) {
    return 'No tenés permiso para ver la configuración de la tienda. Pedile el QR de esta mesa al encargado.';
  }
  if (!store.isKnown) return 'Cargando tienda…';
  if (!permanentId && !canManage) return 'Pedile al encargado que genere el QR de esta mesa.';
  if (!store.slug) {
    return permanentId
      ? 'El código de esta mesa ya está creado. Para verlo e imprimirlo, ponele nombre a tu tienda en Configuración Web.'
      : 'Podés crear el código ahora. Para verlo e imprimirlo vas a necesitar el nombre de tu tienda (Configuración Web).';
  }
  return 'Esta mesa no tiene un QR generado todavía.';
}
