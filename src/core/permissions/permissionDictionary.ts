/*
 * Holds the Spanish wording and the weight of each permission that a business may see, and answers
 * lookups by key. The table is checked against the known permission keys at compile time, while
 * the lookups take any string, because a server may send keys that this app has not heard of. For
 * those the lookups fall back: the weight becomes an ordinary change, and the name comes from the
 * server's description or the key itself. Nothing here grants or refuses anything; the permission
 * checks work on grants and keys alone and do not read the weights.
 */
import type { PermissionKey } from './permissionKeys';

/** How much is at stake: looking, ordinary changes, or voids, refunds and other people's access. */
export type PermissionActionType = 'read' | 'manage' | 'sensitive';

/**
 * What the app knows about one permission beyond its key. An entry is found as a whole or not at
 * all: a known key has at least a label and a weight, so a caller that has an entry needs a
 * fallback only for the help text. The permission's key is not repeated inside, so code that
 * passes an entry on and still needs the key has to carry it along.
 */
export type PermissionDictionaryEntry = {
  /**
   * Wins over the server's description whenever it is there: a refund permission described as
   * "Refund an order" is still shown as "Hacer reembolsos". It must not be empty, since an empty
   * label counts as missing and the server's text would take its place.
   */
  label: string;
  /**
   * For what the label alone does not tell, such as a wider reach: editing products also covers
   * promotions, menus, categories and reviews. Many entries have none, and no lookup here puts
   * anything in its place, so whoever shows it has to cope with undefined.
   */
  help?: string;
  /**
   * Required, so a new entry cannot slip into the fallback weight by omission: leaving it out
   * fails to compile. It follows what the permission does and not the area it belongs to; in the
   * cash group alone, opening a session is an ordinary change, closing one is sensitive and seeing
   * reports is a read.
   */
  actionType: PermissionActionType;
};

/** The platform operator's own permissions are never shown. */
type ShownKey = Exclude<PermissionKey, `SUPER_ADMIN_${string}`>;

/**
 * The annotation makes the table complete and exact: a key added to the permission keys without an
 * entry here fails to compile, and so does an entry whose key does not exist. Only keys that begin
 * with SUPER_ADMIN_ are exempt, and for them an entry would be an error. A new permission
 * therefore takes two steps, the key and its entry. Some help texts describe what other code
 * enforces, for example that the branch settings key also governs taxes, which is how the resource
 * rules treat tax rates; when such a rule changes, the text has to change with it.
 */
