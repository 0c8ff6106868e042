/**
 * Holds the Spanish copy for failures, keyed by error code, as plain data without logic. A lookup
 * by code yields an entry; its title can be followed by the description or, where the entry
 * prefers it, by the server's message. Codes that the app raises itself sit in the same table,
 * such as WRITE_STILL_COMING, which StillOpenError carries. The keys are typed as plain strings,
 * so the compiler notices neither a misspelt nor a missing code: looking one up gives undefined,
 * and the reader needs a fallback. Renaming a key cuts its copy off from the code in the same
 * silent way.
 */
export type ErrorCatalogEntry = {
  /**
   * The one part that is always there, so it must make sense alone: GIFT_CARD_EXPIRED has nothing
   * else, and ORDER_LINE_SHORT has only this when the server's message can't be shown. It takes no
   * full stop, because more may follow after a colon: PERMISSION_DENIED with the message "Acá no
   * se usan códigos." reads "No se puede autorizar acá: Acá no se usan códigos." Titles are not
   * unique, as INSUFFICIENT_STOCK and ORDER_LINE_SHORT share theirs, so tell errors apart by their
   * code and not by this text.
   */
  title: string;
  /** Some forms show it without the title, so it must make sense alone. */
  description?: string;
  /** The server's own words say more than ours, when they are fit to be shown. */
  preferServerMessage?: boolean;
};

