/**
 * Turns the code of an audited action into a Spanish phrase. auditActionLabel takes the verb off
 * the end of the code by VERBS, then the entity off the front by ENTITIES, and humanise makes what
 * is left between them readable. Both tables are searched from the top, and a code that neither
 * knows still comes out as plain words.
 */
type Names = readonly (readonly [code: string, name: string])[];

/**
 * The underscore belongs to the ending: "USER_DEACTIVATE" does not end in "_ACTIVATE", and a bare
 * "CREATE" has no verb.
 */
const VERBS: Names = [
  ['_DEACTIVATE', 'se desactivó'],
  ['_ACTIVATE', 'se activó'],
  ['_COMPLETE', 'se completó'],
  ['_RESTORE', 'se restauró'],
  ['_SUSPEND', 'se suspendió'],
  ['_CANCEL', 'se canceló'],
  ['_CREATE', 'se creó'],
  ['_UPDATE', 'se modificó'],
  ['_DELETE', 'se eliminó'],
  ['_UPLOAD', 'se subió'],
  ['_CLEAR', 'se borró'],
  ['_CLAIM', 'se consumió'],
  ['_VOID', 'se anuló'],
];

/** The first that fits counts, so a longer name stands before the one that it begins with. */
const ENTITIES: Names = [
  ['BRANCH_SETTINGS', 'Ajustes de sucursal'],
  ['BRANCH', 'Sucursal'],
  ['BUNDLE_ITEM_GROUP', 'Grupo de combo'],
  ['BUNDLE_ITEM', 'Ítem de combo'],
  ['CATEGORY_ICON', 'Ícono de categoría'],
  ['CATEGORY_IMAGE', 'Imagen de categoría'],
  ['CATEGORY_FIELD', 'Campo de categoría'],
  ['CATEGORY', 'Categoría'],
  ['POS_ORDER', 'Pedido'],
  ['POS_PAYMENT', 'Pago'],
  ['CASH_SESSION', 'Caja'],
  ['PRODUCT', 'Producto'],
  ['VARIANT', 'Variante'],
  ['CUSTOMER', 'Cliente'],
  ['SUPPLIER', 'Proveedor'],
  ['INVENTORY', 'Inventario'],
  ['PURCHASE', 'Compra'],
  ['PRINTER', 'Impresora'],
  ['RESERVATION', 'Reserva'],
  ['PROMOTION', 'Promoción'],
  ['GIFT_CARD', 'Gift card'],
  ['LOYALTY', 'Fidelización'],
  ['ONLINE_ORDER', 'Pedido online'],
  ['WEBSITE', 'Sitio web'],
  ['USER', 'Usuario'],
  ['ROLE', 'Rol'],
  ['INVITATION', 'Invitación'],
  ['SUPER_ADMIN_TENANT', 'Cuenta (soporte)'],
  ['API_KEY', 'Llave de API'],
  ['DTE', 'Documento tributario'],
  ['SETTINGS', 'Configuración'],
];

/** What the code of an action tells people: "PRODUCT_PRICE_UPDATE" is "Producto · Price se modificó". */
export function auditActionLabel(action: string | null | undefined): string {
  if (!action) return 'Acción';
  const code = action.toUpperCase();
  // A dotted name with small letters, such as "user.login", is shown as it came.
  if (code !== action && action.includes('.')) return action;
  const [suffix = '', verb] = VERBS.find(([ending]) => code.endsWith(ending)) ?? [];
  const base = code.slice(0, code.length - suffix.length);
  // The name must fill the base or be followed by an underscore, so "USERS_MERGE" is not taken for
  // USER.
  const [prefix = '', entity] =
    ENTITIES.find(([name]) => base === name || base.startsWith(`${name}_`)) ?? [];
  const rest = base.slice(prefix.length).replace(/^_/, '');
  // "BRANCH_CREATE" leaves no rest and gives "Sucursal se creó". "TABLE_MERGE" has neither verb
  // nor entity and gives "Table merge".
  const subject = [entity, (rest || !entity) && humanise(rest)].filter(Boolean).join(' · ');
  return verb ? `${subject} ${verb}` : subject;
}

function humanise(code: string) {
  const words = code.replaceAll('_', ' ').trim().toLowerCase();
  return words ? words.charAt(0).toUpperCase() + words.slice(1) : code;
}