export const PERMISSION_DICTIONARY: Readonly<Record<ShownKey, PermissionDictionaryEntry>> = {
  POS_OPEN_SESSION: { label: 'Abrir caja', actionType: 'manage' },
  POS_CLOSE_SESSION: { label: 'Cerrar caja', actionType: 'sensitive' },
  POS_CLOSE_SESSION_FORCE: {
    label: 'Forzar cierre de caja con descuadre',
    help: 'Permite cerrar la caja aunque el efectivo no cuadre.',
    actionType: 'sensitive',
  },
  POS_CREATE_ORDER: { label: 'Crear y cobrar órdenes', actionType: 'manage' },
  POS_VOID_ORDER: { label: 'Anular órdenes', actionType: 'sensitive' },
  POS_REFUND: { label: 'Hacer reembolsos', actionType: 'sensitive' },
  POS_VIEW_REFUNDS: { label: 'Ver reembolsos', actionType: 'read' },
  POS_APPLY_DISCOUNT: { label: 'Aplicar descuentos', actionType: 'manage' },
  POS_APPLY_LARGE_DISCOUNT: {
    label: 'Aplicar descuentos grandes',
    help: 'Descuentos por encima del límite normal.',
    actionType: 'sensitive',
  },
  POS_OVERRIDE_PRICE: {
    label: 'Cambiar el precio de un producto en la venta',
    actionType: 'sensitive',
  },
  POS_REPRINT_RECEIPT: { label: 'Reimprimir comprobantes', actionType: 'manage' },
  POS_REPRINT_KITCHEN_TICKET: { label: 'Reimprimir comandas de cocina', actionType: 'manage' },
  POS_MODIFY_AFTER_KITCHEN: {
    label: 'Modificar órdenes ya enviadas a cocina',
    actionType: 'sensitive',
  },
  POS_CASH_IN: { label: 'Registrar ingresos de efectivo', actionType: 'manage' },
  POS_CASH_OUT: { label: 'Registrar salidas de efectivo', actionType: 'sensitive' },
  POS_VIEW_REPORTS: { label: 'Ver reportes de ventas', actionType: 'read' },
  POS_VIEW_HISTORY: { label: 'Ver historial de ventas', actionType: 'read' },
  POS_VIEW_ALL_SESSIONS: {
    label: 'Ver y operar todas las cajas',
    help: 'Ver, cerrar y reconciliar las cajas de todas las sucursales y de otros usuarios. Sin este permiso, cada usuario solo ve y opera la caja de su propia sucursal.',
    actionType: 'read',
  },
  POS_OPEN_SESSION_FOR_OTHERS: {
    label: 'Abrir caja a nombre de otro',
    help: 'Abrir una caja atribuida a otro cajero (un supervisor le abre el cajón). Abrir la caja propia solo requiere "Abrir caja". Solo tiene efecto cuando está activado "Cajas por cajero".',
    actionType: 'manage',
  },
  TABLE_SERVICE_ATTEND: {
    label: 'Atender llamadas de mesa',
    help: 'Ver la bandeja de llamadas de "Llamar al mesero" de la sucursal, confirmarlas y resolverlas. Lo trae el rol de mesero por defecto.',
    actionType: 'manage',
  },
  KDS_VIEW: { label: 'Ver la pantalla de cocina', actionType: 'read' },
  KDS_MARK_READY: { label: 'Marcar platos como listos', actionType: 'manage' },
  INVENTORY_VIEW: { label: 'Ver inventario', actionType: 'read' },
  INVENTORY_ITEM_MANAGE: { label: 'Gestionar insumos y artículos de stock', actionType: 'manage' },
  INVENTORY_ADJUST: { label: 'Ajustar existencias', actionType: 'manage' },
  INVENTORY_OPENING_COUNT: { label: 'Registrar el conteo de apertura', actionType: 'manage' },
  INVENTORY_TRANSFER: { label: 'Transferir stock entre sucursales', actionType: 'manage' },
  INVENTORY_RECEIVE_PURCHASE_ORDER: { label: 'Recibir órdenes de compra', actionType: 'manage' },
  SUPPLIER_VIEW: { label: 'Ver proveedores', actionType: 'read' },
  SUPPLIER_MANAGE: { label: 'Gestionar proveedores', actionType: 'manage' },
  PURCHASE_ORDER_VIEW: { label: 'Ver órdenes de compra', actionType: 'read' },
  PURCHASE_ORDER_MANAGE: { label: 'Crear y editar órdenes de compra', actionType: 'manage' },
  PURCHASE_ORDER_APPROVE: { label: 'Aprobar órdenes de compra', actionType: 'sensitive' },
  DEMAND_FORECAST_VIEW: { label: 'Ver pronósticos de demanda', actionType: 'read' },
  CATALOG_VIEW: { label: 'Ver el catálogo', actionType: 'read' },
  CATALOG_CREATE_PRODUCT: { label: 'Crear productos', actionType: 'manage' },
  CATALOG_EDIT_PRODUCT: {
    label: 'Editar productos',
    help: 'También controla promociones, menús, categorías y moderar reseñas.',
    actionType: 'manage',
  },
  CATALOG_DELETE_PRODUCT: { label: 'Eliminar productos', actionType: 'manage' },
  CATALOG_PRICING_BULK: { label: 'Cambiar precios de forma masiva', actionType: 'manage' },
  CATALOG_MODIFIERS_MANAGE: { label: 'Gestionar modificadores y reglas', actionType: 'manage' },
  CATALOG_PRICING_MANAGE: {
    label: 'Gestionar precios y descuentos del catálogo',
    actionType: 'manage',
  },
  CATALOG_RECIPES_MANAGE: {
    label: 'Gestionar recetas (insumos por producto)',
    actionType: 'manage',
  },
  CATALOG_COMPOSITE_MANAGE: {
    label: 'Gestionar producción y plantillas de receta',
    actionType: 'manage',
  },
  CUSTOMERS_VIEW: {
    label: 'Ver clientes (CRM)',
    help: 'Lista, búsqueda y ficha 360 del cliente con métricas (LTV, frecuencia, ticket promedio).',
    actionType: 'read',
  },
  CUSTOMERS_MANAGE: {
    label: 'Gestionar clientes',
    help: 'Crear/editar clientes, etiquetas, notas y fusionar duplicados.',
    actionType: 'manage',
  },
  CUSTOMERS_EXPORT: {
    label: 'Exportar clientes (PII)',
    help: 'Exporta datos personales de clientes. Acción sensible: queda auditada y con límite de tasa.',
    actionType: 'sensitive',
  },
  ONLINE_ORDER_VIEW: { label: 'Ver pedidos online', actionType: 'read' },
  ONLINE_ORDER_VALIDATE: { label: 'Aceptar pedidos online', actionType: 'manage' },
  ONLINE_ORDER_REJECT: { label: 'Rechazar pedidos online', actionType: 'manage' },
  ONLINE_ORDER_APPROVE: {
    label: 'Aprobar pedidos (gerente)',
    help: 'Aprueba pedidos online y encargos que la sucursal marcó para revisión de un gerente. Un cajero sin este permiso debe pedir el PIN de quien lo tenga.',
    actionType: 'manage',
  },
  ONLINE_STORE_MANAGE: { label: 'Configurar la tienda online', actionType: 'manage' },
  DELIVERY_ASSIGN: { label: 'Asignar repartos', actionType: 'manage' },
  DELIVERY_UPDATE_STATUS: { label: 'Actualizar el estado del reparto', actionType: 'manage' },
  WEBSITE_VIEW: { label: 'Ver la configuración del sitio web', actionType: 'read' },
  WEBSITE_EDIT: { label: 'Editar el sitio web', actionType: 'manage' },
  WEBSITE_PUBLISH: { label: 'Publicar el sitio web', actionType: 'manage' },
  RESERVATION_VIEW: { label: 'Ver reservas y disponibilidad', actionType: 'read' },
  RESERVATION_CREATE: { label: 'Crear reservas', actionType: 'manage' },
  RESERVATION_EDIT: { label: 'Editar y reprogramar reservas', actionType: 'manage' },
  RESERVATION_CANCEL: { label: 'Cancelar reservas / marcar no-show', actionType: 'sensitive' },
  RESERVATION_CONFIRM: { label: 'Confirmar reservas', actionType: 'manage' },
  RESERVATION_SEAT: {
    label: 'Sentar clientes (check-in)',
    help: 'Abre una orden POS para la mesa de la reserva.',
    actionType: 'manage',
  },
  RESERVATION_MANAGE_AVAILABILITY: {
    label: 'Gestionar disponibilidad y cupos',
    actionType: 'manage',
  },
  RESERVATION_MANAGE_SETTINGS: {
    label: 'Configurar reservas de la sucursal',
    actionType: 'manage',
  },
  LOYALTY_VIEW: { label: 'Ver el programa de fidelidad', actionType: 'read' },
  LOYALTY_MANAGE: { label: 'Gestionar el programa de fidelidad', actionType: 'sensitive' },
  LOYALTY_REDEEM: { label: 'Canjear puntos', actionType: 'manage' },
  GIFT_CARD_ISSUE: { label: 'Emitir gift cards', actionType: 'manage' },
  GIFT_CARD_REDEEM: { label: 'Canjear gift cards', actionType: 'manage' },
  GIFT_CARD_VOID: { label: 'Anular gift cards', actionType: 'sensitive' },
  REPORTS_DAILY: { label: 'Ver el reporte diario', actionType: 'read' },
  REPORTS_MONTHLY: { label: 'Ver el reporte mensual', actionType: 'read' },
  REPORTS_FINANCIAL_DETAILED: { label: 'Ver el reporte financiero detallado', actionType: 'read' },
  DASHBOARD_VIEW: {
    label: 'Ver el panel de inicio',
    help: 'Pulso operativo del negocio HOY (ventas, caja, pedidos, alertas) + atajos. Cada bloque exige además su propio permiso.',
    actionType: 'read',
  },
  BANK_RECONCILIATION_VIEW: { label: 'Ver la conciliación bancaria', actionType: 'read' },
  BANK_RECONCILIATION_IMPORT: { label: 'Importar cartolas bancarias', actionType: 'sensitive' },
  BANK_RECONCILIATION_MATCH: {
    label: 'Conciliar movimientos manualmente',
    help: 'Empareja a mano movimientos del banco con ventas.',
    actionType: 'sensitive',
  },
  DTE_ISSUE: { label: 'Emitir documentos tributarios (boletas/facturas)', actionType: 'manage' },
  DTE_VOID: { label: 'Anular documentos tributarios', actionType: 'sensitive' },
  DTE_REPRINT: { label: 'Reimprimir documentos tributarios', actionType: 'manage' },
  DTE_CONFIG_EDIT: { label: 'Configurar la facturación electrónica', actionType: 'sensitive' },
  USERS_VIEW: { label: 'Ver el equipo', actionType: 'read' },
  USERS_CREATE: { label: 'Agregar personas', actionType: 'manage' },
  USERS_EDIT: { label: 'Editar personas', actionType: 'manage' },
  USERS_DELETE: { label: 'Eliminar personas', actionType: 'sensitive' },
  USERS_ASSIGN_ROLES: { label: 'Asignar roles a las personas', actionType: 'manage' },
  USERS_MANAGE_PERMISSIONS: {
    label: 'Dar permisos especiales a una persona',
    help: 'Excepciones por usuario, por fuera de su rol.',
    actionType: 'sensitive',
  },
  USERS_MANAGE_PIN: {
    label: 'Asignar códigos de autorización',
    help: 'Pone o borra el código con que una persona aprueba anulaciones y reembolsos.',
    actionType: 'sensitive',
  },
  ROLES_VIEW: { label: 'Ver roles y permisos', actionType: 'read' },
  ROLES_MANAGE: { label: 'Crear y editar roles', actionType: 'sensitive' },
  ROLES_ASSIGN_PERMISSIONS: {
    label: 'Definir qué puede hacer cada rol',
    help: 'Edita la matriz de permisos de un rol.',
    actionType: 'sensitive',
  },
  INVITATIONS_VIEW: { label: 'Ver invitaciones', actionType: 'read' },
  INVITATIONS_CREATE: { label: 'Invitar personas', actionType: 'manage' },
  INVITATIONS_REVOKE: { label: 'Revocar invitaciones', actionType: 'manage' },
  BRANCH_VIEW: { label: 'Ver sucursales', actionType: 'read' },
  BRANCH_CREATE: { label: 'Crear sucursales', actionType: 'manage' },
  BRANCH_EDIT: { label: 'Editar sucursales', actionType: 'manage' },
  BRANCH_DELETE: { label: 'Eliminar sucursales', actionType: 'sensitive' },
  BRANCH_SETTINGS_EDIT: {
    label: 'Editar la configuración de la sucursal',
    help: 'También controla las mesas y los impuestos de la sucursal.',
    actionType: 'manage',
  },
  STAFF_SHIFT_CLOCK: { label: 'Marcar su propia entrada/salida', actionType: 'manage' },
  STAFF_SHIFT_MANAGE: { label: 'Gestionar los turnos del equipo', actionType: 'sensitive' },
  SETTINGS_PAYMENT_METHODS_VIEW: { label: 'Ver métodos de pago', actionType: 'read' },
  SETTINGS_PAYMENT_METHODS_EDIT: {
    label: 'Configurar métodos de pago y recargos',
    actionType: 'manage',
  },
  SETTINGS_PRINTERS_VIEW: { label: 'Ver impresoras', actionType: 'read' },
  SETTINGS_PRINTERS_EDIT: { label: 'Configurar impresoras', actionType: 'manage' },
  SETTINGS_PRINTERS_CONNECT: {
    label: 'Conectar impresora al equipo',
    help: 'Permite parear/conectar una impresora Bluetooth a este dispositivo desde el terminal, sin acceder a la configuración de impresoras del negocio. Ideal para cajeros/meseros.',
    actionType: 'manage',
  },
  SETTINGS_AUDIT_VIEW: { label: 'Ver el registro de auditoría', actionType: 'read' },
  SETTINGS_GENERAL_EDIT: { label: 'Editar la configuración del negocio', actionType: 'manage' },
  SETTINGS_SEQUENCES_EDIT: {
    label: 'Configurar las secuencias de documentos',
    actionType: 'manage',
  },
  SETTINGS_INTEGRATIONS_MANAGE: {
    label: 'Gestionar integraciones y API keys',
    help: 'Crear, rotar y revocar las API keys de la API headless (/v1).',
    actionType: 'manage',
  },
};