/** What the user reads for each error code of the server. */
export const ERROR_CATALOG: Readonly<Record<string, ErrorCatalogEntry>> = {
  EMAIL_ALREADY_REGISTERED: { title: 'Ese email ya está registrado' },
  PASSWORD_ALREADY_SET: {
    title: 'Tu cuenta ya tiene contraseña',
    description:
      'Esta cuenta ya tiene una contraseña configurada. Recargá la página e intentá de nuevo.',
  },
  USER_NOT_FOUND: { title: 'Usuario no encontrado' },
  INVALID_CREDENTIALS: { title: 'Email o contraseña incorrectos' },
  WEAK_PASSWORD: {
    title: 'Contraseña débil',
    description: 'Usa al menos 8 caracteres, 1 mayúscula y 1 número.',
  },
  MFA_SETUP_REQUIRED: {
    title: 'MFA obligatorio',
    description: 'Tu cuenta SUPER_ADMIN necesita configurar MFA antes de continuar.',
  },
  UNAUTHORIZED: { title: 'No autorizado' },
  TOKEN_EXPIRED: { title: 'Sesión expirada', description: 'Vuelve a iniciar sesión.' },
  RATE_LIMITED: {
    title: 'Demasiados intentos',
    description: 'Espera un momento y vuelve a intentar.',
  },
  ACCOUNT_LOCKED: {
    title: 'Cuenta bloqueada temporalmente',
    description: 'Por seguridad. Intenta de nuevo en unos minutos.',
  },
  MFA_STEP_UP_REQUIRED: {
    title: 'Verificación cancelada',
    description: 'Volvé a intentar y completá el código de tu app MFA.',
  },
  INVALID_MFA_CODE: {
    title: 'Código MFA inválido',
    description: 'Generá un nuevo código en tu app y volvé a intentar.',
  },
  TOO_MANY_FAILED_ATTEMPTS: {
    title: 'Demasiados intentos fallidos',
    description: 'Por seguridad, espera 30 minutos o recupera tu contraseña.',
  },
  USER_INACTIVE: {
    title: 'Cuenta inactiva',
    description: 'Pide a un administrador de tu negocio que la reactive.',
  },
  ACCOUNT_EMAIL_TAKEN: {
    title: 'Ya tienes una cuenta con este correo',
    description: 'Inicia sesión con ella o recupera tu contraseña.',
  },
  ACCOUNT_CODE_INVALID: {
    title: 'Código incorrecto o vencido',
    description: 'Revisa el último correo que te llegó o pide un código nuevo.',
  },
  ACCOUNT_PHONE_REQUIRED: {
    title: 'Falta tu celular',
    description: 'Agrégalo para crear un negocio o unirte a uno.',
  },
  ACCOUNT_BUSINESS_NOT_FOUND: {
    title: 'Ya no tienes acceso a ese negocio',
    description: 'Elige otro de tu lista o pide que te inviten de nuevo.',
  },
  ACCOUNT_PLATFORM_ADMIN: { title: 'Esta cuenta entra por el acceso de plataforma' },
  INVITATION_NOT_FOUND: {
    title: 'Código no válido',
    description: 'Revisa que el código esté bien escrito o pide uno nuevo a quien te invitó.',
  },
  INVITATION_EXPIRED: {
    title: 'La invitación ya expiró',
    description: 'Pide una invitación nueva a quien te invitó.',
  },
  INVITATION_ALREADY_ACCEPTED: { title: 'La invitación ya fue aceptada' },
  INVITATION_ALREADY_USED: { title: 'Este código ya fue utilizado' },
  // The app's own, where nobody is signed in and people may have used it themselves.
  INVITATION_USED_BEFORE: {
    title: 'No se puede usar de nuevo',
    description:
      'La invitación ya fue aceptada. Si fuiste tú, inicia sesión con el correo al que te invitaron.',
  },
  INVITATION_REVOKED: {
    title: 'La invitación fue cancelada',
    description: 'Si todavía necesitas el acceso, pide que te inviten de nuevo.',
  },
  INVITATION_CANCELLED: { title: 'La invitación fue cancelada' },
  INVITATION_MISSING_NEW_USER_FIELDS: {
    title: 'Faltan datos',
    description: 'Completa tu nombre y tu contraseña para crear la cuenta.',
  },
  INVITATION_REQUIRES_PASSWORD: {
    title: 'Ya tenés una cuenta con este correo',
    description: 'Ingresá tu contraseña actual para sumar el acceso nuevo.',
  },
  INVITATION_BAD_CREDENTIALS: {
    title: 'La contraseña no coincide',
    description: 'Es la contraseña de la cuenta que ya tenés con este correo, no una nueva.',
  },
  INVITATION_REQUIRES_GOOGLE: {
    title: 'Esta cuenta entra con Google',
    description: 'Abre el enlace que te llegó por correo y entra con Google.',
  },
  INVITATION_INVITER_NO_LONGER_AUTHORIZED: {
    title: 'Quien te invitó ya no puede dar ese acceso',
    description: 'Pide una nueva invitación a un administrador del negocio.',
  },
  INVITATION_ROLE_UNAVAILABLE: {
    title: 'El rol de esta invitación ya no existe',
    description: 'Pide una nueva invitación, con un rol que siga vigente.',
  },
  INVITATION_EMAIL_MISMATCH: {
    title: 'La invitación es para otro correo',
    description: 'Entra con el correo que recibió la invitación o pide una para este.',
  },
  INVITATION_ACCOUNT_EXISTS: {
    title: 'Ya tienes una cuenta con este correo',
    description: 'Inicia sesión en la app y únete con el código desde "Tus negocios".',
  },

  CANNOT_DEACTIVATE_SELF: {
    title: 'No podés desactivarte a vos mismo',
    description: 'Pedile a otro SUPER_ADMIN que lo haga.',
  },
  LAST_ADMIN_PROTECTED: {
    title: 'Es el último ADMIN del tenant',
    description: 'Asigná otro ADMIN antes de desactivar a este usuario.',
  },
  FORBIDDEN: {
    title: 'No tienes permiso para hacer esto',
    description: 'Si crees que es un error, contacta al administrador.',
  },
  PERMISSION_ESCALATION_DENIED: { title: 'No podés otorgar ese acceso', preferServerMessage: true },
  ROLE_SCOPE_CHANGE_WITH_ASSIGNMENTS: {
    title: 'El rol ya tiene gente asignada',
    preferServerMessage: true,
  },
  ROLE_HIERARCHY_VIOLATION: {
    title: 'No podés asignar ese rol',
    description: 'El rol está por encima de tu nivel. Pedíselo a un administrador.',
  },
  USER_ROLE_DUPLICATE: {
    title: 'Rol ya asignado',
    description: 'Esta persona ya tiene ese rol. Elige otro rol u otra sucursal.',
  },
  PERMISSION_SCOPE_MISMATCH: {
    title: 'Alcance incompatible',
    description: 'Este permiso aplica a todo el tenant — no se puede limitar por sucursal.',
  },
  BRANCH_ID_REQUIRED: {
    title: 'Falta la sucursal',
    description: 'Este rol es por sucursal — elegí una.',
  },
  BRANCH_ID_NOT_ALLOWED: {
    title: 'Sucursal no permitida',
    description: 'Este rol aplica a todo el tenant, no a una sucursal.',
  },
  ROLE_NAME_HELD_BY_DELETED: {
    title: 'Ese nombre lo tiene un rol eliminado',
    description: 'Ponle otro nombre a este rol.',
  },
  APPROVAL_REQUIRED: {
    title: 'Requiere aprobación de manager',
    description: 'Pedí a un encargado que autorice esta acción con su PIN.',
  },
  PERMISSION_DENIED: {
    title: 'No se puede autorizar acá',
    description: 'Tu rol no puede hacerlo y esta sucursal no permite autorizarlo con un código.',
    preferServerMessage: true,
  },

  TENANT_NOT_FOUND: { title: 'Tenant no encontrado' },
  TENANT_OWNER_CHANGED: {
    title: 'El dueño del negocio cambió',
    description: 'Actualiza los datos y revisa quién es el dueño antes de seguir.',
  },
  TENANT_OWNER_MEMBER_MISSING: {
    title: 'El cliente todavía no pertenece al negocio',
    description: 'Invítalo como administrador en Equipo → Invitaciones y espera a que acepte.',
  },
  TENANT_OWNER_MEMBER_NOT_ADMIN: {
    title: 'El cliente necesita el rol Administrador',
    description: 'Asígnale ese rol en Equipo → Usuarios y vuelve a intentar.',
  },
  TENANT_OWNER_MEMBER_UNVERIFIED: {
    title: 'El correo del cliente aún no está verificado',
    description: 'Pídele que lo verifique con el código que le llegó y vuelve a intentar.',
  },
  TENANT_ALREADY_DELETED: { title: 'Este tenant ya fue eliminado' },
  TENANT_STILL_ACTIVE: {
    title: 'No se puede eliminar',
    description: 'Suspende el tenant antes de eliminarlo.',
  },
  TENANT_NOT_ELIGIBLE_FOR_DELETION: {
    title: 'Aún no se puede eliminar',
    description: 'El tenant debe llevar al menos N días suspendido.',
  },
  TENANT_NOT_SUSPENDED: {
    title: 'Suspendé el tenant primero',
    description: 'Cuando esté suspendido, vuelve a intentar.',
  },
  TENANT_SUSPENDED_AT_UNKNOWN: {
    title: 'Tenant legacy sin fecha de suspensión',
    description: 'Reactívalo y suspéndelo de nuevo para que quede registrada la fecha.',
  },
  TENANT_NAME_TAKEN: { title: 'Ya existe un tenant con ese nombre' },
  TAX_ID_TAKEN: { title: 'Ya existe un tenant con ese RUT' },
  BRANCH_NOT_FOUND: { title: 'Sucursal no encontrada' },
  LOCATION_IDENTIFIER_DUPLICATE: {
    title: 'Identificador repetido',
    description: 'Otra sucursal ya usa ese enlace o código. Elige uno distinto.',
  },
  LOCATION_IDENTIFIER_HELD_BY_DELETED: {
    title: 'Ese identificador lo tiene una sucursal eliminada',
    description:
      'Una sucursal que borraste sigue reservando ese enlace o código. Usá otro: reasignarlo mandaría sus QR impresos a este local.',
  },
  BRANCH_WHATSAPP_INVALID: {
    title: 'Ese WhatsApp no es válido',
    description:
      'Escribe el número con su código de país, por ejemplo +56 9 1234 5678. Los demás cambios no se guardaron.',
  },

  POS_SESSION_NOT_OPEN: {
    title: 'No hay caja abierta',
    description: 'Abre la caja antes de registrar ventas o movimientos.',
  },
  NO_OPEN_SESSION: {
    title: 'No hay caja abierta',
    description: 'Abre la caja de esta sucursal para poder aceptar y cobrar pedidos.',
  },
  POS_SESSION_ALREADY_OPEN: {
    title: 'Ya hay una caja abierta',
    description: 'Esta sucursal ya tiene una caja abierta. Ciérrala antes de abrir otra.',
  },
  POS_SESSION_OPEN_NOT_ALLOWED: {
    title: 'La caja la abre un encargado',
    description:
      'Esta sucursal está configurada para que sólo un encargado abra la caja al empezar el turno.',
  },
  POS_SESSION_NOT_CLOSED: {
    title: 'La caja no está cerrada',
    description: 'Cierra la caja primero y vuelve a intentar.',
  },
  CASHIER_NOT_CLOCKED_IN: {
    title: 'Debes marcar entrada',
    description: 'Registra tu entrada de turno antes de abrir la caja.',
  },
  SESSION_HAS_OPEN_ORDERS: {
    title: 'Hay ventas sin cerrar',
    description:
      'Quedan cuentas u órdenes sin cobrar en este turno. Cóbralas o anúlalas antes de cerrar la caja.',
  },
  SESSION_CLOSE_FORCE_REQUIRED: {
    title: 'El efectivo no cuadra',
    description:
      'Lo contado no coincide con lo esperado. Cerrar con diferencia requiere la autorización de un encargado (cierre forzado), o revisa el conteo.',
  },
  POS_SESSION_NOT_OWNED: {
    title: 'No es tu caja',
    description: 'Esta caja la abrió otra persona. Pídele a ella o a un encargado que lo haga.',
  },
  CROSS_CASHIER_SETTLEMENT_DISABLED: {
    title: 'Es de otra caja',
    description:
      'Esta cuenta la abrió otra caja. Activá "Cobrar órdenes de otro cajero" en Ajustes, o que la cobre esa caja.',
  },
  POS_ORDER_NOT_TRANSFERABLE: {
    title: 'No se puede traspasar',
    description: 'Solo se traspasan cuentas abiertas. Actualiza la lista y revisa cómo está esta.',
  },
  POS_TRANSFER_TARGET_INVALID: {
    title: 'Caja destino inválida',
    description: 'Elige otra caja abierta de esta sucursal.',
  },
  POS_ORDER_ALREADY_IN_SESSION: {
    title: 'Ya está en esa caja',
    description: 'Elige una caja distinta para traspasar la cuenta.',
  },
  CASH_MOVEMENT_PERMISSION_DENIED: {
    title: 'Sin permiso',
    description: 'Pide a un encargado que registre este movimiento de efectivo.',
  },

  MEASURE_QUANTITY_REQUIRED: {
    title: 'Falta la cantidad',
    description: 'Este producto se vende por peso/medida — indicá cuántos kg al agregarlo.',
  },
  WEIGHT_PRODUCT_NOT_ONLINE: {
    title: 'Solo en el local',
    description: 'Los productos por peso/medida se venden únicamente en el local, no online.',
  },
  WEIGHT_PRODUCT_WITH_MODIFIERS_UNSUPPORTED: {
    title: 'Producto por peso con opcionales',
    description: 'Un producto por peso no puede tener modificadores. Quitalos en el catálogo.',
  },
  OPEN_PRICE_REQUIRED: {
    title: 'Falta el precio',
    description: 'Este producto es de precio abierto — tecleá el monto al agregarlo.',
  },
  PRODUCT_HAS_NO_PRICEABLE_VARIANT: {
    title: 'Producto sin precio',
    description: 'Ponle un precio al producto en el catálogo antes de venderlo.',
  },
  PRODUCT_NOT_AVAILABLE_AT_BRANCH: {
    title: 'No disponible acá',
    description: 'Esta sucursal no vende ese producto. Quítalo del pedido para seguir.',
  },
  PRODUCT_NOT_IN_ACTIVE_MENU: {
    title: 'Fuera de la carta de este horario',
    description: 'A esta hora rige otra carta. Ajustá el pedido con lo que sí está disponible.',
    preferServerMessage: true,
  },
  PRODUCT_ONLINE_ONLY: {
    title: 'Solo online',
    description: 'Ese producto se vende solo en la tienda online. Quítalo del pedido para seguir.',
  },
  MODIFIER_OPTION_REQUIRED: {
    title: 'Falta una opción obligatoria',
    description: 'Abre el producto y elige la opción que falta.',
  },
  MODIFIER_OPTION_MIN_SELECT: {
    title: 'Faltan opciones por elegir',
    description: 'Abre el producto y completa el mínimo de opciones.',
  },
  MODIFIER_OPTION_MAX_SELECT: {
    title: 'Demasiadas opciones',
    description: 'Abre el producto y quita las opciones que sobran.',
  },
  MODIFIER_CREDIT_POOL_EXCEEDED: {
    title: 'Te pasaste de los créditos',
    description: 'Elegiste más salsas/potes que los créditos incluidos. Quita alguno.',
  },
  ORDER_LINE_GONE: {
    title: 'Algo del pedido ya no existe',
    description: 'Revisá lo que está marcado en el carrito y volvé a intentar.',
  },
  BUNDLE_GROUP_SELECTION_INVALID: {
    title: 'Completa la selección del combo',
    description: 'Abre el combo y elige lo que pide cada grupo.',
  },
  POS_ORDER_CLOSED: {
    title: 'La orden ya está cerrada',
    description:
      'No se pueden registrar pagos ni cambios en una orden completada, anulada o reembolsada.',
  },
  POS_ORDER_INVALID_TRANSITION: {
    title: 'Acción no permitida',
    description: 'La orden ya cambió de estado. Actualízala y revisa qué puedes hacer ahora.',
  },
  POS_ORDER_NO_MODIFICATIONS: {
    title: 'Sin cambios',
    description: 'Cambia algo en la orden antes de guardar.',
  },
  POS_ORDER_NOT_EDITABLE: {
    title: 'La cuenta ya no se puede modificar',
    description:
      'Solo se editan órdenes abiertas: pendiente, en preparación, lista, o un encargo/delivery sin cobrar.',
  },
  MODIFY_BELOW_SETTLED_PAYMENTS: {
    title: 'El total quedaría bajo lo ya cobrado',
    description: 'Reembolsa la diferencia antes de quitar o reducir ítems de la cuenta.',
  },
  ORDER_HAS_COMPLETED_PAYMENTS: {
    title: 'La orden tiene pagos',
    description: 'Reembolsa los pagos liquidados antes de anular o cancelar la orden.',
  },
  ORDER_DUPLICATE_OFFLINE_ID: {
    title: 'Orden ya registrada',
    description: 'Esta venta ya fue sincronizada. Refresca el historial.',
  },
  ORDER_HAS_ACTIVE_DELIVERY: {
    title: 'El pedido ya está en reparto',
    description:
      'Un repartidor lo tiene en la calle. Cancelá la entrega antes de modificar la orden.',
  },
  ADJUSTMENT_EXCEEDS_TOTAL: {
    title: 'Ajuste inválido',
    description: 'El descuento excede el total de la orden.',
  },
  INVALID_COUPON_CODE: {
    title: 'Cupón inválido',
    description: 'Revisa que el código del cupón esté bien escrito y siga vigente.',
  },
  LOYALTY_ALREADY_REDEEMED: {
    title: 'Canje ya aplicado',
    description: 'Esta orden ya tiene un canje. Sigue con el cobro.',
  },
  TABLE_NOT_IN_BRANCH: {
    title: 'Mesa de otra sucursal',
    description:
      'Volvé al carrito y elegí una mesa de la sucursal actual. Tus productos siguen guardados.',
  },
  TABLE_ALREADY_OCCUPIED: {
    title: 'La mesa ya tiene una cuenta abierta',
    description: 'Elegí otra mesa, o sumá los productos a la cuenta que está abierta.',
  },
  TABLE_NO_OPEN_ORDERS: {
    title: 'La mesa no tiene cuentas por cobrar',
    description: 'Sus órdenes ya fueron cobradas o canceladas. Refresca el plano de mesas.',
  },
  POS_ORDER_NOT_MOVABLE: {
    title: 'No se puede mover la orden',
    description: 'Solo se mueven cuentas abiertas (no cobradas ni encargos).',
  },
  PICKUP_ORDERS_DISABLED: {
    title: 'Encargos deshabilitados',
    description: 'Esta sucursal no acepta encargos (pago al retiro). Activalo en Ajustes.',
  },
  ENCARGO_NOT_PAID: {
    title: 'Encargo aún sin cobrar',
    description:
      'Antes de completarlo, cóbralo en el terminal: escanea su QR o usa “Buscar orden”.',
  },
  ORDER_NOT_FULLY_PAID: {
    title: 'Falta cobrar el saldo',
    description: 'Cobra lo que queda pendiente antes de completar la orden.',
  },
  PICKUP_ORDER_NOT_CHARGEABLE: {
    title: 'Este encargo ya no se puede cobrar',
    description: 'Ya fue cobrado, cancelado o anulado. Revisa su estado en el historial.',
  },
  DELIVERY_ADDRESS_REQUIRED: {
    title: 'Falta la dirección',
    description: 'Agrega la dirección de entrega y vuelve a intentar.',
  },

  PAYMENT_NOT_FOUND: { title: 'Pago no encontrado' },
  BANK_PAYMENT_ALREADY_MATCHED: {
    title: 'Pago ya conciliado',
    description: 'Ese pago ya está asociado a un movimiento del banco. Elige otro.',
  },
  POS_PAYMENT_OVERPAY: {
    title: 'El pago excede el saldo',
    description: 'Revisa cuánto falta por cobrar e ingresa ese monto o uno menor.',
  },
  PAYMENT_NOT_PENDING: {
    title: 'El pago ya no está pendiente',
    description: 'Mira la orden: si no figura pagada, ese pago se anuló y falta cobrarla.',
  },
  PAYMENT_METHOD_NOT_ENABLED_FOR_BRANCH: {
    title: 'Método no habilitado',
    description:
      'Esta sucursal no usa ese método de pago. Cobra con otro o actívalo en Configuración.',
  },
  PAYMENT_DUPLICATE_OFFLINE_ID: {
    title: 'Pago ya registrado',
    description: 'Este pago ya fue procesado. Refresca la orden.',
  },
  TRANSFER_REQUIRES_BRANCH_WHATSAPP: {
    title: 'Falta el WhatsApp de la sucursal',
    description:
      'Para cobrar por transferencia hace falta un WhatsApp donde el cliente mande el comprobante. Cargalo en Pedidos › Configuración.',
  },
  BRANCH_PAYMENT_METHOD_DUPLICATE: {
    title: 'Método ya configurado',
    description: 'Esta sucursal ya tiene ese método. Edita el que existe.',
  },
  POS_PAYMENT_METHOD_NAME_DUPLICATE: {
    title: 'Nombre repetido',
    description: 'Ya tienes un método de pago con ese nombre. Usa otro.',
  },
  POS_PAYMENT_METHOD_NAME_HELD_BY_DELETED: {
    title: 'Ese nombre lo tiene un método eliminado',
    description: 'Ponle otro nombre a este método.',
  },
  POS_PAYMENT_METHOD_NOT_DELETED: { title: 'El método no está eliminado' },
  PAYMENT_NOT_COMPLETED: {
    title: 'El pago no está completado',
    description: 'Solo se reembolsan pagos completados. Revisa su estado en la orden.',
  },
  NO_REFUNDABLE_PAYMENTS: {
    title: 'Sin pagos reembolsables',
    description: 'No queda nada por devolver en esta orden. Revisa sus reembolsos anteriores.',
  },
  REFUND_EXCEEDS_AMOUNT: {
    title: 'Monto excede lo reembolsable',
    description: 'Ingresa un monto igual o menor a lo que queda por devolver.',
  },
  REFUND_METHOD_REQUIRED: {
    title: 'Falta el método de devolución',
    description: 'Elige cómo le devuelves el dinero al cliente.',
  },
  REFUND_EVIDENCE_REQUIRED: {
    title: 'Falta evidencia',
    description: 'Adjunta al menos una foto de evidencia para reembolsar.',
  },
  REFUND_ITEM_NOT_IN_ORDER: {
    title: 'Ítem no pertenece a la orden',
    description: 'Actualiza la orden y vuelve a elegir qué se devuelve.',
  },
  REFUND_ITEM_EXCEEDS_QTY: {
    title: 'Cantidad inválida',
    description: 'Baja la cantidad: no se puede devolver más de lo vendido.',
  },
  POS_ORDER_ALREADY_SPLIT: {
    title: 'La orden ya está dividida',
    description: 'Cobra las partes de la cuenta o cancela la división para armar otra.',
  },
  POS_ORDER_NOT_SPLITTABLE: {
    title: 'No se puede dividir',
    description: 'Solo se dividen cuentas abiertas con saldo por cobrar. Revisa cómo está esta.',
  },
  SPLIT_ALREADY_PAID: {
    title: 'División ya pagada',
    description: 'No se puede cancelar una división pagada — emite un reembolso.',
  },
  SPLIT_CANCELLED: {
    title: 'División cancelada',
    description: 'Esa parte ya no se cobra. Actualiza la cuenta y cobra lo que queda.',
  },
  SPLIT_HAS_PAID: {
    title: 'División con pagos',
    description: 'Ya se cobró una parte. Sigue cobrando las que faltan.',
  },
  SPLIT_INCOMPLETE_COVERAGE: {
    title: 'División incompleta',
    description: 'Reparte toda la cuenta entre las partes antes de seguir.',
  },
  SPLIT_ITEM_DUPLICATE: {
    title: 'Ítem duplicado en divisiones',
    description: 'Deja cada ítem en una sola parte.',
  },
  SPLIT_ITEM_NOT_IN_ORDER: {
    title: 'Ítem no pertenece a la orden',
    description: 'La cuenta cambió. Actualízala y arma la división de nuevo.',
  },
  SPLIT_NOT_FULLY_PAID: {
    title: 'Faltan partes por cobrar',
    description: 'Cobra las partes pendientes antes de completar la orden.',
  },

  GIFT_CARD_CODE_REQUIRED: {
    title: 'Falta el código de gift card',
    description: 'Escanea la tarjeta o escribe su código.',
  },
  GIFT_CARD_NOT_FOUND: {
    title: 'No existe una gift card con este código',
    description: 'Revisá lo que dice la tarjeta, o escaneala.',
  },
  GIFTCARD_REVERSAL_FAILED: {
    title: 'No se pudo reintegrar la gift card',
    description:
      'El reembolso se hizo, pero no se pudo devolver el saldo a la gift card. Contacta soporte.',
  },
  GIFT_CARD_EXPIRED: { title: 'Gift card vencida' },
  GIFT_CARD_NOT_ACTIVE: { title: 'Gift card inactiva' },
  GIFT_CARD_VOIDED: { title: 'Gift card anulada' },
  GIFT_CARD_INSUFFICIENT_BALANCE: {
    title: 'Saldo insuficiente',
    description: 'Usa el saldo que le queda a la gift card y cobra el resto con otro método.',
  },
  GIFT_CARD_AMOUNT_OUT_OF_RANGE: {
    title: 'Monto fuera del rango de la sucursal',
    description:
      'Esta sucursal tiene un mínimo y un máximo para emitir gift cards. Ajustá el saldo.',
  },
  LOYALTY_INSUFFICIENT_POINTS: {
    title: 'Puntos insuficientes',
    description: 'Al cliente no le alcanzan los puntos. Canjea menos o cobra sin canje.',
  },
  LOYALTY_INSUFFICIENT_CASHBACK: {
    title: 'Cashback insuficiente',
    description: 'Al cliente no le alcanza el cashback. Usa un monto menor o cobra sin él.',
  },
  LOYALTY_NOT_POINTS: { title: 'El programa no es de puntos' },
  LOYALTY_NOT_CASHBACK: { title: 'El programa no es de cashback' },
  LOYALTY_PROGRAM_EXISTS: {
    title: 'Programa ya existe',
    description: 'Tu negocio ya tiene un programa. Edítalo en vez de crear otro.',
  },

  ONLINE_ORDER_NOT_CLAIMABLE: {
    title: 'No se puede tomar',
    description: 'Otro cajero ya tomó este pedido, o ya no está pendiente.',
  },
  ONLINE_ORDER_NOT_CONVERTIBLE: {
    title: 'No se puede convertir',
    description: 'Actualiza el pedido: puede que ya sea una venta o que esté cancelado.',
  },
  ONLINE_ORDER_NOT_PENDING: {
    title: 'Ya no está pendiente',
    description: 'Alguien ya respondió este pedido. Actualiza la lista para ver cómo quedó.',
  },
  ONLINE_ORDER_ALREADY_PAID: {
    title: 'Ya está pagado',
    description: 'No lo cobres de nuevo. Actualiza el pedido y sigue con la preparación.',
  },
  ONLINE_ORDER_EXPIRED: {
    title: 'Pedido vencido',
    description:
      'Pasó el plazo para aceptarlo. Si el cliente ya pagó, hay que devolverle la plata; si no, puede pedir de nuevo.',
  },
  PREPAY_ONLY_QR: {
    title: 'Solo QR / kiosco',
    description: 'El cobro por adelantado es solo para pedidos por QR de mesa o kiosco.',
  },

  TABLE_MERGE_SELF: { title: 'No podés unir una mesa consigo misma' },
  TABLE_MERGE_DIFFERENT_BRANCH: {
    title: 'Otra sucursal',
    description: 'Elige una mesa de la misma sucursal.',
  },
  TABLE_MERGE_TARGET_LINKED: {
    title: 'La mesa destino ya está unida',
    description: 'Elige la mesa principal de ese grupo o sepárala primero.',
  },
  TABLE_MERGE_HAS_LINKS: {
    title: 'Ya tiene mesas unidas',
    description: 'Esta mesa es principal de un grupo. Separá primero para reorganizar.',
  },
  TABLE_MERGE_BUSY: {
    title: 'Mesa ocupada',
    description: 'Cobra o mueve la cuenta de esa mesa antes de unirla.',
  },
  DINING_TABLE_OCCUPIED: {
    title: 'Mesa ocupada',
    description: 'Cobra o mueve la cuenta de la mesa antes de seguir.',
  },
  DINING_TABLE_CODE_DUPLICATE: {
    title: 'Código repetido',
    description: 'Ya hay una mesa con ese código en la sucursal. Usa otro.',
  },
  DINING_TABLE_NO_BRANCH: {
    title: 'La mesa no tiene sucursal',
    description: 'Editá la mesa y asignale una sucursal para poder generar su QR.',
  },

  CATEGORY_NAME_DUPLICATE: {
    title: 'Nombre repetido',
    description: 'Ya existe una categoría con ese nombre en este nivel.',
  },
  CATEGORY_HAS_CHILDREN: {
    title: 'Tiene subcategorías',
    description: 'Mueve o elimina sus subcategorías antes de esta acción.',
  },
  CATEGORY_MAX_DEPTH: {
    title: 'Máximo 2 niveles',
    description: 'Una subcategoría no puede tener subcategorías.',
  },
  CATEGORY_SELF_PARENT: {
    title: 'Padre inválido',
    description: 'Una categoría no puede ser su propio padre.',
  },
  CATEGORY_PARENT_NOT_FOUND: { title: 'Categoría padre no encontrada' },
  CATEGORY_NOT_DELETED: { title: 'La categoría no está eliminada' },
  VARIANT_SKU_DUPLICATE: {
    title: 'SKU repetido',
    description: 'Otra variante ya usa ese SKU. Escribe uno distinto o deja el campo vacío.',
  },
  VARIANT_BARCODE_DUPLICATE: {
    title: 'Código de barras repetido',
    description:
      'Ese EAN/UPC ya está en otra variante activa. Buscalo en el catálogo para ver cuál lo tiene, o dejá el campo vacío: dos artículos con el mismo código obligan al cajero a adivinar al escanear.',
  },
  VARIANT_CODE_DUPLICATE: {
    title: 'Código repetido',
    description: 'Otra variante ya usa ese código. Escribe uno distinto.',
  },
  VARIANT_NOT_DELETED: { title: 'La variante no está eliminada' },
  PRODUCT_NOT_DELETED: { title: 'El producto no está eliminado' },
  PRODUCT_MODIFIER_GROUP_DUPLICATE: {
    title: 'Modificador ya asignado',
    description: 'El producto ya tiene ese grupo. Elige otro.',
  },
  PRODUCT_MODIFIER_GROUP_INVALID_SELECT_RANGE: {
    title: 'Rango inválido',
    description: 'Corrige las cantidades: el mínimo no puede superar al máximo.',
  },
  MODIFIER_GROUP_NOT_DELETED: { title: 'El grupo no está eliminado' },
  MODIFIER_OPTION_NOT_DELETED: { title: 'La opción no está eliminada' },
  BUNDLE_ITEM_INVALID_SELECT_RANGE: {
    title: 'Rango inválido',
    description: 'Corrige las cantidades: el mínimo no puede superar al máximo.',
  },
  BUNDLE_ITEM_NOT_FOUND: { title: 'Componente del combo no encontrado' },
  PRODUCT_RECIPE_INVALID_QUANTITY: {
    title: 'Cantidad inválida',
    description: 'La cantidad requerida debe ser mayor que 0.',
  },
  PRODUCT_RECIPE_INVALID_WASTE: {
    title: 'Merma inválida',
    description: 'El factor de merma debe estar entre 0 y 1 (menor a 100%).',
  },
  PRODUCT_RECIPE_NOT_FOUND: { title: 'Receta no encontrada' },
  TAX_RATE_DEFAULT_EXISTS: {
    title: 'Ya hay una predeterminada',
    description: 'Edita la tasa que ya está marcada o guarda esta sin marcarla.',
  },
  TAX_RATE_DEFAULT_MUST_BE_ACTIVE: {
    title: 'La tasa por defecto no se puede desactivar',
    description:
      'Es la que se aplica a los productos sin tasa propia: desactivada, se venderían sin IVA. Marcá otra como predeterminada primero.',
  },
  TAX_RATE_DEFAULT_PROTECTED: {
    title: 'No se puede borrar la tasa por defecto',
    description:
      'Sin ella, los productos sin tasa propia quedarían con 0% de IVA. Marcá otra como predeterminada y después borrá esta.',
  },
  PRINTER_ALREADY_DELETED: { title: 'La impresora ya estaba eliminada' },
  PRINTER_NOT_DELETED: { title: 'La impresora no está eliminada' },

  MENU_HAS_PUBLISHED_PLANS: {
    title: 'El menú tiene planes publicados',
    description:
      'Despublicá o borrá sus planes a futuro antes de pausarlo: si no, esos días pasarían a regir otro menú —o el catálogo completo— sin aviso.',
    preferServerMessage: true,
  },
  MENU_SCHEDULE_INVALID_RANGE: {
    title: 'Horario inválido',
    description: 'Pon una hora de término posterior a la de inicio.',
  },
  MENU_PRODUCT_DUPLICATE: {
    title: 'Producto repetido',
    description: 'Ese producto ya está en el menú. Elige otro.',
  },
  MENU_PLAN_INVALID_RANGE: {
    title: 'Horario inválido',
    description: 'Pon una hora de término posterior a la de inicio.',
  },
  MENU_PLAN_DUPLICATE: {
    title: 'Plan duplicado',
    description: 'Ya hay un plan igual para ese día. Edita el que existe.',
  },
  PROMOTION_CODE_DUPLICATE: {
    title: 'Código repetido',
    description: 'Ya tienes un cupón con ese código. Usa otro.',
  },
  PROMOTION_CODE_INVALID_DATES: {
    title: 'Fechas inválidas',
    description: 'La fecha "válido desde" debe ser anterior a "válido hasta".',
  },
  PROMOTION_DISCOUNT_OUT_OF_RANGE: {
    title: 'Descuento inválido',
    description: 'Un porcentaje debe estar entre 0 y 100; un monto fijo no puede ser negativo.',
  },
  PROMOTION_INVALID_REWARD: {
    title: 'Recompensa inválida',
    description: 'Revisa el tipo y el valor del beneficio.',
  },
  PROMOTION_INVALID_CONDITIONS: {
    title: 'Condiciones inválidas',
    description: 'Revisa las condiciones que pusiste y vuelve a guardar.',
  },
  PROMOTION_INVALID_DATES: {
    title: 'Fechas inválidas',
    description: 'Pon una fecha de término posterior a la de inicio.',
  },

  INSUFFICIENT_STOCK: {
    title: 'Stock insuficiente',
    description: 'No queda tanto en stock. Baja la cantidad o registra primero lo que llegó.',
  },
  ORDER_LINE_SHORT: { title: 'Stock insuficiente', preferServerMessage: true },
  TRANSFER_SAME_LOCATION: {
    title: 'Sucursal inválida',
    description: 'Elige una sucursal de destino distinta a la de origen.',
  },
  INVENTORY_MODE_MISMATCH: {
    title: 'Modo de inventario incompatible',
    description:
      'Tu negocio lleva el stock de otra forma. Pide a un administrador que revise esa configuración.',
  },
  PRODUCTION_RECIPE_NAME_DUPLICATE: {
    title: 'Nombre repetido',
    description: 'Ya tienes una receta con ese nombre. Usa otro.',
  },
  PRODUCTION_RECIPE_NAME_HELD_BY_DELETED: {
    title: 'Ese nombre lo tiene una receta eliminada',
    description: 'Ponle otro nombre a esta receta.',
  },
  OPENING_COUNT_EMPTY: {
    title: 'Conteo vacío',
    description: 'Declará al menos un insumo para registrar el conteo de apertura.',
  },
  OPENING_COUNT_ALREADY_DONE: {
    title: 'Ya se contó',
    description: 'El conteo de apertura de esta jornada ya se registró.',
  },
  OPENING_COUNT_NO_CHANGES: {
    title: 'Sin cambios',
    description: 'No hay cambios para guardar en el conteo.',
  },
  RESTOCK_INVALID_QUANTITY: {
    title: 'Cantidad inválida',
    description: 'Ingresa una cantidad mayor que 0.',
  },

  RESERVATION_CONFLICT: {
    title: 'Horario ocupado',
    description: 'Ya hay una reserva en ese horario/mesa. Elegí otro.',
  },
  RESERVATION_CAPACITY_EXCEEDED: {
    title: 'Sin capacidad',
    description: 'No hay capacidad para ese horario. Probá otra franja.',
  },
  RESERVATION_PARTY_TOO_LARGE: {
    title: 'Grupo muy grande',
    description: 'El tamaño del grupo supera el máximo por reserva.',
  },
  RESERVATION_LEAD_TIME: {
    title: 'Muy sobre la hora',
    description: 'La reserva necesita más antelación que la mínima configurada.',
  },
  RESERVATION_PAST_DATE: {
    title: 'Fecha pasada',
    description: 'No podés reservar en una fecha/hora ya pasada.',
  },
  RESERVATION_INVALID_RANGE: {
    title: 'Rango inválido',
    description: 'La hora de fin debe ser posterior a la de inicio.',
  },
  RESERVATION_INVALID_TRANSITION: {
    title: 'Cambio no permitido',
    description: 'La reserva no puede pasar a ese estado desde el actual.',
  },
  RESERVATION_ALREADY_CHECKED_IN: {
    title: 'Ya hizo check-in',
    description: 'Esta reserva ya está sentada.',
  },
  RESERVATION_TABLE_REQUIRED: {
    title: 'Falta la mesa',
    description: 'Asigná una mesa para hacer el check-in.',
  },
  RESERVATION_DEPOSIT_ALREADY_CHARGED: {
    title: 'Depósito ya cobrado',
    description: 'El depósito de esta reserva ya se cobró.',
  },
  RESERVATION_NOT_NO_SHOW: {
    title: 'No es no-show',
    description: 'Solo se cobra no-show a una reserva marcada como tal.',
  },
  RESERVATION_NO_SHOW_FEE_ALREADY_CHARGED: {
    title: 'No-show ya cobrado',
    description: 'El cargo por no-show ya se registró.',
  },
  // The app's own, for a change to what a colleague has deleted, for a name that is taken, for a quantity in a
  // unit that is no longer the item's, for a till that waits for the day's count, for a gift card whose balance is
  // known, for what has not been answered yet, also before the app was closed, and for what may be done although
  // nothing can tell.
  RECORD_GONE: { title: 'Ya no existe', description: 'Otra persona lo eliminó mientras tanto.' },
  RECORD_NAME_TAKEN: { title: 'Nombre repetido', description: 'Ya hay otro con ese nombre.' },
  INVENTORY_UNIT_CHANGED: {
    title: 'Cambió la unidad',
    description: 'Anotá la cantidad de nuevo.',
    preferServerMessage: true,
  },
  OPENING_COUNT_MISSING: {
    title: 'Falta el conteo de apertura',
    description: 'Antes de abrir la primera caja del día hay que contar los productos limitados.',
  },
  GIFT_CARD_TOO_SMALL: { title: 'Saldo insuficiente', preferServerMessage: true },
  TAX_DOCUMENT_REFUSED: { title: 'No se emitió la boleta', preferServerMessage: true },
  WRITE_ON_ITS_WAY: {
    title: 'Sigue en camino',
    description:
      'El servicio tarda en responder. Te avisamos cuando quede registrado: tocar de nuevo no lo repite.',
  },
  WRITE_STILL_COMING: { title: 'Puede que siga en camino', preferServerMessage: true },
  WRITE_MAYBE_DONE: {
    title: 'Puede que ya esté registrado',
    description: 'La respuesta no llegó. Revisalo antes de repetirlo, para que no quede dos veces.',
  },
};
