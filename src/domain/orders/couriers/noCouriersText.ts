/** For whoever would give an order to one, or offer it to all. */
export const NO_COURIERS =
  'No hay repartidores dados de alta. Invitá a uno desde tu equipo (rol repartidor).';