/**
 * The same object under a wider type, not a copy. The table itself accepts only known keys, so
 * looking up a plain string in it would not pass strict type checks. Here any string may be asked
 * for, and the undefined in the value type makes callers handle a miss instead of trusting that an
 * entry is there. The assignment needs no cast, so the compiler still checks that the entries fit.
 */
const entries: Readonly<Record<string, PermissionDictionaryEntry | undefined>> =
  PERMISSION_DICTIONARY;

/** Nothing for a permission that is newer than this app. */
export const permissionEntry = (key: string) => entries[key];

/**
 * An unknown key counts as an ordinary change, the middle weight: it is shown neither as harmless
 * reading nor as sensitive. So POS_REFUND gives sensitive, while a key such as POS_TELEPORT, which
 * has no entry, gives manage. The operator's own keys have no entries either and would get manage,
 * too, which says nothing about what they allow. The fallback applies only when the whole entry is
 * missing, because every entry has a weight. A caller that must tell a known ordinary change from
 * an unknown permission has to ask for the entry itself.
 */
export const permissionActionType = (key: string): PermissionActionType =>
  permissionEntry(key)?.actionType ?? 'manage';

/** A permission that is newer than this app is named by the server's description. */
export const permissionLabel = ({
  key,
  description,
}: {
  /**
   * A plain string and not a known key, since the permission may come from a newer server. It is
   * also the last resort: with neither an entry nor a description, the raw key is shown, so that
   * the permission still has a name that tells it from others.
   */
  key: string;
  /**
   * Missing, null and empty are treated alike, because the fallback tests for truth and not just
   * for null: POS_TELEPORT with an empty description is shown as POS_TELEPORT, not as a blank. A
   * description of nothing but spaces would count as text. For a key with a label in the
   * dictionary this value is not looked at, so a description edited on the server does not show up
   * for such a permission.
   */
  description?: string | null;
}) => permissionEntry(key)?.label || description || key;
