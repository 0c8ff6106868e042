/** The customer still waits, and nobody else tells them. */
export const FAILED_DELIVERY_TEXT = 'No se pudo entregar: llamá al cliente';
