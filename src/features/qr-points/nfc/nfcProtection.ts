/**
 * Holds the ways to protect a tag, with the texts the form shows for them. The mode itself never
 * reaches the writer: the form turns it into a lock flag and passes on the keys it has loaded.
 */
export type NfcProtectionMode = 'PERMANENT_LOCK' | 'PASSWORD' | 'NONE';

export type NfcProtectionOption = {
  mode: NfcProtectionMode;
  label: string;
  /** What the choice means. */
  consequence: string;
  /** What it doesn't help against. */
  caveat: string;
};

/**
 * Chosen as the form opens, so it needs the keys of the branches from the start.
 */
export const NFC_DEFAULT_PROTECTION: NfcProtectionMode = 'PASSWORD';

/**
 * Shared by the lock and the password, since neither stops a second tag on top.
 */
const NFC_PHYSICAL_CAVEAT =
  'Ningún bloqueo evita que alguien pegue OTRO tag encima. Revisá los soportes como revisás la caja.';

export const NFC_LOCK_IRREVERSIBLE_WARNING =
  'El bloqueo no se puede deshacer: ni vos ni nadie va a poder reescribir ese tag. La URL queda congelada, y como incluye el subdominio del local, cambiar el nombre de la tienda dejaría el tag muerto. Revisá la dirección de arriba antes de bloquear.';

/** People choose before a tag tells its chip. Writing refuses one that takes no password. */
export const NFC_PROTECTION_OPTIONS: readonly NfcProtectionOption[] = [
  {
    mode: 'PERMANENT_LOCK',
    label: 'Bloquear el tag para siempre',
    consequence:
      'Queda de sólo lectura PARA SIEMPRE. Nadie puede reapuntarlo a otra web — ni con un teléfono, ni con un lector, ni nosotros.',
    caveat: NFC_PHYSICAL_CAVEAT,
  },
  {
    mode: 'PASSWORD',
    label: 'Proteger con contraseña (recomendado)',
    consequence:
      'Nadie puede reapuntar el tag con un teléfono, y vos SÍ lo podés volver a grabar cuando quieras. La contraseña la pone y la guarda Kova: no tenés que anotarla en ningún lado.',
    caveat: `${NFC_PHYSICAL_CAVEAT} Y el chip manda la contraseña sin cifrar por radio: alguien con un lector al lado en el momento exacto en que grabás podría copiarla.`,
  },
  {
    mode: 'NONE',
    label: 'Dejarlo reescribible',
    consequence:
      'Cualquiera con un teléfono puede reapuntarlo a otra web en dos segundos. Usalo sólo para probar.',
    caveat: 'Un tag reescribible pegado en el salón es una puerta abierta. No lo dejes así.',
  },
];

/**
 * The form asks for a confirmation only where this is true. Another mode that can't be undone has
 * to be added here, or it would start without one.
 */
export const nfcProtectionNeedsConfirm = (mode: NfcProtectionMode) => mode === 'PERMANENT_LOCK';
