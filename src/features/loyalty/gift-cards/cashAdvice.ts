/** Sold as a dish, a card would count among the sales twice: again when it pays for something. */
export const CASH_ADVICE =
  'El efectivo anotalo en la caja como “Ingreso”: la venta se cuenta cuando usen la tarjeta.';
