export const OFFLINE_PROMOTIONS_MISSING = 'Sin conexión no se aplican promociones.';
export const OFFLINE_DISCOUNT_BLOCKED =
  'Sin conexión no se pueden aplicar cupones ni fidelización. Quitalos para cobrar offline.';
export const OFFLINE_LARGE_DISCOUNT_BLOCKED =
  'Sin conexión no se puede aplicar un descuento grande (requiere aprobación de gerente). Reducilo o cobrá con conexión.';
export const OFFLINE_UNKNOWN_DISCOUNT_BLOCKED =
  'Este equipo todavía no leyó los límites de descuento de la sucursal. Quitá el descuento o cobrá con conexión.';
export const OFFLINE_OPEN_PRICE_BLOCKED =
  'Sin conexión no se puede vender con un precio ingresado a mano (requiere aprobación de gerente). Quitá ese producto o cobrá con conexión.';
/** Carts come along to another branch, which may sell the same dish for another price, or not at all. */
export const otherPriceBlocked = (dish: string, isOnline: boolean) =>
  `«${dish}» se agregó en otra sucursal, y este equipo no conoce su precio acá. Quitalo, o ${isOnline ? 'reintentá en un momento' : 'cobrá con conexión'}.`;
/** For a service that stumbles while there is a network: nobody should look for a fault of the line. */
export const UNANSWERED_DISCOUNT_BLOCKED =
  'El sistema no responde, y sin él no se pueden aplicar cupones ni fidelización. Quitalos para cobrar ahora, o reintentá en un momento.';
export const UNANSWERED_LARGE_DISCOUNT_BLOCKED =
  'El sistema no responde, y sin él no se puede aplicar un descuento grande (requiere aprobación de gerente). Reducilo, o reintentá en un momento.';
export const UNANSWERED_OPEN_PRICE_BLOCKED =
  'El sistema no responde, y sin él no se puede vender con un precio ingresado a mano (requiere aprobación de gerente). Quitá ese producto, o reintentá en un momento.';
/** Guests who leave have to pay all the same. */
export const OFFLINE_ACCOUNT_BLOCKED =
  'Sin conexión no se puede cobrar una cuenta abierta. Si se van, recibí el pago y anotá cuánto y con qué medio: cobrala acá cuando vuelva.';
