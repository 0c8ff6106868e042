import { getSyncStore } from './syncStore';

/** Of whomever: they are on this device alone. */
export const countUnsentSales = () =>
  getSyncStore()
    .all()
    .then(
      ({ length }) => length,
      () => 0,
    );

export const unsentSalesText = (count: number) =>
  count === 1 ? 'Hay 1 venta sin subir' : `Hay ${count} ventas sin subir`;
