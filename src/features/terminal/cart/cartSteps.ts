/**
 * Lists the order's steps in sequence and derives the step ids from that list, so the two cannot
 * drift apart.
 */
export const ORDER_STEP_FLOW = [
  { id: 'items', label: 'Orden' },
  { id: 'details', label: 'Detalles' },
  { id: 'charge', label: 'Pago' },
] as const;

export type OrderStep = (typeof ORDER_STEP_FLOW)[number]['id'];

export function orderStepTitle(step: OrderStep, isRound: boolean) {
  if (isRound) return 'Agregar ronda';
  return step === 'items' ? 'Orden actual' : 'Detalles del pedido';
}
