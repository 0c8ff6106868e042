/*
 * Holds the question to ask before certain branch switches are flipped, and looks it up by switch.
 * The lookup gets the switch but not its new state, so one text has to serve both turning it on
 * and turning it off. A switch without an entry yields undefined, which leaves the caller with
 * nothing to ask.
 */
import type { BranchSwitch } from '@/domain/branches/types';

/** The switches that customers or staff feel at once. */
const CONFIRMATIONS: Partial<Record<BranchSwitch, readonly [title: string, message: string]>> = {
  acceptsOnlineOrders: [
    'Cambiar pedidos online',
    'Este cambio afecta de inmediato si los clientes pueden enviar pedidos online a esta sucursal.',
  ],
  requiresOpenSession: [
    'Cambiar requisito de caja',
    'Esto cambia si se pueden cobrar cuentas cuando no hay una caja abierta.',
  ],
  reservationsEnabled: [
    'Cambiar disponibilidad de reservas',
    'Este cambio afecta de inmediato si los clientes y el equipo pueden gestionar reservas.',
  ],
  inventoryBlockOnInsufficient: [
    'Cambiar bloqueo por falta de stock',
    'Esto puede impedir vender productos cuando el inventario no alcance.',
  ],
  facturaEnabled: [
    'Cambiar emisión de facturas',
    'Confirma que esta sucursal debe permitir o dejar de permitir la emisión de facturas.',
  ],
  notaCreditoEnabled: [
    'Cambiar notas de crédito',
    'Confirma que esta sucursal debe permitir o dejar de permitir la emisión de notas de crédito.',
  ],
  posApprovalCodesEnabled: [
    'Cambiar los códigos de autorización',
    'Apagado, nadie puede autorizar con un código: anular, reembolsar, cambiar un precio y sacar efectivo quedan sólo para quien tenga el permiso propio.',
  ],
  kdsEnabled: [
    'Cambiar pantallas de cocina',
    'Esto afecta de inmediato el envío de comandas a las pantallas KDS de la sucursal.',
  ],
};

export function confirmationForToggle(key: BranchSwitch) {
  // The empty array stands in for a switch that has no entry: both names then come out undefined
  // instead of the destructuring throwing, and the check below answers undefined. An entry with an
  // empty title or message would count as none too.
  const [title, message] = CONFIRMATIONS[key] ?? [];
  return title && message ? { title, message, confirmLabel: 'Aplicar cambio' } : undefined;
}
