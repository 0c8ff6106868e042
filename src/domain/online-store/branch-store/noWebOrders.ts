/**
 * Builds the notice around a reason, given without its full stop.
 */
export const noWebOrders = (reason: string) => ({
  title: 'La web no recibe pedidos',
  description: `Tus clientes no pueden pedir desde tu página: ${reason}.`,
});
