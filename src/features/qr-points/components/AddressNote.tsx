/*
 * Turns the state of the store's address into one of three notes, or into nothing when the address
 * is ready. The order of the checks matters, as the last note is simply what remains.
 */
import { Callout, Text } from '@/ui';
import { colors } from '@/ui/tokens';
import type { QrPointsPageState } from '../useQrPointsPageState';

/** Why nothing can be printed or written yet, or that the codes don't carry the store's own address. */
export function AddressNote({ address }: Pick<QrPointsPageState, 'address'>) {
  // Comes before isReady, since a general address that is ready would otherwise pass without its
  // note.
  if (address.isGeneral) {
    return (
      <Text variant="caption" tone="faint">
        Estos códigos salen con la dirección general de Kova (funcionan igual). Los definitivos, con
        la dirección del local, los saca quien administre la tienda online.
      </Text>
    );
  }
  if (address.isReady) return null;
  if (address.isFailed) {
    return (
      <Callout
        variant="warning"
        title="No pudimos leer la dirección de tu tienda."
        description="Reintentá antes de imprimir o grabar: si no, el soporte queda con otra dirección."
        action={{ label: 'Reintentar', onPress: address.retry }}
      />
    );
  }
  return (
    <Text variant="caption" style={{ color: colors.warning }}>
      Estamos leyendo la dirección de tu tienda…
    </Text>
  );
}
