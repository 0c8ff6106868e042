export const USER_TYPE_LABELS: Readonly<Record<string, string>> = {
  SUPER_ADMIN: 'Plataforma',
  ADMIN: 'Administrador',
  BRANCH_MANAGER: 'Encargado de sucursal',
  MANAGER: 'Gerente',
  CASHIER: 'Cajero',
  WAITER: 'Mesero',
  COOK: 'Cocina',
  RIDER: 'Repartidor',
};

/** The server may send kinds that this version doesn't know. */
export const userTypeLabel = (type: string) => USER_TYPE_LABELS[type] ?? type;
