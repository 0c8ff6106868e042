/** For the kitchen, which gets the order like a new one. */
export const ALREADY_SERVED = 'Ya se sirvió: no preparar';
