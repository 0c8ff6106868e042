export const OFFLINE_DISCOUNT_BLOCKED =
  'Sin conexión no se pueden aplicar cupones ni fidelización. Quitalos para cobrar offline.';
export const OFFLINE_LARGE_DISCOUNT_BLOCKED =
  'Sin conexión no se puede aplicar un descuento grande (requiere aprobación de gerente). Reducilo o cobrá con conexión.';
