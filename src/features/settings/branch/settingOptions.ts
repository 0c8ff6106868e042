/**
 * Lists the choices for the branch settings that take one of a few fixed values, each with a label
 * and a hint to show. The values are the same words that settingFields reads and settingsPatch
 * sends, so labels and hints can be reworded freely but a value cannot. `as const` keeps each
 * value as a literal type instead of a plain string. Where nothing is stored, settingFields falls
 * back to one of these values, AUTO_ON_PAYMENT for this first list, so that entry has to stay.
 */
export const COMPLETION_MODES = [
  {
    value: 'AUTO_UNLESS_IN_KITCHEN',
    label: 'Auto, salvo que esté en cocina',
    hint: 'Se cierra al cobrar, pero si cocina la está haciendo espera a que la marque lista',
  },
  {
    value: 'AUTO_ON_PAYMENT',
    label: 'Auto al cobrar',
    hint: 'La venta se cierra apenas se cubre el total',
  },
  { value: 'MANUAL', label: 'Manual', hint: 'El staff avanza y cierra cada orden a mano' },
] as const;

/**
 * The fallback differs by channel: an unset qrConfirmMode or kioskConfirmMode is read as AUTO, an
 * unset onlineOrderConfirmMode as MANUAL_CASHIER.
 */
export const CONFIRM_MODES = [
  {
    value: 'AUTO',
    label: 'Directo, sin revisar',
    hint: 'El pedido se acepta solo. La impresión respeta la opción de cada canal.',
  },
  {
    value: 'MANUAL_CASHIER',
    label: 'Lo revisa el cajero',
    hint: 'Queda esperando en Pedidos hasta que alguien lo acepte',
  },
  {
    value: 'MANUAL_MANAGER',
    label: 'Lo aprueba un gerente',
    hint: 'Necesita autorización con PIN antes de pasar a cocina',
  },
] as const;

export const ORDER_FLOWS = [
  {
    value: 'DIRECT',
    label: 'Directo a cocina',
    hint: 'Permite aceptar sin cobrar primero; respeta la confirmación y la impresión del canal',
  },
  {
    value: 'PREPAY',
    label: 'Pago primero',
    hint: 'El cliente paga antes; recién ahí entra el pedido',
  },
] as const;

/**
 * An unset policy is read as NEVER, so a branch that has stored nothing shows the last entry and
 * not the first.
 */
export const BOLETA_POLICIES = [
  { value: 'ALWAYS', label: 'Siempre', hint: 'Cada venta emite boleta' },
  { value: 'OPTIONAL', label: 'Opcional', hint: 'El cajero elige venta por venta' },
  {
    value: 'CASHIER_DECIDES',
    label: 'Sólo si el cajero la activa',
    hint: 'Por defecto no emite; el cajero puede pedirla',
  },
  { value: 'NEVER', label: 'Nunca', hint: 'Sucursal sin documento tributario' },
] as const;

/**
 * settingFields reads whatever is not BLIND as STRICT, so a third mode added here alone would be
 * shown as STRICT once it is stored.
 */
export const CASH_CLOSE_MODES = [
  { value: 'STRICT', label: 'Normal', hint: 'El cajero ve el total esperado mientras cuenta' },
  {
    value: 'BLIND',
    label: 'A ciegas',
    hint: 'Cuenta sin ver el total del sistema. Si lo ve, cuadra el conteo a ese número y el arqueo deja de servir.',
  },
] as const;

export const TIPS_MODES = [
  { value: 'POOLED', label: 'Al equipo', hint: 'Se juntan y se dividen entre todos' },
  {
    value: 'INDIVIDUAL',
    label: 'A quien atendió',
    hint: 'Cada propina va a su cajero o mesero',
  },
  { value: 'NONE', label: 'No se gestiona', hint: 'El sistema no reparte propinas' },
] as const;

/**
 * ON_COMPLETION is both the entry marked as recommended and the one an unset trigger falls back
 * to.
 */
export const DEDUCTION_TRIGGERS = [
  { value: 'ON_COMPLETION', label: 'Al completar el pedido', hint: 'Recomendado' },
  { value: 'ON_PAYMENT', label: 'Al cobrar', hint: 'Descuenta cuando se completa el pago' },
  {
    value: 'ON_ORDER',
    label: 'Al tomar la orden',
    hint: 'Reserva el stock desde que se arma la venta',
  },
  {
    value: 'MANUAL',
    label: 'Nunca automáticamente',
    hint: 'El stock se ajusta a mano',
  },
] as const;
