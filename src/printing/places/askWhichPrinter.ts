import { addToast, dismissNotice } from '@/core/notices/addToast';
import { normalizeStation } from '@/domain/kitchen/routing/normalizeStation';
import { askEitherOr } from '@/ui';
import {
  linkThermalPrinter,
  updateThermalPrinter,
  useThermalPrinters,
} from '../paired-printers/thermalPrinters';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import type { ThermalPrinter } from '../transport/ThermalPrinter';

let notice = '';

/**
 * The branch has chosen a printer for its kitchen tickets, and only people can see whether it is the one beside
 * this device. Until somebody says so, every ticket comes out here, and asks.
 */
export function askWhichPrinter(
  { deviceId, name, printerId }: ThermalPrinter,
  registered: BackendPrinter,
) {
  const { printers } = useThermalPrinters.getState();
  const printer = findPaired(deviceId);
  // Its ticket was on the way while somebody answered.
  const isTold = printer?.printerId !== printerId || printer?.notPrinterId === registered.id;
  if (!printer || isTold) return;
  const title = `¿«${registered.name}» es esta impresora?`;
  notice = addToast({
    title,
    description: printers.length > 1 ? `La comanda salió en «${name}».` : 'La comanda salió acá.',
    timeout: 0,
    dedupeKey: 'which-printer',
    action: { label: 'Responder', onPress: () => void ask() },
  });

  async function ask() {
    const isSame = await askEitherOr({
      title,
      message: `La sucursal manda sus comandas a «${registered.name}», y este equipo imprime las suyas en «${name}». Podés cambiarlo después en Impresoras.`,
      cancelLabel: 'No, está en otro equipo',
      confirmLabel: 'Sí',
    });
    if (isSame === null) return;
    if (isSame) linkThermalPrinter(deviceId, registered);
    else {
      const station = normalizeStation(findPaired(deviceId)?.station);
      // It came with the link to the deleted one, and would keep the dishes here.
      const isTaken = printerId && station === normalizeStation(registered.printStation);
      updateThermalPrinter(deviceId, {
        notPrinterId: registered.id,
        ...(isTaken && { station: undefined }),
      });
    }
    // The next ticket may have asked meanwhile.
    dismissNotice(notice);
  }
}

const findPaired = (deviceId: string) =>
  useThermalPrinters.getState().printers.find((one) => one.deviceId === deviceId);
