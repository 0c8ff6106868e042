/** Heads the ticket of a round that is added to an order in the kitchen. */
export const KITCHEN_ROUND_LABEL = 'RONDA ADICIONAL';
