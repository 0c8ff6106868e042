/** A browser gives a page so much and no more, however much room there is beside it. */
export const HOW_TO_MAKE_ROOM =
  'No borres los datos del navegador: ahí están las ventas sin enviar, y al subir dejan espacio.';
