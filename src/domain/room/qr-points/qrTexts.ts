import type { DiningTable } from '../tables/types';

/** Goes with the host that customers land on; `pending` while a custom domain waits for its certificate. */
export const qrDestinationExplainer = ({ pending }: { pending: boolean }) =>
  pending
    ? 'Tu dominio propio todavía no está listo (falta el certificado). Cuando lo esté, este mismo papel va a llevar ahí solo: no hay que reimprimir nada.'
    : 'El código impreso lleva tu dirección en Kova y desde ahí abre la carta. Esa dirección es tuya y no la podés perder — por eso, una vez que imprimas o grabes códigos, el nombre del local queda fijo. Si más adelante conectás un dominio propio, el mismo QR pegado lleva ahí solo: eso no obliga a reimprimir nada.';

/** Why a table can have no code. */
export const tableQrBlock = ({ locationId }: Pick<DiningTable, 'locationId'>) =>
  locationId == null
    ? {
        title: 'Esta mesa no tiene sucursal asignada',
        description: 'Editá la mesa y asignale una sucursal para poder generar su QR.',
      }
    : null;
