import { addToast } from '@/core/notices/addToast';
import { askEitherOr } from '@/ui';
import { updateThermalPrinter } from '../paired-printers/thermalPrinters';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import type { ThermalPrinter } from '../transport/ThermalPrinter';

/** Whoever leaves the question open isn't asked again until the app starts anew. */
const asked = new Set<string>();

/**
 * The branch has chosen a printer for its kitchen tickets, and only people can see whether it is the one beside
 * this device.
 */
export function askWhichPrinter({ deviceId, name }: ThermalPrinter, registered: BackendPrinter) {
  const question = `${deviceId} ${registered.id}`;
  if (asked.has(question)) return;
  asked.add(question);
  const title = `¿«${registered.name}» es esta impresora?`;
  addToast({
    title,
    description: 'La comanda salió acá.',
    timeout: 0,
    dedupeKey: 'which-printer',
    action: { label: 'Responder', onPress: () => void ask() },
  });

  async function ask() {
    const isSame = await askEitherOr({
      title,
      message: `La sucursal manda sus comandas a «${registered.name}», y este equipo imprime en «${name}». Podés cambiarlo después en Impresoras.`,
      cancelLabel: 'No, está en otro equipo',
      confirmLabel: 'Sí',
    });
    if (isSame === null) return;
    updateThermalPrinter(
      deviceId,
      isSame ? { printerId: registered.id } : { notPrinterId: registered.id },
    );
  }
}
