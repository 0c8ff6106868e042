import { addToast } from '@/core/notices/addToast';
import { getSyncStore, hasSyncStore } from '@/domain/sales/offline-queue/syncStore';

const dedupeKey = 'kitchen-unreached';

export const tellUnprinted = (places: string) =>
  addToast({
    title: `No se pudo imprimir la comanda${places && ` de ${places}`}`,
    description: 'Quedó en "Sin imprimir": sale desde ahí cuando la impresora esté lista.',
    color: 'danger',
  });

export const tellUnsent = (reason: string) =>
  addToast({
    title: 'No se pudo enviar la comanda',
    description: `${reason} Quedó en "Sin imprimir".`,
    color: 'danger',
  });

export const tellUnreached = () =>
  addToast({
    title: 'La comanda no llegó a la cocina',
    description:
      'Sin conexión, los pedidos de este equipo no llegan. Avisá a la cocina: la comanda sale sola al volver la conexión.',
    color: 'warning',
    timeout: 0,
    dedupeKey,
  });

export const tellHeldBack = () =>
  addToast({
    title: 'El pedido espera revisión',
    description: 'Llega a la cocina cuando alguien lo envíe.',
    dedupeKey,
  });

const ARRIVED = {
  impresora: {
    title: 'La comanda ya está en la cocina',
    description: 'Salió al volver la conexión. Si la avisaste, contales que es la misma.',
  },
  pantalla: {
    title: 'La comanda ya está en la pantalla de cocina',
    description: 'Llegó al volver la conexión. Si la avisaste, contales que es la misma.',
  },
  revisión: {
    title: 'El pedido ya subió, y espera revisión',
    description:
      'Va a la cocina cuando alguien lo envíe. Si lo avisaste, contales que es el mismo.',
  },
};

/** For whoever has read that it didn't, and may have told the kitchen since: nothing is cooked twice. */
export async function tellArrived(place: keyof typeof ARRIVED) {
  if (await areOthersUnderWay()) return;
  addToast({ ...ARRIVED[place], color: 'success', timeout: 10_000, dedupeKey });
}

/** What waits for a till or for another menu may do so all day, and must not hide that the rest arrived. */
async function areOthersUnderWay() {
  const sales = hasSyncStore() ? await getSyncStore().all() : [];
  return sales.some(({ kitchenTicket, orderId, error }) => kitchenTicket && !orderId && !error);
}
