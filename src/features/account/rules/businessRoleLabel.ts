/**
 * Gives the Spanish label for a `userType`; two of the keys share one label.
 */
const LABELS: Readonly<Record<string, string>> = {
  ADMIN: 'Dueño',
  BRANCH_MANAGER: 'Encargado',
  MANAGER: 'Encargado',
  CASHIER: 'Caja',
  WAITER: 'Garzón',
  COOK: 'Cocina',
  RIDER: 'Repartidor',
};

/**
 * `hasOwn` keeps inherited names such as "constructor" from matching.
 */
export const businessRoleLabel = (userType?: string | null) =>
  (userType && Object.hasOwn(LABELS, userType) && LABELS[userType]) || 'Equipo';
