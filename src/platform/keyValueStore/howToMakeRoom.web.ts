/**
 * Here it is the browser's data that people must spare.
 */
export const HOW_TO_MAKE_ROOM =
  'Borrá archivos de este equipo, nunca los datos del navegador: ahí están las ventas sin enviar.';
