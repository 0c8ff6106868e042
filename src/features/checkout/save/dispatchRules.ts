/** How a delivery finds its courier: the first to take it, the one who is chosen, or not yet. */
export type DispatchMode = 'pool' | 'courier' | 'later';

export const defaultDispatchMode = (publishesToPool: boolean | null | undefined): DispatchMode =>
  publishesToPool ? 'pool' : 'later';

export const canSubmitDispatch = (mode: DispatchMode, courierId: string | null) =>
  mode !== 'courier' || courierId !== null;

export const dispatchFailureMessage = (mode: DispatchMode) =>
  mode === 'courier'
    ? 'Delivery creado, pero no se pudo asignar el repartidor. Asignalo desde Tickets.'
    : 'Delivery creado, pero no se pudo publicar a la bolsa. Publicalo desde Tickets.';
