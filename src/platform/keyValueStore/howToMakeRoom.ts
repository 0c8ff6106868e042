/**
 * Tells people in Spanish what to delete and what to spare.
 */
export const HOW_TO_MAKE_ROOM =
  'Borrá fotos o archivos, nunca los datos de la app: ahí están las ventas sin enviar.';
